import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const caseCloseRoutes: Routes = [
  coming('case-finish', '关闭CASE'),
  coming('case-pic/list', 'CASE照片上传'),
  coming('case-pic/detail', 'CASE照片'),
  coming('case-pic/upload', '上传照片'),
];
