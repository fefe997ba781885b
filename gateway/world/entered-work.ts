/*
 * Turns a submitted request into a complete work order, and lends its parts for machine, place,
 * helpers, files and custom fields to other steps. `enteredWork` first settles the demander and
 * checks the form, then stores the pictures, then numbers the order and resolves machine and
 * place. A failed check ends the call through `refuse`, which doesn't return. The finished order
 * is handed back without being added to `works`; that is left to the caller.
 */
import { FileFormat, type AttachmentFile, type FileRecord } from '../../src/app/core/files/file.ts';
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { CustomFieldData } from '../../src/app/shared/custom-fields/custom-field.ts';
import { ConfigItem, ConfigItemValue } from '../../src/app/work/config/config-items.ts';
import type { WorkRequest } from '../../src/app/work/create/work-request.ts';
import type { Helper } from '../../src/app/work/work-record.ts';
import { refuse, type Session } from '../router.ts';
import { customFields } from './custom-fields.ts';
import { dayOf } from './days.ts';
import { demanderOf } from './demanders.ts';
import { customerOf } from './device-rows.ts';
import { devices } from './devices.ts';
import { files, storePicture } from './files.ts';
import { configValue } from './service-config.ts';
import { customerFor, deviceBranchFor, modelFor, specificationFor } from './typed-entries.ts';
import { belongsTo, users } from './users.ts';
import { operation } from './work-operations.ts';
import { workTypes } from './work-types.ts';
import { works, type Work } from './works.ts';

/** What a form about an order says of its machine; whatever the user left empty is null or absent. */
type Entered = Partial<
  Record<
    | 'serials'
    | 'smallClass'
    | 'specification'
    | 'specificationName'
    | 'brand'
    | 'model'
    | 'modelName'
    | 'customId'
    | 'customCorpName'
    | 'deviceBranch'
    | 'deviceBranchName'
    | 'contactName'
    | 'contactPhone'
    | 'district'
    | 'address',
    string | null
  >
>;

/** The fields that an order takes from a request: `enteredWork` only compiles with all of them. */
type Requested = Exclude<keyof WorkRequest & keyof Work, 'specificationName' | 'modelName'>;

/** A new order as somebody has filled it in. */
export async function enteredWork(
  session: Session,
  body: Partial<WorkRequest>,
): Promise<Work & Record<Requested, unknown>> {
  // Comes first because the configuration, the machine and the customer are all looked up for this
  // demander. A request that names none means the caller's own corporation.
  const demanderCorp = demanderOf(session, body.demanderCorp);
  const { workType, customCorpName, contactName, contactPhone, district } = body;
  if (!workTypes.some(({ id }) => id === workType)) refuse('请选择工单类型！');
  if (!customCorpName || !district) refuse('请选择客户和行政区划！');
  if (!contactName || !contactPhone) refuse('请填写联系人和联系电话！');
  // Either a description or at least one fault type is enough.
  if (!body.serviceRequest && !body.faultTypeList?.length) refuse('请填写服务请求！');
  // Which of these are mandatory is the demander's setting, not the caller's. The fee is compared
  // as text so that a fee of 0 becomes '0' and counts as filled in.
  for (const [item, label, value] of [
    [ConfigItem.WORK_ADD_REQUIRE_CHECK_WORK_CODE, '委托单号', body.checkWorkCode],
    [ConfigItem.WORK_ADD_REQUIRE_DEVICE_BRANCH, '设备网点', body.deviceBranch],
    [ConfigItem.WORK_ADD_NEED_QUOTE, '费用报价', body.basicServiceFee?.toString()],
  ] as const) {
    const isRequired = configValue(demanderCorp, item) === ConfigItemValue.ALLOW;
    if (isRequired && !value) refuse(`${label}:为必填项`);
  }

  // Pictures are stored only after the checks above, so a form that they refuse leaves no files
  // behind.
  const fileList = await keepFiles(session, body.fileList ?? []);
  // Numbered after the pictures are stored, with no waiting between here and the return. The
  // number depends on what `works` holds now, so the caller must add the order before another one
  // is numbered.
  const order = newOrder(session, demanderCorp);
  // Emptied fields arrive as null and leave as undefined or an empty string, whichever the order
  // uses. Fault types shrink to their names, joined by commas.
  return {
    ...order,
    ...machineOf(demanderCorp, body),
    ...placeOf(demanderCorp, body),
    deviceDescription: body.deviceDescription ?? undefined,
    workType: workType ?? '',
    checkWorkCode: completed(body.checkWorkCode ?? '', order),
    deviceNum: body.deviceNum,
    basicServiceFee: body.basicServiceFee,
    zone: body.zone ?? undefined,
    warranty: body.warranty ?? undefined,
    warrantyMode: body.warrantyMode ?? undefined,
    priority: body.priority,
    solution: body.solution,
    requireSolveTime: timeIn(body.requireSolveTime),
    bookTimeEnd: timeIn(body.bookTimeEnd),
    faultTime: timeIn(body.faultTime),
    faultCode: body.faultCode ?? '',
    faultType: body.faultTypeList?.map(({ name }) => name).join(),
    serviceRequest: body.serviceRequest,
    fileList,
    customFieldDataList: namedFields(body.customFieldDataList),
  };
}

