import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { workListRoutes } from '../work/lists/work-list.routes';

@NgModule({
  imports: [
    RouterModule.forChild([
      ...workListRoutes,
      {
        path: 'ware-apply-list',
        loadComponent: () => import('./ware-apply-list').then((m) => m.WareApplyList),
      },
      {
        path: 'ware-apply-view',
        loadComponent: () => import('./ware-apply-view').then((m) => m.WareApplyView),
      },
      {
        path: 'ware-apply-add',
        loadComponent: () => import('./ware-apply-add').then((m) => m.WareApplyAdd),
      },
      {
        path: 'ware-apply-edit',
        data: { edits: true },
        loadComponent: () => import('./ware-apply-add').then((m) => m.WareApplyAdd),
      },
      {
        path: 'ware-apply-receive',
        loadComponent: () => import('./ware-apply-receive').then((m) => m.WareApplyReceive),
      },
      {
        path: 'ware-apply-signinfo',
        loadComponent: () => import('./ware-apply-signinfo').then((m) => m.WareApplySigninfo),
      },
    ]),
  ],
})
export class WmsModule {}
