/*
 * Finishes orders, on site or remotely, and lets a finish be corrected or its pictures and
 * signature be added later. A finish on site and its correction share finishOf, which checks the
 * input and builds the changes from smaller helpers for pictures, signature, fees and custom
 * fields. The handlers ask allowStep first and call take last, with the complete changes, so a
 * refusal on the way means that the step isn't taken. The remaining routes give the app the lists
 * it chooses from.
 */
import { FileFormat, type FileRecord } from '../../src/app/core/files/file.ts';
import { AuditResult } from '../../src/app/core/orders/work-order.ts';
import {
  type CustomFieldData,
  CustomFormType,
} from '../../src/app/shared/custom-fields/custom-field.ts';
import { ConfigItem, ConfigItemValue } from '../../src/app/work/config/config-items.ts';
import type { WorkRequest } from '../../src/app/work/create/work-request.ts';
import type { FinishRecord, RemoteFinishRecord } from '../../src/app/work/finish/finish-record.ts';
import { post, refuse, type Session } from '../router.ts';
import { customFields } from '../world/custom-fields.ts';
import { demanderOf } from '../world/demanders.ts';
import { helpersIn, machineOf, namedFields, placeOf } from '../world/entered-work.ts';
import { files, storePicture } from '../world/files.ts';
import { fileGroups, remoteWays, serviceItems } from '../world/finish-config.ts';
import { configValue } from '../world/service-config.ts';
import { allowStep } from '../world/work-steps.ts';
import type { Work } from '../world/works.ts';

post<{ demanderCorp: string; formType: number }>(
  '/api/wendro/file-config/demander/list',
  ({ session, body }) => {
    // The groups are those of the demander that demanderOf settles on, and its id is left out of
    // the answer.
    const asked = demanderOf(session, body.demanderCorp);
    return fileGroups
      .filter(({ demanderCorp }) => demanderCorp === asked)
      .map(({ demanderCorp: _demander, ...group }) => group);
  },
);

post('/api/wendro/service-item/list', () => serviceItems);

const root = '/api/wendro/work-finish';

post<FinishRecord>(`${root}/engineer/locale/finish`, async ({ session, body }) => {
  const finish = allowStep(session, body.workId, 'finish');
  if (!body.description) refuse('请填写服务情况！');
  // The changes are awaited before take runs, as storing a new signature takes time and a check
  // may still refuse.
  finish.take(await finishOf(session, finish.work, body), body.description);
});

/** Goes back to the office for another check. */
post<FinishRecord>(`${root}/update/locale/finish`, async ({ session, body }) => {
  const mending = allowStep(session, body.workId, 'editFinish');
  mending.take(await finishOf(session, mending.work, body));
});

post('/api/wendro/remote-way/list', () => remoteWays);

post<RemoteFinishRecord>(`${root}/engineer/remote/finish`, ({ session, body }) => {
  const finish = allowStep(session, body.workId, 'remoteFinish');
  // A missing way and an empty description both end the handler here, so the code below can count
  // on having both.
  const way = remoteWays.find(({ id }) => id === body.remoteWay) ?? refuse('请选择远程处理方式！');
  const description = body.description || refuse('请填写服务情况！');
  // An order that has no engineer yet gets the user who finishes it.
  const { engineer = session.user.userId } = finish.work;
  // Mode 2 marks the remote finish; finishOf sets 1 for one on site. Nobody travelled, so no start
  // time or address is set.
  const finished = { engineer, serviceMode: 2, endTime: Date.now(), solved: 'Y', workFeeStatus: 1 };
  finish.take(
    {
      ...finished,
      finishDescription: description,
      finishCheckStatus: 1,
      feeCheckStatus: 1,
      customFieldDataList: fieldsOf(finish.work, body.customFieldDataList),
    },
    way.name,
    description,
  );
});

post<FinishRecord>(`${root}/engineer/supplementFiles`, async ({ session, body }) => {
  const { work, take } = allowStep(session, body.workId, 'supplementFiles');
  // Pictures are checked before the signature is stored, so an unknown file id is refused without
  // leaving a new signature file behind.
  take({ ...picturesOf(work, body), ...(await signatureOf(session, work, body)) });
});

