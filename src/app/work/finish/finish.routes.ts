import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

/** They also stand below the order's own page. */
export const finishRoutes: Routes = [
  coming('to-locale-finish', '服务完成'),
  coming('to-remote-finish', '远程服务完成'),
  coming('supplement', '补建工单'),
  coming('edit-locale-finish', '编辑完成信息'),
  coming('supplement-files', '补充附件或签名'),
  coming('edit-work-fee', '编辑工单费用'),
];
