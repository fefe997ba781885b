import { NgModule } from '@angular/core';
import { RouterModule, type Route, type Routes } from '@angular/router';
import { atmDeviceRoutes } from './atm-device/atm-device.routes';
import { caseBrowseRoutes, caseList } from './case-browse/case-browse.routes';
import { caseCloseRoutes } from './case-close/case-close.routes';
import { caseRegisterRoutes } from './case-registers/case-register.routes';
import { caseStepRoutes } from './case-steps/case-step.routes';
import { repairDeskRoutes } from './repair-desk/repair-desk.routes';
import { orvbRoutes, repairList, repairListRoutes } from './repair-lists/repair-list.routes';
import { repairWorkRoutes } from './repair-work/repair-work.routes';

/** Without it an address that ends too early would show an empty page. */
const nothing: Route = { path: '', pathMatch: 'full', redirectTo: '/exception/404' };

const workRoutes: Routes = [
  ...repairListRoutes,
  ...repairDeskRoutes,
  ...repairWorkRoutes,
  ...caseBrowseRoutes,
  ...caseStepRoutes,
  ...caseCloseRoutes,
  ...caseRegisterRoutes,
];

/** The maker's own service; some of its screens stand at a shorter address too. */
@NgModule({
  imports: [
    RouterModule.forChild([
      nothing,
      { path: 'orvb', children: [nothing, ...orvbRoutes] },
      { path: 'work', children: [nothing, ...workRoutes] },
      { path: 'device', children: [nothing, ...atmDeviceRoutes] },
      caseList,
      repairList,
      ...orvbRoutes,
    ]),
  ],
})
export class KlModule {}
