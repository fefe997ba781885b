import { NgModule } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { signedIn } from '../core/signed-in';
import { coming } from '../shared/coming';
import { mayAddWork } from './create/may-add-work';
import { workListRoutes } from './lists/work-list.routes';

/** They also stand below the order's own page. */
const finishRoutes: Routes = [
  coming('to-locale-finish', '服务完成'),
  coming('to-remote-finish', '远程服务完成'),
  coming('supplement', '补建工单'),
  coming('edit-locale-finish', '编辑完成信息'),
  coming('supplement-files', '补充附件或签名'),
  coming('edit-work-fee', '编辑工单费用'),
];

const routes: Routes = [
  {
    path: 'menu-group',
    loadComponent: () => import('./lists/menu-group').then((m) => m.MenuGroup),
  },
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
  { path: 'work-detail', children: finishRoutes },
  coming('assign/to-assign', '派单'),
  coming('dispatch/to-dispatch', '分配工单'),
  coming('service-branch/list', '服务网点'),
  coming('service-branch/detail', '网点详情'),
  coming('handle/to-handle', '选择服务网点'),
  coming('handle/branch-detail', '网点详情'),
  coming('set-out/to-set-out', '出发'),
  coming('sign/to-sign', '签到'),
  coming('confirm-call', '电话确认'),
  { path: 'finish', children: finishRoutes },
  coming('ware-replace-list', '物料更换列表'),
  coming('evaluate', '收到评价'),
  coming('evaluate/select-evaluate', '评价'),
  coming('evaluate/make-evaluate', '评价'),
];

@NgModule({
  imports: [RouterModule.forChild([{ path: '', canActivateChild: [signedIn], children: routes }])],
})
export class WendroModule {}
