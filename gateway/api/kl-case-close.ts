/*
 * Closes a CASE and answers what the closing form asks on the way. `atmcase/finish` gathers the
 * form's data, with the parts for single machines under the keys of machinesOf, and
 * `finishCaseSubmit` reads the answers under the same keys. The submit first runs through its
 * refusals, then writes versions and terminal numbers into the shared machines, and takes the step
 * last. The smaller handlers serve choices, warn of other open CASEs and deal with the phone's
 * position and missing photos.
 */
import type {
  CaseFinishData,
  CaseFinishDto,
  DeviceEntry,
  RegistrationEntry,
} from '../../src/app/ops/case-close/close-data.ts';
import { CaseStatus, hasArrived } from '../../src/app/ops/frame/case-record.ts';
import { ORVB_CUSTOM_ID } from '../../src/app/ops/frame/service-channel.ts';
import { klGet, klPost } from '../kl-router.ts';
import { readJson } from '../read-json.ts';
import { refuse } from '../router.ts';
import { timeOf } from '../world/days.ts';
import { siteOf } from '../world/kl-banks.ts';
import { hasParts, missingPhotos } from '../world/kl-case-photos.ts';
import { allowCaseStep } from '../world/kl-case-steps.ts';
import { softVersions } from '../world/kl-case-types.ts';
import { isOrvb, type Case } from '../world/kl-cases.ts';
import { closeChecks } from '../world/kl-close-checks.ts';
import {
  isNumber,
  machineModels,
  machines,
  numbersIn,
  type Machine,
} from '../world/kl-machines.ts';
import { repairs } from '../world/kl-repairs.ts';
import { caseDto } from '../world/kl-rows.ts';
import { findCases, readCase } from '../world/kl-search.ts';
import { positions } from './positions.ts';

/**
 * The form gets this map and sends back a key as `dealResultId`; the CASE stores the text, or ''
 * for an unknown key.
 */
const dealResults: Record<string, string> = { 1: '已修复', 2: '观察使用', 3: '未修复' };
const faultModules = { 10: '出钞模块', 20: '存款模块', 30: '读卡器', 40: '凭条打印机' };
const readerModules = { 1: 'IC-M2', 2: 'IC-M3' };

/** The machines of a CASE by the keys that the closing form uses. */
function machinesOf({ modelId, serial }: Case): [key: string, machine: Machine | undefined][] {
  // Model M1 with the serials 'A1,A2' gives the keys M1_A1 and M1_A2. Empty parts are dropped, and
  // a number that isn't in the archive keeps its key with an undefined machine. The order of the
  // serials is kept, which the submit needs to hand out terminal numbers by place.
  return serial
    .split(',')
    .filter(Boolean)
    .map((number) => [
      `${modelId}_${number}`,
      machines.find((one) => one.serial === number && one.deviceModel === modelId),
    ]);
}

/**
 * Takes the last entry, so the lists must run from old to new.
 */
function newest(versions: readonly string[]): string {
  return versions.at(-1) ?? '';
}

function deviceEntry(machine?: Machine): DeviceEntry {
  if (!machine) return {};
  const { softVersion, spSoftVersion, bvSoftVersion, deviceCode } = machine;
  // The monitor's name ends in the last four characters of the terminal number: 12345678 gives
  // VM-5678. Each installed version goes out twice, beside the newest one of its kind.
  return {
    videomonitor: deviceCode && `VM-${deviceCode.slice(-4)}`,
    softversion: softVersion,
    softversionnew: newest(softVersions.softVersion),
    softversioncode: softVersion,
    spversion: spSoftVersion,
    spversionnew: newest(softVersions.spSoftVersion),
    spversioncode: spSoftVersion,
    bvversion: bvSoftVersion,
    bvversionnew: newest(softVersions.bvSoftVersion),
    bvversioncode: bvSoftVersion,
  };
}