/** The fields that an order takes from a finish: `finishOf` only compiles with all of them. */
type Finished = Exclude<
  keyof FinishRecord & keyof Work,
  keyof WorkRequest | 'workId' | 'serviceCorp' | 'description'
>;

/** What a finish changes in its order. Refuses one that lacks what the demander asks for. */
async function finishOf(
  session: Session,
  work: Work,
  body: Partial<FinishRecord>,
): Promise<Partial<Work> & Record<Finished, unknown>> {
  // Comes first so that a finish which lacks something demanded is refused before signatureOf
  // stores a file.
  checkDemands(work, body);
  const startTime = Date.parse(body.startTime ?? '');
  const endTime = Date.parse(body.endTime ?? '');
  // Unreadable or missing times parse to NaN and are refused here; the comparison below would let
  // NaN through, since it is false for NaN.
  if (!startTime || !endTime) refuse('请选择服务时间！');
  if (endTime <= startTime) refuse('服务完成时间不能早于或等于服务开始时间');
  if (!body.solved || !body.satisfaction) refuse('请选择是否解决和客户满意度！');
  // The ids come as one text with commas. The names are put together in the order of serviceItems,
  // so "b,a" and "a,b" give the same text.
  const items = (body.serviceItem ?? '').split(',');
  // Fees of type 2 are replaced as a whole and the others stay: a stored travel or parts fee
  // survives, while leaving out workFeeImplementDtoList removes the earlier type 2 fees. Nulls
  // from the app become undefined. Keys written out below the spreads win over the same keys in
  // them.
  return {
    ...machineOf(work.demanderCorp, { ...body, serials: body.serial }),
    ...placeOf(work.demanderCorp, body),
    ...picturesOf(work, body),
    ...(await signatureOf(session, work, body)),
    // Somebody has gone there after all.
    serviceMode: 1,
    startTime,
    endTime,
    zone: body.zone ?? undefined,
    warrantyMode: body.warrantyMode ?? undefined,
    manDay: numberIn(body.manDay),
    deviceDescription: body.deviceDescription ?? work.deviceDescription,
    togetherEngineerList: helpersIn(session, work, body.togetherEngineerList),
    helpNames: body.helpNames ?? '',
    serviceItem: body.serviceItem,
    serviceItemName: serviceItems
      .filter(({ id }) => items.includes(id))
      .map(({ name }) => name)
      .join(),
    solved: body.solved,
    satisfaction: body.satisfaction,
    finishDescription: body.description ?? '',
    finishAddress: body.finishAddress ?? '',
    totalKilometers: numberIn(body.totalKilometers),
    workFeeDto: body.workFeeDto ?? undefined,
    workFeeDetailDtoList: [
      ...(work.workFeeDetailDtoList ?? []).filter(({ feeType }) => feeType !== 2),
      ...(body.workFeeImplementDtoList ?? []).map((fee) => ({ ...fee, feeType: 2 })),
    ],
    workPostDtoList: [...(body.workPostDtoList ?? [])],
    workFeeStatus: body.workFeeStatus ?? 1,
    customFieldDataList: fieldsOf(work, body.customFieldDataList),
    // The office looks at both, also at fees that were accepted before: they may have changed.
    finishCheckStatus: 1,
    feeCheckStatus: 1,
  };
}

/** The custom fields of the request and of the finish; without a list, those of an earlier finish stay. */
function fieldsOf({ customFieldDataList: stored = [] }: Work, data?: CustomFieldData[]) {
  // A stored field counts as one of the finish if its definition says so, and just those give way
  // to the new list.
  const ofFinish = customFields.filter(({ formType }) => formType === CustomFormType.FINISH);
  const others = stored.filter(({ fieldId }) => !ofFinish.some((one) => one.fieldId === fieldId));
  // An empty list is not the same as none: it clears the fields of the finish, while a missing one
  // keeps everything stored.
  return data ? [...others, ...(namedFields(data) ?? [])] : stored;
}

