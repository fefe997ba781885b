import type { Routes } from '@angular/router';
import { coming } from '../../shared/coming';

export const partsRoutes: Routes = [coming('ware-replace-list', '物料更换列表')];
