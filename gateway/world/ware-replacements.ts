import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { WarePart, WareReplaceDto } from '../../src/app/work/parts-fees/ware-records.ts';
import { records } from '../records.ts';
import { pictures } from './files.ts';
import { subjectOf } from './work-subjects.ts';
import { works } from './works.ts';

/** In every third repair on site; these parts were typed, not taken from stock. */
export const wareReplacements = records<WareReplaceDto>(() =>
  works
    .filter(({ workStatus, endTime }) => endTime || workStatus === WorkStatus.IN_SERVICE)
    .filter((work) => work.serviceMode === 1 && subjectOf(work)?.part)
    .filter((_, index) => index % 3 === 0)
    .flatMap((work) => {
      const { workId } = work;
      const used = part(workId, subjectOf(work)?.part ?? '', 1);
      return [
        replacement(`${workId}1`, used, { ...used, recyclePhoto: pictures.part }),
        replacement(`${workId}2`, part(workId, '清洁片', 2), null),
      ];
    }),
);

function part(workId: string, wareName: string, quantity: number): WarePart {
  const good = { status: 1, statusName: '良品' };
  return { ...good, workId, wareName, brandName: '恒信', modelName: '', quantity };
}

/** Gives the new part and the old one their keys; the old one has to be repaired. */
export function replacement(
  id: string,
  used: WarePart,
  recycled: WareReplaceDto['wareRecycle'],
): WareReplaceDto {
  return {
    wareUsed: { ...used, usedId: id },
    wareRecycle: recycled && { ...recycled, recycleId: id, status: 2, statusName: '待修' },
  };
}
