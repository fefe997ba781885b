import { WorkStatus } from '../../src/app/core/work-order.ts';
import type { WarePart, WareReplaceDto } from '../../src/app/work/parts-fees/ware-records.ts';
import { records } from '../records.ts';
import { pictures } from './files.ts';
import { works } from './works.ts';

/** In every third order that has been served; these parts were typed, not taken from stock. */
export const wareReplacements = records<WareReplaceDto>(() =>
  works
    .filter(({ workStatus, endTime }) => endTime || workStatus === WorkStatus.IN_SERVICE)
    .filter((_, index) => index % 3 === 0)
    .flatMap(({ workId }) => {
      const reader = part(workId, '读卡模块', 'CR-220', 1);
      return [
        replacement(`${workId}1`, reader, { ...reader, recyclePhoto: pictures.part }),
        replacement(`${workId}2`, part(workId, '传送皮带', '', 2), null),
      ];
    }),
);

function part(workId: string, wareName: string, modelName: string, quantity: number): WarePart {
  const good = { status: 1, statusName: '良品' };
  return { ...good, workId, wareName, brandName: '恒信', modelName, quantity };
}

/** Both halves get their keys here; what was taken out has to be repaired. */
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
