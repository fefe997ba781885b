import type { RepairDetail } from '../../src/app/ops/frame/repair-record.ts';
import { klPost } from '../kl-router.ts';
import { publicGet } from '../router.ts';
import { momentOf } from '../world/days.ts';
import { showPicture } from '../world/files.ts';
import { photosOf } from '../world/kl-case-photos.ts';
import { bugsOf, caseReceipts, faultPhotos, warningOf } from '../world/kl-repair-facts.ts';
import { allowRepairStep, repairFlags, requirePresent } from '../world/kl-repair-steps.ts';
import { orderStatuses } from '../world/kl-repairs.ts';
import { orderDto, repairDto } from '../world/kl-rows.ts';
import { findCases, findRepairs, readOrder, readRepair } from '../world/kl-search.ts';

klPost<{ repairId: string }>('repair/findRepairDetail', ({ session, body }): RepairDetail => {
  const repair = readRepair(session, body.repairId);
  return {
    repairDto: repairDto(repair),
    workStatusMap: orderStatuses,
    bxReceiveBugDtoList: bugsOf(repair),
    repairTraceDtoList: repair.traces,
    // The newest stands first.
    workOrderDtoList: repair.orders.map((order) => orderDto(repair, order)).reverse(),
    pmEarlyWarningMap: warningOf(repair),
    ...repairFlags(session, repair),
  };
});

/** By the bank's number of a request, by its own or by that of its CASE. */
klPost<{ tranId: string; businessId: string }>(
  'repair/listFaultRepairPic',
  ({ session, body: { tranId, businessId } }) => {
    const found = findRepairs(session, {});
    const repair = tranId
      ? found.find(({ bxReceiveCreate }) => bxReceiveCreate?.tranID === tranId)
      : found.find(({ id }) => id === businessId);
    const isCase = businessId && found.some(({ caseId }) => caseId === businessId);
    const files = repair ? faultPhotos(repair) : isCase ? caseReceipts : [];
    const [one] = businessId ? findCases(session, { workCode: businessId }) : [];
    const receipts = one ? photosOf('receipt', one.workCode) : [];
    return [
      ...files.map((fileId) => ({ fileId, size: 84_000 })),
      // A signed paper belongs to one machine, which goes by its serial number.
      ...receipts.map(({ fileId, machine }) => ({ fileId, size: 84_000, deviceCode: machine })),
    ];
  },
);

/** An `<img>` loads it, which sends no token: the long ids can't be guessed. */
publicGet(
  '/api/wendro/kl/repair/viewFaultRepairPic/corpId/:corpId/userId/:userId/serviceId/:serviceId/fileId/:fileId',
  ({ path }) => showPicture(path['fileId']),
);

klPost<{ workOrderId: string }>('workorder/acceptWorkOrderSubmit', ({ session, body }) => {
  const { repair, order } = readOrder(session, body.workOrderId);
  requirePresent(repair, order);
  allowRepairStep(session, repair, 'accept').take({}, { acceptTime: momentOf(Date.now()) });
});
