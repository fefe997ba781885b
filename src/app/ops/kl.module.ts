import { NgModule } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { proposedTime } from '../shared/rows/proposed-time';
import { atmDeviceRoutes } from './atm-device/atm-device.routes';
import { caseBrowseRoutes, caseList } from './case-browse/case-browse.routes';
import { caseCloseRoutes } from './case-close/case-close.routes';
import { caseRegisterRoutes } from './case-registers/case-register.routes';
import { caseStepRoutes } from './case-steps/case-step.routes';
import { serverNow } from './frame/server-now';
import { repairDeskRoutes } from './repair-desk/repair-desk.routes';
import { orvbRoutes, repairList } from './repair-lists/repair-list.routes';
import { repairWorkRoutes } from './repair-work/repair-work.routes';

const workRoutes: Routes = [
  repairList,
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
      { path: 'orvb', children: orvbRoutes },
      { path: 'work', children: workRoutes },
      { path: 'device', children: atmDeviceRoutes },
      caseList,
      repairList,
      ...orvbRoutes,
    ]),
  ],
  providers: [{ provide: proposedTime, useValue: serverNow }],
})
export class KlModule {}