/** A machine without a terminal number isn't in the bank's system yet. */
function registrationEntry(machine?: Machine): RegistrationEntry {
  // A machine that isn't in the archive gets 2 as well.
  return { hasExist: machine?.deviceCode ? 1 : 2, regist: '1', registFlag: '0', curOtherBefo: '' };
}

const texts = (versions: readonly string[]) =>
  Object.fromEntries(versions.map((version) => [version, version]));

function isFault({ workTypeName, workSubType }: Case): boolean {
  return workTypeName === '维护' && workSubType === 1;
}

klGet('atmcase/finish/:workCode', ({ session, path }): CaseFinishData => {
  const one = readCase(session, path['workCode']);
  // The form has no `modTime` to send yet, so the CASE's own is passed; the submit passes the one
  // from the form. The step itself isn't taken here.
  allowCaseStep(session, one, 'close', one.modTime);
  const { workTypeName } = one;
  const found = machinesOf(one);
  // Builds an object with one value for each key. `value` is also called for unknown machines,
  // with undefined, so it has to cope with that.
  const byMachine = <Value>(value: (machine?: Machine) => Value) =>
    Object.fromEntries(found.map(([key, machine]) => [key, value(machine)]));
  const ofOrvb = isOrvb(one.customId);

  // The versions stand after the spread of caseDto to override it: only a software upgrade brings
  // its own, other types start empty. The flags for pictures split by customer: an installation
  // for an ORVB customer must have the ORVB images and gets no receipt picture, one for another
  // customer must have the receipt picture.
  return {
    caseFinishDto: {
      ...caseDto(one),
      softVersion: workTypeName === '软件升级' ? one.softVersion : '',
      spSoftVersion: workTypeName === '软件升级' ? one.spSoftVersion : '',
      bvSoftVersion: workTypeName === '软件升级' ? one.bvSoftVersion : '',
      escort: one.escort,
      isPartReplace: hasParts(one) ? 'Y' : '',
    },
    deviceInfoMap: byMachine(deviceEntry),
    curDeviceMap: byMachine(registrationEntry),
    pasteBarcodeMap: workTypeName === 'PM' ? byMachine(() => 'N') : {},
    machineMap: {},
    softVersionMap: {
      versionSoft: texts(softVersions.softVersion),
      versionSP: texts(softVersions.spSoftVersion),
      versionBV: texts(softVersions.bvSoftVersion),
    },
    zmoduleICReaderMap: readerModules,
    modelMap: Object.fromEntries(
      machineModels.map(({ modelId, modelName }) => [modelId, modelName]),
    ),
    faultModelMap: faultModules,
    caseDealMap: dealResults,
    setEScortNameAndPhone: siteOf(one.deviceBranch)?.escorts,
    orvbTopBankCode: ORVB_CUSTOM_ID,
    appTypeFault: '1',
    orvbImageMaxNum: 5,
    needOrvbImageFlag: ofOrvb,
    mustUploadOrvbImageFlag: ofOrvb && workTypeName === '安装',
    firstCaseFlag: workTypeName === '安装',
    inspectTypeFlag: workTypeName === 'PM',
    enableQmxBxFlag: ofOrvb,
    faultTypeFlag: isFault(one),
    ifExistFaultRepair: repairs.some(({ caseId }) => caseId === one.workCode),
    enableOnlineBxFlag: !ofOrvb,
    enableUploadReceiptPic: !ofOrvb,
    mustUploadReceiptPicFlag: !ofOrvb && workTypeName === '安装',
  };
});

klPost<{ workType: string; workSubType: string }>(
  'atmcase/findAppTypeAndSerType',
  ({ body: { workType, workSubType } }) => {
    // The form sends the sub-type as text, while a stored CASE has a number. 维护 with '1' gives
    // '1,1', 维护 with another sub-type '2,1', 安装 '3,1', and the remaining types '2,1'.
    const app = { 维护: workSubType === '1' ? '1' : '2', 安装: '3' }[workType ?? ''] ?? '2';
    return `${app},1`;
  },
);

