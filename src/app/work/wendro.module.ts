import { NgModule } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { signedIn } from '../core/session/signed-in';
import { actionRoutes } from './actions/action.routes';
import { mayAddWork } from './create/may-add-work';
import { finishRoutes } from './finish/finish.routes';
import { workListRoutes } from './lists/work-list.routes';

const routes: Routes = [
  { path: 'work-list', children: workListRoutes },
  {
    path: 'work-success',
    loadComponent: () => import('./lists/work-success').then((m) => m.WorkSuccess),
  },
  {
    path: 'demander-add',
    canActivate: [mayAddWork],
    loadComponent: () => import('./create/request-page').then((m) => m.RequestPage),
  },
  {
    path: 'service-add',
    canActivate: [mayAddWork],
    data: { choosesDemander: true },
    loadComponent: () => import('./create/request-page').then((m) => m.RequestPage),
  },
  {
    path: 'work-detail',
    loadComponent: () => import('./detail/work-detail-page').then((m) => m.WorkDetailPage),
  },
  {
    path: 'work-detail/work-fee',
    loadComponent: () => import('./detail/fees/work-fee-detail').then((m) => m.WorkFeeDetail),
  },
  // The order's dialogs open on its page, for the order as it stands there.
  ...['fast-option', 'work-reason', 'delay-reason'].map((dialog) => ({
    path: `work-detail/${dialog}`,
    redirectTo: 'work-detail',
  })),
  { path: 'work-detail', children: finishRoutes },
  { path: 'finish', children: finishRoutes },
  ...actionRoutes,
];

@NgModule({
  imports: [RouterModule.forChild([{ path: '', canActivateChild: [signedIn], children: routes }])],
})
export class WendroModule {}
