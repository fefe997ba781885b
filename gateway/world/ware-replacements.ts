import { WorkStatus } from '../../src/app/core/work-order.ts';
import { records } from '../records.ts';
import { works } from './works.ts';

/** A part that was fitted into a device, and the one that was taken out. */
interface WareReplacement {
  workId: string;
  wareUsed: Part & { usedId: string };
  wareRecycle: (Part & { recycleId: string; recyclePhoto: string }) | null;
}

interface Part {
  wareName: string;
  brandName: string;
  modelName: string;
  quantity: number;
}

const reader: Part = { wareName: '读卡模块', brandName: '恒信', modelName: 'CR-220', quantity: 1 };
const belt: Part = { wareName: '传送皮带', brandName: '恒信', modelName: '', quantity: 2 };

/** In every third order that has been served. */
export const wareReplacements = records<WareReplacement>(() =>
  works
    .filter(({ workStatus, endTime }) => endTime || workStatus === WorkStatus.IN_SERVICE)
    .filter((_, index) => index % 3 === 0)
    .flatMap(({ workId }) => [
      {
        workId,
        wareUsed: { ...reader, usedId: `${workId}1` },
        wareRecycle: { ...reader, recycleId: `${workId}1`, recyclePhoto: '0' },
      },
      { workId, wareUsed: { ...belt, usedId: `${workId}2` }, wareRecycle: null },
    ]),
);
