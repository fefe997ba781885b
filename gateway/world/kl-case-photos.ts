import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import {
  CasePhotoType,
  type CasePicDefineDto,
  type CasePicDto,
} from '../../src/app/ops/case-close/photo-state.ts';
import { ReplaceType } from '../../src/app/ops/case-registers/kl-part/part-replace.ts';
import { records } from '../records.ts';
import { pictures } from './files.ts';
import { cases, type Case } from './kl-cases.ts';
import { replacesOf } from './kl-part-replaces.ts';

/** A photo that was taken for a CASE. */
interface CasePhoto {
  fileId: string;
  workCode: string;
  /** "device": for the bank, "receipt": a signed paper, "evidence": for the maker's own audit. */
  kind: 'device' | 'receipt' | 'evidence';
  /** Serial numbers, joined by commas; of photos for the bank the terminal's number. */
  machine: string;
  /** What the photo shows, as a `CasePhotoType`; only evidence has it. */
  photoType?: number;
}

const { DEVICE, PART_UP, PART_DOWN } = CasePhotoType;

export const casePhotos = records<CasePhoto>(() =>
  cases
    .filter((one, index) => one.photosMissing && index % 2 === 0)
    .map(({ workCode, serial }) => ({
      fileId: pictures.machine,
      workCode,
      kind: 'evidence',
      machine: serial.split(',')[0],
      photoType: DEVICE,
    })),
);

export function photosOf(kind: CasePhoto['kind'], workCode?: string): CasePhoto[] {
  return casePhotos.filter((photo) => photo.kind === kind && photo.workCode === workCode);
}

/** Why some photos of a CASE won't come. */
export const noPhotoReasons = records<CasePicDto & { workCode: string }>(() => []);

export function reasonsOf({ workCode }: Case) {
  return noPhotoReasons.find((one) => one.workCode === workCode);
}

const reasonNames: Readonly<Record<number, 'reason' | 'upPartReason' | 'downPartReason'>> = {
  [DEVICE]: 'reason',
  [PART_UP]: 'upPartReason',
  [PART_DOWN]: 'downPartReason',
};

/** By the type of the CASE; others need no photos of the machine. */
const definitions: Readonly<Record<string, CasePicDefineDto | undefined>> = {
  维护: { mainIdStr: '1', photoNum: 2, tips: '拍清机器正面和已修好的模块' },
  安装: { mainIdStr: '2', photoNum: 3, tips: '拍清机器正面、铭牌和安装现场' },
  硬件改造: { mainIdStr: '3', photoNum: 2, tips: '拍清改造前后的模块' },
};

export function definitionOf({ workTypeName }: Case): CasePicDefineDto {
  return definitions[workTypeName] ?? { mainIdStr: '0', photoNum: 0, tips: '' };
}

export function hasParts(one: Case): boolean {
  return replacesOf(one).length > 0;
}

/** Whether parts were fitted in a CASE, removed, or both: a `ReplaceType`. */
export function replaceTypeOf(one: Case): number {
  const types = new Set(replacesOf(one).map(({ replaceType }) => replaceType));
  const [first = ReplaceType.BOTH, ...others] = types;
  return others.length ? ReplaceType.BOTH : first;
}

/** What is asked for of each kind of photo, unless a reason was given. */
function demandsOf(one: Case) {
  const {
    reason,
    partReplaceType = replaceTypeOf(one),
    upPartReason,
    downPartReason,
  } = reasonsOf(one) ?? {};
  const { photoNum = 0 } = definitionOf(one);
  const part = hasParts(one) ? 1 : 0;
  return [
    { photoType: DEVICE, name: '设备照片', least: reason ? 0 : photoNum },
    {
      photoType: PART_UP,
      name: '备件换上照片',
      least: upPartReason || partReplaceType === ReplaceType.REMOVED ? 0 : part,
    },
    {
      photoType: PART_DOWN,
      name: '备件换下照片',
      least: downPartReason || partReplaceType === ReplaceType.FITTED ? 0 : part,
    },
  ];
}

/** What a CASE still lacks, of one kind or of all; empty when it is complete. */
export function missingPhotos(one: Case, photoType?: number): string {
  const there = photosOf('evidence', one.workCode);
  return demandsOf(one)
    .filter((demand) => !photoType || demand.photoType === photoType)
    .map(({ photoType, name, least }) => {
      const missing = least - there.filter((photo) => photo.photoType === photoType).length;
      return missing > 0 ? `${name}还需上传${missing}张！` : '';
    })
    .join('');
}

/** A closed CASE stands in the list of those whose photos are missing until it is complete. */
export function recountPhotos(one: Case): void {
  if (one.workStatus === WorkStatus.CLOSED) one.photosMissing = !!missingPhotos(one);
}

/** Once a photo has come, the reason why none would is out of date. */
export function dropReason(one: Case, photoType: number): void {
  const stored = reasonsOf(one);
  const name = reasonNames[photoType];
  if (!stored?.[name]) return;
  stored[name] = undefined;
  recountPhotos(one);
}
