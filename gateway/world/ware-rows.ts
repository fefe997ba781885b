import {
  selectOptions,
  type StatusOption,
  type WareApplyDto,
  type WareApplyReceiveDetail,
} from '../../src/app/warehouse/ware-apply.ts';
import { areasTo } from './areas.ts';
import { depots } from './depots.ts';
import { photo } from './files.ts';
import { sentWares, type SentWare, type WareApply } from './ware-applies.ts';
import { namesOf, userName } from './work-rows.ts';
import { works } from './works.ts';

/** What the app gets of a request beside the ids and codes. */
export type Derived =
  | 'typeName'
  | 'workCode'
  | 'checkWorkCode'
  | 'demanderCorp'
  | 'demanderCorpName'
  | 'customCorpName'
  | 'requesterName'
  | 'requestStatusName'
  | 'consignStatusName'
  | 'signStatusName'
  | 'receiveDepotName'
  | 'receiverName'
  | 'receiveDistrictName';

const { requestStatusList, consignStatusList, signStatusList, typeList, wareStatusList } =
  selectOptions;

/** How much of what was sent has been signed for: 1 nothing, 2 a part, 3 all. */
export function signStatus({ id }: WareApply): number {
  const sent = sentWares.filter(({ applyId }) => applyId === id);
  const signed = sent.filter(({ signer }) => signer);
  if (!signed.length) return 1;
  return signed.length < sent.length ? 2 : 3;
}

/** A request as the app sees it. */
export function dtoOf(apply: WareApply): WareApplyDto {
  const { lines: _lines, ...stored } = apply;
  const work = works.find(({ workId }) => workId === apply.workId);
  const names = work && namesOf(work);
  return {
    ...stored,
    typeName: typeList[0].name,
    workCode: work?.workCode ?? '',
    checkWorkCode: work?.checkWorkCode ?? '',
    demanderCorp: work?.demanderCorp ?? '',
    demanderCorpName: names?.demanderCorpName ?? '',
    customCorpName: names?.customCorpName,
    requesterName: userName(apply.requester),
    requestStatusName: nameOf(requestStatusList, apply.requestStatus),
    consignStatusName: nameOf(consignStatusList, apply.consignStatus),
    signStatusName: nameOf(signStatusList, signStatus(apply)),
    receiveDepotName: depots.find(({ id }) => id === apply.receiveDepotId)?.name ?? '',
    receiverName: userName(apply.receiver),
    receiveDistrictName: areaName(apply.receiveDistrict),
  };
}

export function receiptOf(ware: SentWare): WareApplyReceiveDetail {
  const { applyId: _apply, status, signer, ...stored } = ware;
  return {
    ...stored,
    signed: signer ? 'Y' : 'N',
    signedName: signer ? '已签收' : '未签收',
    signerName: userName(signer),
    statusName: nameOf(wareStatusList, status),
    fileList: ware.fileIdList.map(photo),
  };
}

/** "浙江省杭州市上城区" */
export function areaName(code: string): string {
  return areasTo(code)
    .map(({ label }) => label)
    .join('');
}

function nameOf(options: readonly StatusOption[], wanted?: number): string {
  return options.find(({ id }) => id === wanted)?.name ?? '';
}
