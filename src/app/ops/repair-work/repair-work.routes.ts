import type { Route, Routes } from '@angular/router';
import type { NotedStep } from './step-with-note';

function stepWithNote(path: string, step: NotedStep): Route {
  return {
    path,
    data: { step },
    loadComponent: () => import('./step-with-note').then((m) => m.StepWithNote),
  };
}

export const repairWorkRoutes: Routes = [
  // One page for each channel.
  ...['work-view/orvb', 'work-view/vrl'].map((path) => ({
    path,
    loadComponent: () => import('./work-view').then((m) => m.WorkView),
  })),
  { path: 'work-add', loadComponent: () => import('./work-add').then((m) => m.WorkAdd) },
  { path: 'work-accept', loadComponent: () => import('./work-accept').then((m) => m.WorkAccept) },
  stepWithNote('work-cancel', 'cancel'),
  stepWithNote('work-refuse', 'refuse'),
  stepWithNote('return-manager', 'returnManager'),
  stepWithNote('work-booking', 'book'),
  stepWithNote('work-rebooking', 'rebook'),
];