/** A demander's own request waits for him to dispatch it; a service company keeps what it enters. */
function newOrder({ corpId, user }: Session, demanderCorp: string) {
  // One reading of the clock serves the code, the creation time and the first operation, so they
  // can't fall on different days.
  const now = Date.now();
  // Today's orders are counted across all corporations, by the day on the UTC+8 clock. After
  // twelve orders the next code ends in 0013.
  const today = works.filter(({ createTime }) => dayOf(createTime) === dayOf(now));
  const number = `${today.length + 1}`.padStart(4, '0');
  const own = corpId === demanderCorp;
  // The id is one above the highest so far, which needs at least one order in `works`: the maximum
  // of nothing is -Infinity. An order entered for the caller's own corporation gets no service
  // company yet; one entered for another demander belongs to the caller at once.
  return {
    workId: `${Math.max(...works.map(({ workId }) => Number(workId))) + 1}`,
    workCode: `GD${dayOf(now).replaceAll('-', '')}${number}`,
    workStatus: own ? WorkStatus.TO_DISPATCH : WorkStatus.TO_HANDLE,
    source: own ? 1 : 2,
    createTime: now,
    creator: user.userId,
    demanderCorp,
    serviceCorp: own ? undefined : corpId,
    serviceMode: 1,
    followers: [],
    workOperateList: [operation('create', now, user.userName)],
  };
}

/** Where the form has filled in only the beginning of the demander's number, the end of the order's own follows. */
function completed(
  checkWorkCode: string,
  { demanderCorp, workCode }: Pick<Work, 'demanderCorp' | 'workCode'>,
): string {
  // The placeholder stands for any six digits, and the whole number must match. With the template
  // 'AB{{YYMMDD}}' and a code ending in 0013, 'AB240315' becomes 'AB2403150013'. A number that
  // already goes on after the date doesn't match and stays as typed.
  const template = configValue(demanderCorp, ConfigItem.CHECK_WORK_CODE_TEMPLATE);
  const isBegun = RegExp(`^${template.replace('{{YYMMDD}}', '\\d{6}')}$`).test(checkWorkCode);
  // A demander without a template would match an empty number; the check for `template` keeps that
  // one empty.
  return isBegun && template ? checkWorkCode + workCode.slice(-4) : checkWorkCode;
}

/**
 * Empty text counts as absent, since `Date.parse` would turn it into NaN.
 */
function timeIn(text?: string): number | undefined {
  return text ? Date.parse(text) : undefined;
}

