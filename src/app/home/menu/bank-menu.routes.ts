import type { Routes } from '@angular/router';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { ORVB_CUSTOM_ID, ServiceChannel } from '../../ops/frame/service-channel';
import { OrvbCaseService } from '../../ops/repair-lists/orvb-case.service';
import { OrvbRepairService } from '../../ops/repair-lists/orvb-repair.service';
import { type MenuBank, MenuGroup } from './menu-group';

const orvb: MenuBank = { serviceId: ServiceChannel.ORVB, customId: ORVB_CUSTOM_ID };

/** The menu of the bank that has a repair system of its own. */
export const bankMenuRoutes: Routes = [
  {
    path: '',
    data: { bank: orvb },
    // The menu's numbers are those of this bank.
    providers: [
      { provide: RepairService, useExisting: OrvbRepairService },
      { provide: CaseService, useExisting: OrvbCaseService },
    ],
    component: MenuGroup,
  },
];
