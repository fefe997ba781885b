import type { OrvbMedia } from '../../src/app/ops/case-registers/orvb-media/orvb-media.ts';
import type { OrvbPartReplace } from '../../src/app/ops/case-registers/orvb-part/orvb-part.ts';
import { hasArrived } from '../../src/app/ops/frame/case-record.ts';
import { records } from '../records.ts';
import { cases, isOrvb, type Case } from './kl-cases.ts';
import { modelOf } from './kl-machines.ts';

/** The parts of the bank's machines; the fourth holds its data. */
export const modules: Readonly<Record<string, string | undefined>> = {
  1: '读卡器',
  2: '出钞机芯',
  3: '循环机芯',
  4: '硬盘',
  5: '工控机',
  6: '密码键盘',
  7: '凭条打印机',
  8: '触摸屏',
  9: '电源',
  10: '摄像头',
};
const disk = '4';

export type StoredMedia = Omit<OrvbMedia, 'deviceTypeName' | 'mediaConfirmName'> & {
  replaceId: number;
  caseId: string;
  /** The bank has confirmed that it has the medium. */
  confirmed: boolean;
};

export type StoredBankPart = Omit<
  OrvbPartReplace,
  'deviceTypeName' | 'replaceTypeName' | 'moduleCodeName'
> & { replaceId: number; caseId: string };

const seeded = () => cases.filter((one) => isOrvb(one.customId) && hasArrived(one));

/** In every other of the bank's CASEs a disk was replaced, and handed over. */
export const media = records<StoredMedia>(() =>
  seeded()
    .filter((_, index) => index % 2 === 1)
    .map((one, index) => ({
      ...aboutMachine(one),
      replaceId: 501 + index,
      isReplaceMedia: 1,
      medName: '希捷 1TB 硬盘',
      medSN: `ZN1${4200 + index * 7}`,
      handoverUser: one.escort,
      confirmed: !!one.finishTime,
    })),
);

export const bankParts = records<StoredBankPart>(() =>
  seeded()
    .filter((_, index) => index % 2 === 1)
    .flatMap((one, index) => [
      {
        ...aboutMachine(one),
        replaceId: 701 + index * 2,
        replaceType: 1,
        moduleCode: disk,
        replaceNote: '硬盘有坏道，已更换并恢复系统',
      },
      { ...aboutMachine(one), replaceId: 702 + index * 2, replaceType: 2, moduleCode: '10' },
    ]),
);

function aboutMachine({ workCode, modelId, serial }: Case) {
  return { caseId: workCode, deviceType: modelId, deviceCode: serial.split(',')[0] };
}

export function nextId(rows: readonly { replaceId: number }[]): number {
  return Math.max(0, ...rows.map(({ replaceId }) => replaceId)) + 1;
}

export function mediaRow({ confirmed, ...row }: StoredMedia): OrvbMedia {
  const { modelName: deviceTypeName } = modelOf(row.deviceType) ?? {};
  return { ...row, deviceTypeName, mediaConfirmName: confirmed ? '是' : '否' };
}

export function bankPartRow(row: StoredBankPart): OrvbPartReplace {
  return {
    ...row,
    deviceTypeName: modelOf(row.deviceType)?.modelName,
    replaceTypeName: row.replaceType === 2 ? '维修' : '更换',
    moduleCodeName: modules[row.moduleCode ?? ''],
  };
}

/**
 * Machines that have got another disk, while nothing tells where the old one is; not those that the
 * CASE no longer names, for which nothing can be registered.
 */
export function missingMedia({ workCode, serial }: Case): string[] {
  const handedOver = media.filter(({ caseId }) => caseId === workCode);
  return bankParts
    .filter(({ caseId, replaceType, moduleCode }) => {
      return caseId === workCode && replaceType === 1 && moduleCode === disk;
    })
    .map(({ deviceCode = '' }) => deviceCode)
    .filter((code) => serial.split(',').includes(code))
    .filter((code) => !handedOver.some(({ deviceCode }) => deviceCode === code));
}