function checkDemands({ demanderCorp }: Work, body: Partial<FinishRecord>): void {
  // Each row pairs a setting of the demander with whether the input meets it and the label for the
  // refusal. A missing signature status passes here, because signatureOf refuses it later whatever
  // the setting is.
  const demands: [item: keyof typeof ConfigItem, isMet: boolean, label: string][] = [
    ['FINISH_REQUIRE_BRAND', !!body.brand, '设备品牌'],
    ['FINISH_REQUIRE_MODEL', !!body.modelName, '设备型号'],
    ['FINISH_REQUIRE_SPECIFICATION', !!body.specificationName, '设备规格'],
    ['FINISH_REQUIRE_FINISH_ADDRESS', !!body.finishAddress, '完成地址'],
    ['FINISH_REQUIRE_CUSTOM_SIGN', body.signatureStatus !== AuditResult.REFUSE, '客户签名'],
  ];
  // The first unmet demand in the order of the table is the one reported.
  for (const [item, isMet, label] of demands) {
    const isOn = configValue(demanderCorp, ConfigItem[item]) === ConfigItemValue.ALLOW;
    if (isOn && !isMet) refuse(`${label}:为必填项`);
  }
}

/** The app sends the ids alone: the pictures have been here since they were chosen. */
function picturesOf(work: Work, body: Partial<FinishRecord>) {
  // Orders keep a group's id as configId, the configuration as id; renaming lets one path below
  // serve both. Groups already on the order win, so a later change of the configuration doesn't
  // reach it.
  const stored = work.fileGroupList?.map(({ configId, ...group }) => ({ ...group, id: configId }));
  const groups = stored ?? fileGroups.filter((one) => one.demanderCorp === work.demanderCorp);
  return {
    finishFileList: (body.files ?? '')
      .split(',')
      .filter(Boolean)
      .map((id) => recordOf(work, id)),
    fileGroupList: groups.map(({ id, groupName, minNum, maxNum, description }) => {
      // The lists are keyed by the word and the id together, so group 7 is found under "group7". A
      // group that isn't sent ends up empty.
      const fileList = body.fileConfigListMap?.[`group${id}`] ?? [];
      if (fileList.length > maxNum) refuse(`${groupName}最多允许${maxNum}张`);
      // Called for its refusal alone: the group keeps the plain ids, but each must belong to an
      // existing file.
      for (const file of fileList) recordOf(work, file);
      return { configId: id, groupName, minNum, maxNum, description, fileList };
    }),
    filesStatus: body.filesStatus,
  } satisfies Partial<Work>;
}

/**
 * A file that the order already lists keeps its record, even if the store no longer has it. A new
 * one gets its size from the stored bytes, not from the app.
 */
function recordOf({ finishFileList = [] }: Work, fileId: string): FileRecord {
  const known = finishFileList.find((one) => one.fileId === fileId);
  const file = files.find((one) => one.fileId === fileId);
  if (known) return known;
  return file
    ? { fileId, format: FileFormat.IMAGE, size: file.bytes.length }
    : refuse('附件不存在，请重新上传！');
}

async function signatureOf(
  session: Session,
  { signature = '0' }: Work,
  body: Partial<FinishRecord>,
) {
  const { signatureStatus, signatureDescription = '', signatureBase64 } = body;
  // Checked before the picture is stored, so a missing status leaves no file behind.
  const status = signatureStatus ?? refuse('客户签名:为必填项');
  // "0" means that there is no signature yet. An order with "0" takes the picture sent; one that
  // already has a file id keeps it, and a new picture is ignored.
  const isNew = !!signatureBase64 && signature === '0';
  return {
    signature: isNew
      ? (await storePicture(session, signatureBase64, 'signature.png')).fileId
      : signature,
    signatureStatus: status,
    signatureDescription,
  } satisfies Partial<Work>;
}

/**
 * Null and an empty text mean not given, but "0" is a real zero: as a text it isn't falsy.
 */
function numberIn(text?: string | null): number | undefined {
  return text ? Number(text) : undefined;
}