const traceRules = {
  是: ['一次修复', '待备件', '需二次上门'],
  否: ['客户自行处理', '与机器无关'],
};

klPost<{ traceRequired: string }>('work-baseinfo/listTraceRule', ({ body: { traceRequired } }) => {
  // Whatever isn't 否 counts as 是, also a missing value.
  const required = traceRequired === '否' ? '否' : '是';
  // The ids run from 11 or from 21, here 11 to 13 and 21 to 22. A list of more than ten rules
  // under 是 would run into the ids of the other.
  const first = required === '是' ? 11 : 21;
  return traceRules[required].map((ruleContent, index) => ({
    ruleId: `${first + index}`,
    ruleContent,
  }));
});

klGet('work-baseinfo/listManMade', () => ({ 0: '非人为损坏', 1: '人为损坏' }));

klGet('work-baseinfo/listDealWay', () => ({ 1: '现场PM', 2: '远程PM', 3: '未做PM' }));

/** What speaks against a close; the engineer decides. */
klPost<{ workCode: string }>('atmcase/closeCaseOtherCheck', ({ session, body }) => {
  const one = readCase(session, body.workCode);
  // Only parts that pass isNumber are compared, so other text in the field can't link two CASEs.
  const numbers = one.serial.split(',').filter(isNumber);
  // One shared number is enough. The CASE at hand is open too and is left out by its code.
  const others = findCases(session, { customId: one.customId, workStatus: CaseStatus.OPEN }).filter(
    ({ workCode, serial }) =>
      workCode !== one.workCode && serial.split(',').some((number) => numbers.includes(number)),
  );
  // Without other CASEs this is '', which gives returnCode 1 and an empty message.
  const codes = others.map(({ workCode }) => workCode).join();
  return {
    returnCode: codes ? 2 : 1,
    message: codes && `该机器还有未关闭的CASE：${codes}。`,
    hasPartReplace: hasParts(one) ? 'Y' : 'N',
  };
});

/**
 * An answer's name is the machine's key with the question right behind it, such as M1_A1regist.
 */
interface Closing {
  caseFinishDto: CaseFinishDto & { newModelId?: string; newSerial?: string; modNote?: string };
  /** Beside it stand the answers for each machine, under its key. */
  [answer: string]: unknown;
}