/** Which machine an order is about, by the names that both the request and the finish have for it. */
export function machineOf(demanderCorp: string, body: Entered) {
  const { serials: serial, specification, specificationName, model, modelName } = body;
  const smallClass = body.smallClass ?? '';
  const brand = body.brand ?? '';
  // The serial alone isn't enough: the machine must also stand with a customer of this demander.
  // Otherwise the order keeps the typed serial but has no `deviceId`.
  const device = devices.find(
    (one) => one.serial === serial && customerOf(one)?.demanderCorp === demanderCorp,
  );
  // Specification and model are resolved only if the form holds a value for them, and the order
  // takes the id of the entry found. The typed name goes along with each lookup.
  return {
    deviceId: device?.deviceId,
    serial: serial ?? '',
    smallClass,
    specification: specification
      ? specificationFor(smallClass, specification, specificationName ?? '').id
      : undefined,
    brand,
    model: model ? modelFor(brand, smallClass, model, modelName ?? '').id : undefined,
  } satisfies Partial<Work>;
}

/** Where the machine stands. */
export function placeOf(demanderCorp: string, body: Entered) {
  // The customer is settled first because the branch lookup below needs it.
  const { customId, customCorpName, deviceBranch: branchId, deviceBranchName } = body;
  const customer = customerFor(demanderCorp, customId ?? '', customCorpName ?? '');
  const place = {
    branchName: deviceBranchName ?? '',
    contactName: body.contactName ?? '',
    contactPhone: body.contactPhone ?? '',
    district: body.district ?? '',
    address: body.address ?? '',
  };
  // `branchName` serves only the branch lookup and isn't returned. Without a branch id the order
  // keeps the contact and address but no `deviceBranch`.
  return {
    customId: customer.customId,
    customCorp: customer.customCorp,
    contactName: place.contactName,
    contactPhone: place.contactPhone,
    district: place.district,
    address: place.address,
    deviceBranch: branchId ? deviceBranchFor(customer, { branchId, ...place }).branchId : undefined,
  };
}

/** The colleagues that an engineer names as his helpers, who then see the order too. */
export function helpersIn(
  { corpId }: Session,
  { engineer }: Work,
  named?: readonly Pick<Helper, 'engineerId'>[],
): Helper[] {
  // The order's own engineer is dropped silently if he names himself.
  const others = named?.filter(({ engineerId }) => engineerId !== engineer) ?? [];
  return others.map(({ engineerId }) => {
    // Anybody else must be a user of the caller's corporation, and a single stranger refuses the
    // whole list. Names come from the user table, not from the request.
    const helper = users.find((user) => user.userId === engineerId && belongsTo(corpId, user));
    if (!helper) refuse('只能选择本企业的其他工程师！');
    return { engineerId, engineerName: helper.userName };
  });
}

/** Photos are uploaded as they are chosen; one that isn't here yet is taken from the request. */
export function keepFiles(session: Session, fileList: AttachmentFile[]): Promise<FileRecord[]> {
  // A file with a known id is only referred to; otherwise `url` is stored as a data URL and the
  // new id replaces the given one. The result keeps the order of the list. One refused picture
  // fails the whole call, though others may have been stored by then.
  const kept = fileList.map(async ({ id, url, name, size = 0 }) => {
    const isHere = files.some(({ fileId }) => fileId === id);
    const fileId = isHere ? id : (await storePicture(session, url, name)).fileId;
    return { fileId, format: FileFormat.IMAGE, size };
  });
  return Promise.all(kept);
}

/** A corporation's own fields, with the names that the order shows. */
export function namedFields(data: readonly CustomFieldData[] = []): Work['customFieldDataList'] {
  // A field with an unknown id is kept with an empty name, so the value entered isn't lost.
  return data.map(({ fieldId, fieldValue }) => ({
    fieldId,
    fieldName: customFields.find((field) => field.fieldId === fieldId)?.fieldName ?? '',
    fieldValue,
  }));
}
