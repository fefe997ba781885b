import { toMinute } from '../../src/app/core/texts/utils.ts';
import {
  FROM_DEPOT,
  ReplaceType,
  type PartFormData,
  type PartReplace,
} from '../../src/app/ops/case-registers/kl-part/part-replace.ts';
import { hasArrived } from '../../src/app/ops/frame/case-record.ts';
import { klPost } from '../kl-router.ts';
import { refuse, type Session } from '../router.ts';
import { momentOf } from '../world/days.ts';
import { recountPhotos } from '../world/kl-case-photos.ts';
import { mayStepCase, prepareCaseStep } from '../world/kl-case-steps.ts';
import type { Case } from '../world/kl-cases.ts';
import {
  depotsAt,
  giveBack,
  isFuture,
  isRetrofit,
  partReplaceRow,
  partReplaces,
  partStatuses,
  replacesOf,
  replaceSources,
  replaceTypes,
  storeStatuses,
  takeFromStock,
  usedIn,
  type StoredReplace,
} from '../world/kl-part-replaces.ts';
import { parts } from '../world/kl-parts.ts';
import { caseDto } from '../world/kl-rows.ts';
import { readCase } from '../world/kl-search.ts';
import { stations } from '../world/kl-staff.ts';
import { userName } from '../world/work-rows.ts';

interface WorkCode {
  workCode: string;
}

const root = 'atmcase-part';
const done = { returnCode: 0, message: '' };

/** The app shows it as the reason why something wasn't saved. */
function refusal(message: string) {
  return { returnCode: 1, message };
}

/** The CASE, when its parts may be recorded now. */
function openCase(session: Session, workCode?: string): Case {
  const one = readCase(session, workCode);
  prepareCaseStep(session, one, 'replaceParts');
  return hasArrived(one) ? one : refuse('请先签到再更换备件！');
}

function readReplace(session: Session, replaceId?: string) {
  const row = partReplaces.find(({ id }) => id === replaceId) ?? refuse('备件更换记录不存在！');
  return { row, one: readCase(session, row.workCode) };
}

/** A record that may still be changed, or the reason why not. */
function openReplace(session: Session, replaceId?: string) {
  const { row, one } = readReplace(session, replaceId);
  openCase(session, one.workCode);
  return { row, one, flaw: row.audited && '该备件信息已通过审核，不能修改或删除！' };
}

klPost<WorkCode>(`${root}/listPartReplace`, ({ session, body }) => {
  const one = readCase(session, body.workCode);
  const isOpen = mayStepCase(session, one, 'replaceParts');
  return {
    partReplaceList: replacesOf(one).map((row) => partReplaceRow(row, one, isOpen)),
    caseDto: caseDto(one),
  };
});

klPost<WorkCode>('atmcase/checkCaseStatus', ({ session, body }) => {
  openCase(session, body.workCode);
});

klPost<{ partReplaceId: string }>(`${root}/checkPartReplaceExist`, ({ session, body }) => {
  if (!partReplaces.some(({ id }) => id === body.partReplaceId)) {
    return refusal('备件更换记录不存在！');
  }
  const { flaw } = openReplace(session, body.partReplaceId);
  return flaw ? refusal(flaw) : done;
});

klPost<{ id: string }>(`${root}/delPartReplace`, ({ session, body }) => {
  const { row, one, flaw } = openReplace(session, body.id);
  if (flaw) return refusal(flaw);
  if (partReplaces.some(({ upPartId }) => upPartId === row.id)) {
    return refusal('已有换上备件与其对应！');
  }
  partReplaces.splice(partReplaces.indexOf(row), 1);
  giveBack(row);
  recountPhotos(one);
  return done;
});

function formData({ user }: Session, one: Case): PartFormData {
  const station = stations.find(({ branchId }) => branchId === one.serviceBranch);
  return {
    userId: user.userId,
    caseDto: caseDto(one),
    currentTime: momentOf(Date.now()),
    serialList: one.serial.split(','),
    replaceTypeList: replaceTypes,
    replaceSourceList: replaceSources,
    partInfoList: parts.map(({ partCode, partName }) => ({ code: partCode, name: partName })),
    partTypeList: parts.flatMap(({ partCode, partType: value }) =>
      value ? [{ partCode, value }] : [],
    ),
    depotInfoList: depotsAt(one.serviceBranch),
    partStatusList: partStatuses,
    engineerList: station?.engineers.map((id) => ({ code: id, name: userName(id) })),
    partStoreStatusList: storeStatuses,
    bar1codeReform: `PLWZZJ${momentOf(Date.now()).slice(0, 7).replace('-', '')}${20001 + partReplaces.length}`,
    enablePriStockPart: 'Y',
    // Only the first station has counted what its engineers and cars have along.
    enablePriStockQuery: one.serviceBranch === stations[0].branchId ? 'Y' : 'N',
  };
}

klPost<WorkCode>(`${root}/addPartReplace`, ({ session, body }) =>
  formData(session, openCase(session, body.workCode)),
);

