import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const caseStepRoutes: Routes = [
  coming('case-add', '新建CASE'),
  coming('case-cancel', '取消CASE'),
  coming('case-delay', 'CASE延期'),
  coming('case-mod', '修改CASE'),
  coming('case-sign', 'CASE签到'),
  coming('case-success', '处理结果'),
];
