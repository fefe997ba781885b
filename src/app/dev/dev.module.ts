import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

/** Pages for trying the shared controls and for the work of others; left out of the production build. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: 'attachments',
        loadComponent: () => import('./attachments-page').then((m) => m.AttachmentsPage),
      },
      { path: 'cards', loadComponent: () => import('./cards-page').then((m) => m.CardsPage) },
      {
        path: 'controls',
        loadComponent: () => import('./controls-page').then((m) => m.ControlsPage),
      },
      {
        path: 'custom-fields',
        loadComponent: () => import('./custom-fields-page').then((m) => m.CustomFieldsPage),
      },
      {
        path: 'device-pickers',
        loadComponent: () => import('./device-pickers-page').then((m) => m.DevicePickersPage),
      },
      {
        path: 'kl-pickers',
        loadComponent: () => import('./kl-pickers-page').then((m) => m.KlPickersPage),
      },
      { path: 'office', loadComponent: () => import('./office-page').then((m) => m.OfficePage) },
      { path: 'parts', loadComponent: () => import('./parts-page').then((m) => m.PartsPage) },
      { path: 'phone', loadComponent: () => import('./phone-page').then((m) => m.PhonePage) },
      { path: 'pickers', loadComponent: () => import('./pickers-page').then((m) => m.PickersPage) },
      {
        path: 'work-pickers',
        loadComponent: () => import('./work-pickers-page').then((m) => m.WorkPickersPage),
      },
      { path: 'rows', loadComponent: () => import('./rows-page').then((m) => m.RowsPage) },
      { path: 'screens', loadComponent: () => import('./screens-page').then((m) => m.ScreensPage) },
    ]),
  ],
})
export class DevModule {}
