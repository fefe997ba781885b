import type { Route, Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const caseList: Route = coming('case-list', 'CASE列表');

export const caseBrowseRoutes: Routes = [
  caseList,
  coming('case-detail', 'CASE详情'),
  coming('case-not-audit-list', '已关闭未审核CASE'),
];