klPost<Closing>('atmcase/finishCaseSubmit', ({ session, body }) => {
  const dto = body.caseFinishDto ?? {};
  const one = readCase(session, dto.workCode);
  const step = allowCaseStep(session, one, 'close', dto.modTime);
  const { goTime = '', signTime = '', startTime = '', endTime = '', finishNote } = dto;
  // The form may have been opened without the questions that come before it.
  if (!hasArrived(one)) refuse('请先签到再关闭CASE！');
  // The checks run in the order of closeChecks, and the first that objects ends the submit with
  // its message.
  for (const check of Object.values(closeChecks)) {
    const refusal = check(one);
    if (refusal) refuse(refusal[1]);
  }
  // An empty `signTime` isn't named here but fails on the next line, as a filled `goTime` sorts
  // after ''.
  if (!goTime || !startTime || !endTime) refuse('请填写实际时间！');
  // The times are compared as text, which holds only while all have the same format with the year
  // first. Equal times pass, and work may start before the sign-in: 08:00, sign-in 08:40, start
  // 08:30, end 09:10 is accepted.
  if (goTime > signTime || signTime > endTime || startTime > endTime) refuse('时间顺序不正确！');
  if (!finishNote) refuse('请填写关闭说明！');

  // From here on data is changed, so a new refusal belongs above this line. Machines are still
  // found by the old model and serials, as the form's keys were built from those.
  const registered = machinesOf(one).filter(
    ([key, machine]) => machine && body[`${key}regist`] === '1',
  );
  for (const [key, machine] of registered) {
    // Only a missing answer keeps the present version; an empty one replaces it.
    const code = (name: string, now = '') => `${body[`${key}${name}`] ?? now}`;
    if (!machine) continue;
    const versions = {
      softVersion: code('softCode', machine.softVersion),
      spSoftVersion: code('spCode', machine.spSoftVersion),
      bvSoftVersion: code('bvCode', machine.bvSoftVersion),
    };
    Object.assign(machine, versions);
    // The histories of the machine tell them with the CASE.
    Object.assign(one, versions);
  }
  // Empty values keep the model and the serials of the CASE.
  const closed = { modelId: dto.newModelId || one.modelId, serial: dto.newSerial || one.serial };
  // A machine that was installed has got its terminal number from the bank.
  const newDeviceCode = numbersIn(dto.newDeviceCode);
  const terminals = newDeviceCode.split(',');
  // Goes by the new model and serials, so a replacement machine gets the terminal number. Numbers
  // are matched by place: the second one goes to the second machine. A place without a valid
  // number leaves its machine as it is.
  machinesOf({ ...one, ...closed }).forEach(([, machine], place) => {
    const terminal = terminals.at(place) ?? '';
    if (machine && isNumber(terminal)) machine.deviceCode = terminal;
  });
  // `finishTime` comes from the server's clock, the other times from the form. `photosMissing` is
  // settled now and is what `checkNeedUploadPic` answers later. `hasCaseResistVersion` is the text
  // 'true' or 'false', not a boolean.
  step.take(
    {
      ...closed,
      goTime,
      signTime,
      startTime,
      endTime,
      finishTime: timeOf(Date.now()),
      deviceCode: newDeviceCode || one.deviceCode,
      faultCode: dto.faultCode ?? '',
      serviceRequest: dto.serviceRequest,
      traceRequired: dto.traceRequired,
      dealResult: dealResults[dto.dealResultId ?? ''] ?? '',
      finishDescription: finishNote,
      hasCaseResistVersion: `${registered.length > 0}`,
      hasAudit: 10,
      photosMissing: !!missingPhotos(one),
    },
    `${finishNote}`,
    dto.modNote ? `修改原因：${dto.modNote}` : '',
  );
});

/** The phone's last position, which goes with every call. */
function positionOf(headers: Headers): { lat: number; lon: number } | undefined {
  // Without the header an empty object is read, which ends as no position.
  const { lat, lon } = readJson<{ lat?: string; lon?: string }>(
    headers.get('Common-Params') ?? '{}',
  );
  // Both values are tested while they are still text, so a coordinate of '0' counts as present.
  return lat && lon ? { lat: Number(lat), lon: Number(lon) } : undefined;
}

/** Whether it lies where the maker has its stations. */
function isNear({ lat, lon }: { lat: number; lon: number }): boolean {
  // The borders themselves lie outside. Latitude 31.2 with longitude 121.5 is near; 39.9 with
  // 116.4 fails on the latitude.
  return lat > 27 && lat < 36 && lon > 116 && lon < 123;
}

klGet('atmcase/checkPosition/:workCode', ({ session, path, headers }) => {
  // Called for its check alone; the CASE isn't used further.
  readCase(session, path['workCode']);
  const position = positionOf(headers);
  // 0 stands for no position, 1 for inside the area and -1 for outside.
  return { returnCode: !position ? 0 : isNear(position) ? 1 : -1 };
});

klPost<{ workCode: string }>('atmcase/uploadLocation', ({ session, body, headers }) => {
  readCase(session, body.workCode);
  const position = positionOf(headers);
  // A missing position is told in the answer instead of being refused, and nothing is stored.
  if (!position) return { message: '未获取到位置信息' };
  const { userId } = session.user;
  const unknown = { bdLon: '', bdLat: '', radius: 0, addr: '', client: '' };
  positions.push({ userId, posTime: Date.now(), ...position, ...unknown });
  return { message: '' };
});

klGet('atmcase/checkNeedUploadPic/:workCode', ({ session, path }) => ({
  returnCode: readCase(session, path['workCode']).photosMissing ? 1 : 0,
}));
