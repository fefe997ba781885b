/*
 * Derives facts about a repair request from its text and its machine. The free text is searched
 * for a known word, and the fault found that way supplies both the module names and the photos.
 * The warning ignores the text and reads the machine's versions and a maintenance visit instead.
 */
import type { EarlyWarning, RepairBug } from '../../src/app/ops/frame/repair-record.ts';
import { ServiceChannel } from '../../src/app/ops/frame/service-channel.ts';
import { pictures } from './files.ts';
import { machines } from './kl-machines.ts';
import type { Repair } from './kl-repairs.ts';
import { visitsTo } from './kl-visits.ts';

interface Fault {
  /** The word in a report that tells of this fault. */
  word: string;
  bug: RepairBug;
  photos: string[];
}

const faults: readonly Fault[] = [
  {
    word: '卡钞',
    bug: { smallClassAndModuleEventName: '出钞模块/传送通道卡钞', remark: '清洁后再次出现' },
    photos: [pictures.machine, pictures.module],
  },
  {
    word: '吞卡',
    bug: { smallClassAndModuleEventName: '读卡器/卡片滞留', remark: '' },
    photos: [pictures.machine],
  },
  {
    word: '识别',
    bug: { smallClassAndModuleEventName: '存款模块/验钞失败', remark: '多次退钞' },
    photos: [pictures.module],
  },
];

function faultOf({ content = '' }: Repair): Fault | undefined {
  // The first match in list order wins. The seeded text about a garbled screen (屏幕花屏) holds none
  // of the words, so it gives undefined, and callers fall back to empty lists.
  return faults.find(({ word }) => content.includes(word));
}

/** Only the bank's own system names the modules. */
export function bugsOf(repair: Repair): RepairBug[] {
  const fault = faultOf(repair);
  return fault && repair.serviceId === ServiceChannel.ORVB ? [fault.bug] : [];
}

export function faultPhotos(repair: Repair): string[] {
  return faultOf(repair)?.photos ?? [];
}

/** The signed papers of a CASE that a request has become. */
export const caseReceipts = [pictures.report];

export function warningOf({ deviceCode }: Pick<Repair, 'deviceCode'>): EarlyWarning {
  // `deviceCode` can hold several serials joined by commas; only the first is looked up, and an
  // unknown one gives an empty warning.
  const machine = machines.find(({ serial }) => serial === deviceCode.split(',')[0]);
  if (!machine) return {};
  return {
    lastpm: visitsTo(machine, 'pm')[0]?.endTime.slice(0, 10),
    defaultbarcode: '已粘贴',
    defaultbar2status: '未粘贴',
    softversion: machine.softVersion,
    spversion: machine.spSoftVersion,
    bvversion: machine.bvSoftVersion,
    otherversion: machine.otherSoftVersion,
  };
}