klPost<WorkCode & { partReplaceId: string }>(`${root}/modPartReplace`, ({ session, body }) => {
  const { row, one } = openReplace(session, body.partReplaceId);
  const { id, audited: _audited, bookId: _book, exceptionDesc: _exception, ...entered } = row;
  const partReplaceModDto = { isLeftBank: 2, aloneUpConfirmResult: 'N', isVendorPart: 'N' };
  return {
    ...formData(session, one),
    partReplaceModDto: { ...partReplaceModDto, ...entered, partReplaceId: id },
  };
});

type Entered = { [Name in keyof PartReplace]?: PartReplace[Name] | null };

/** Drops the fields of the section that the type hides: the app sends them too. */
function storedOf(one: Case, entered: Entered, id: string): StoredReplace {
  const { replaceType = null, partCode, upDepot, isVendorPart } = entered;
  const retrofit = isRetrofit(one);
  const given = <Name extends keyof PartReplace>(name: Name, applies = true) =>
    (applies && entered[name]) || undefined;
  const fits = replaceType !== ReplaceType.REMOVED;
  const removes = replaceType !== ReplaceType.FITTED;
  const fromDepot = fits && !retrofit && entered.replaceSource === FROM_DEPOT;
  return {
    id,
    workCode: one.workCode,
    audited: false,
    serial: given('serial'),
    engineerId: given('engineerId'),
    replaceType: replaceType ?? undefined,
    aloneUpConfirmResult: given('aloneUpConfirmResult', !removes && !retrofit),
    isLeftBank: given('isLeftBank', !fits && retrofit),
    partCode: partCode ?? undefined,
    partName: parts.find((part) => part.partCode === partCode)?.partName,
    replaceTime: toMinute(given('replaceTime')),
    replaceSource: given('replaceSource', fits),
    isVendorPart: fits ? (isVendorPart ?? 'N') : undefined,
    isNeedReturn: given('isNeedReturn', fits),
    storeStatus: given('storeStatus', fromDepot),
    carNo: given('carNo', fromDepot),
    newPartId: given('newPartId', fits),
    newBarCode: given('newBarCode', fits && !retrofit),
    status: given('status', fits),
    upDepot: fromDepot ? (upDepot ?? undefined) : undefined,
    upPartId: given('upPartId', !removes),
    downDepot: given('downDepot', removes),
    oldPartId: given('oldPartId', removes),
    oldBarCode: given('oldBarCode', removes),
    bar1codeReform: given('bar1codeReform', retrofit),
    quantity: retrofit ? 1 : Number(entered.quantity),
    replaceDesc: given('replaceDesc'),
  };
}

/** What the app has checked before; it could be another one that sends. */
function flawOf(one: Case, row: StoredReplace): string | false {
  const fits = row.replaceType !== ReplaceType.REMOVED;
  const removes = row.replaceType !== ReplaceType.FITTED;
  const isKnown = (id?: string) => depotsAt(one.serviceBranch).some(({ code }) => code === id);
  if (!one.serial.split(',').includes(row.serial ?? '')) return '机器制造号不属于该CASE！';
  if (!replaceTypes.some(({ code }) => code === row.replaceType)) return '请选择备件更换类型！';
  if (!row.partName) return '请选择备件！';
  if (!row.replaceTime || isFuture(row.replaceTime)) return '备件更换时间不能超过当前时间！';
  if (!(row.quantity > 0)) return '备件更换数量必须大于0！';
  if (removes && !isKnown(row.downDepot)) return '请选择换下备件带回库房！';
  if (fits && (!row.replaceSource || !row.status)) return '换上备件信息不完整！';
  if (row.upPartId && !replacesOf(one).some(({ id }) => id === row.upPartId)) {
    return '对应的换下备件不属于该CASE！';
  }
  const fromDepot = fits && row.replaceSource === FROM_DEPOT;
  return fromDepot && !isKnown(row.upDepot) && '请选择换上备件来源库房！';
}

/** Replaces the record `before`, if there is one. */
function save(one: Case, row: StoredReplace, before?: StoredReplace) {
  const flaw = flawOf(one, row);
  if (flaw) return refusal(flaw);
  const other = usedIn(row.newPartId, row.id);
  if (other) row.exceptionDesc = `换上备件已在CASE【${other}】中使用`;
  if (before) giveBack(before);
  const shortage = row.upDepot && takeFromStock(row);
  if (shortage) {
    if (before?.bookId) takeFromStock(before);
    return refusal(shortage);
  }
  if (before) partReplaces[partReplaces.indexOf(before)] = row;
  else partReplaces.push(row);
  // Each has its photos, also when it is recorded after the close.
  recountPhotos(one);
  return done;
}

klPost<Entered>(`${root}/addPartReplaceSubmit`, ({ session, body }) => {
  const one = openCase(session, body.workCode ?? '');
  const last = Math.max(30000, ...partReplaces.map(({ id }) => Number(id)));
  return save(one, storedOf(one, body, `${last + 1}`));
});

klPost<Entered>(`${root}/modPartReplaceSubmit`, ({ session, body }) => {
  const { row, one, flaw } = openReplace(session, body.partReplaceId ?? '');
  return flaw ? refusal(flaw) : save(one, storedOf(one, body, row.id), row);
});
