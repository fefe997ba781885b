/*
 * Opens new CASEs and changes existing ones, with two look-ups beforehand: what a work order
 * tells, and whether a machine already has an open CASE. Both submits go through `entered`, which
 * checks the common fields and turns them into the fields of a CASE. `addCaseSubmit` then builds
 * the whole CASE, adds it to the shared list and moves a linked repair request along, while
 * `modCaseSubmit` hands the changes to the step.
 */
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { toMinute } from '../../src/app/core/texts/utils.ts';
import { CaseStatus } from '../../src/app/ops/frame/case-record.ts';
import { klPost } from '../kl-router.ts';
import { refuse } from '../router.ts';
import { dayOf, hour, momentOf, timeOf } from '../world/days.ts';
import { bankOf, siteNamed, sites } from '../world/kl-banks.ts';
import { allowCaseStep, openStateOf } from '../world/kl-case-steps.ts';
import { caseTypes, subTypesOf, traffics } from '../world/kl-case-types.ts';
import { cases, type Case } from '../world/kl-cases.ts';
import { isNumber, modelOf, numbersIn } from '../world/kl-machines.ts';
import { allowRepairStep, moveWithCase, requirePresent } from '../world/kl-repair-steps.ts';
import { findCases, readCase, readOrder } from '../world/kl-search.ts';
import { isEngineer, makerCorp, stations } from '../world/kl-staff.ts';
import { newStamp, trace } from '../world/kl-steps.ts';

/** The type of the CASE that a kind of repair request becomes. */
const typesByRequest: Record<string, string | undefined> = { 1: '维护', 2: '巡检', 3: '安装' };

/** What a work order tells of its CASE. */
klPost<{ workOrderId: string }>('atmcase/findWorkOrderById', ({ session, body }) => {
  const { repair, order } = readOrder(session, body.workOrderId);
  // A repair request names its numbers differently from a CASE: its `num` is the terminal number
  // and its `deviceCode` the serial number.
  return {
    workOrderId: order.workOrderId,
    isNewBranch: 'N',
    serviceBranch: repair.depotId,
    serviceBranchName: stations.find(({ branchId }) => branchId === repair.depotId)?.branchName,
    customId: repair.bankCode,
    customName: bankOf(repair.bankCode)?.bankName,
    deviceBranchName: repair.branchName,
    serviceRequest: repair.content,
    ifBook: order.reserveDateTime ? 'Y' : 'N',
    bookTime: order.reserveDateTime,
    workType: typesByRequest[repair.appType] ?? '其他',
    modelId: repair.deviceType,
    modelName: modelOf(repair.deviceType)?.modelName,
    deviceCode: repair.num,
    serial: repair.deviceCode,
    faultTime: repair.faultTime,
    reportTime: repair.reportTime,
    currentTime: timeOf(Date.now()),
  };
});

/** A machine has one open CASE of a type. */
klPost<{ workType: string; deviceModel: string; serial: string }>(
  'atmcase/ifExistSameMachineCase',
  ({ session, body: { workType, deviceModel, serial = '' } }) => {
    const open = findCases(session, { workStatus: CaseStatus.OPEN, workType, deviceModel });
    // The serials of a CASE are compared part by part, so 12 doesn't match a CASE for 123. The
    // answer names the numbers already taken.
    const taken = serial
      .split(',')
      .filter(isNumber)
      .filter((number) => open.some((one) => one.serial.split(',').includes(number)));
    return taken.length
      ? { checkCode: 'isExistSameMachineCase', checkMsg: taken.join() }
      : { checkCode: '', checkMsg: '' };
  },
);

/** What both forms send. */
interface Entered {
  customId: string;
  deviceBranchName: string;
  workSubType: string;
  modelId: string;
  warrantyName: string;
  faultTime: string;
  reportTime: string;
  traffic: string;
  trafficNote: string;
  planGoTime: string;
  planArriveTime: string;
  softUpdate: string;
  softVersion: string;
  spSoftVersion: string;
  bvSoftVersion: string;
  otherSoftVersion: string;
  engineers: string;
  serviceRequest: string;
}

/** The fields of a CASE as a form has them, whose type it names in its own way. */
function entered(body: Partial<Entered>, serviceBranch: string, workTypeName: string) {
  const { customId, deviceBranchName, workSubType, engineers = '', serviceRequest } = body;
  // `refuse` doesn't return, so it can stand behind `??` and the bank is certain below.
  const { bankCode } = bankOf(customId) ?? refuse('客户不存在！');
  if (!deviceBranchName) refuse('请选择设备网点！');
  if (!caseTypes.some(({ name }) => name === workTypeName)) refuse('请选择CASE类型！');
  const subTypes = subTypesOf(workTypeName);
  // A sub-type is required only for a type that has some. A missing one becomes the text
  // 'undefined', which isn't a key, and is refused.
  if (Object.keys(subTypes).length && !subTypes[`${workSubType}`]) refuse('请选择CASE子类型！');
  if (!traffics[`${body.traffic}`]) refuse('请选择交通工具！');
  if (!engineers) refuse('请选择工程师！');
  // One unknown name in the list refuses the whole form.
  if (!engineers.split(',').every(isEngineer)) refuse('工程师不存在！');
  if (!serviceRequest) refuse('请填写报修内容！');
  if (!body.planGoTime || !body.planArriveTime) refuse('请填写预计时间！');
  // A site of the bank with exactly this name comes first; the service station matters only when
  // there is none.
  const site =
    sites.find((one) => one.bankCode === bankCode && one.branchName === deviceBranchName) ??
    siteNamed(bankCode, serviceBranch, deviceBranchName);
  // The planned departure is stored as `caseBelongCreateTime`, and modCaseSubmit reads it back
  // under that name. An empty or zero sub-type becomes undefined. Missing texts mostly become '',
  // so the CASE has no gaps there.
  return {
    customId: bankCode,
    deviceBranch: site.branchId,
    workTypeName,
    workSubType: Number(workSubType) || undefined,
    modelId: body.modelId ?? '',
    warrantyName: body.warrantyName ?? '',
    faultTime: body.faultTime ?? '',
    reportTime: body.reportTime ?? '',
    traffic: body.traffic,
    trafficNote: body.trafficNote ?? '',
    caseBelongCreateTime: body.planGoTime,
    planArriveTime: body.planArriveTime,
    softUpdate: body.softUpdate,
    softVersion: body.softVersion ?? '',
    spSoftVersion: body.spSoftVersion ?? '',
    bvSoftVersion: body.bvSoftVersion ?? '',
    otherSoftVersion: body.otherSoftVersion ?? '',
    engineers,
    serviceRequest,
  };
}

interface New extends Entered {
  workOrderId: string;
  serviceBranch: string;
  workType: string;
  serials: string;
  deviceCodes: string;
  bookTime: string;
  actualArriveTime: string;
  inspectionRequired: string;
}

klPost<New>('atmcase/addCaseSubmit', ({ session, body }) => {
  const { user } = session;
  const station =
    stations.find(({ branchId }) => branchId === body.serviceBranch) ?? refuse('请选择服务站！');
  // The work order is optional. With one, presence and the repair step are checked before the
  // form's fields, and the step is kept to be taken once the CASE exists.
  const order = body.workOrderId ? readOrder(session, body.workOrderId) : undefined;
  if (order) requirePresent(order.repair, order.order);
  const step = order && allowRepairStep(session, order.repair, 'addCase');
  const fields = entered(body, station.branchId, body.workType ?? '');

  const now = Date.now();
  // An engineer already on the spot sends his arrival, which is used for departure and sign-in
  // alike; otherwise both stay empty.
  const signTime = body.actualArriveTime ?? '';
  // The code is YC, the day and the count of all CASEs plus one: after 41 CASEs it ends in 0042.
  // It stays unique only while no CASE is taken out of the list. The planned end is three hours
  // after the planned arrival, read as UTC+8: 14:30 gives 17:30.
  const one: Case = {
    ...fields,
    corpId: makerCorp,
    modTime: newStamp(),
    workStatus: WorkStatus.TO_SIGN,
    workCode: `YC${dayOf(now).replaceAll('-', '')}${`${cases.length + 1}`.padStart(4, '0')}`,
    serviceBranch: station.branchId,
    serial: body.serials ?? '',
    deviceCode: numbersIn(body.deviceCodes),
    bookTime: body.bookTime ?? '',
    creator: user.userId,
    sysCreateTime: momentOf(now),
    planEndTime: timeOf(Date.parse(`${fields.planArriveTime}+08:00`) + 3 * hour),
    goTime: signTime,
    signTime,
    inspectionRequired: body.inspectionRequired,
    traceRequired: '否',
    hasCaseResistVersion: 'false',
    hasAudit: 0,
    monitored: false,
    photosMissing: false,
    faces: [],
    escort: '',
    traces: [trace('新建CASE', user.userName, now, fields.serviceRequest)],
  };
  // The status set above only completes the object; openStateOf needs the whole CASE to work out
  // the real one.
  one.workStatus = openStateOf(one);
  cases.push(one);
  // The CASE is in the list before its code goes to the repair request. Without a work order there
  // is no step to take, but moveWithCase is called all the same.
  step?.take({ caseId: one.workCode }, {}, one.workCode);
  moveWithCase(session, one, '到达现场');
});

/**
 * Here the type and the serials are `workTypeName` and `serial`, in New `workType` and `serials`;
 * that is why `entered` gets the type as an argument.
 */
interface Changed extends Entered {
  workCode: string;
  workTypeName: string;
  serial: string;
  deviceCode: string;
  newDeviceCode: string;
  goTime: string;
  signTime: string;
  modNote: string;
}

klPost<Changed>('atmcase/modCaseSubmit', ({ session, body }) => {
  const one = readCase(session, body.workCode);
  const step = allowCaseStep(session, one, 'modify');
  // The station stays that of the CASE; this form can't change it.
  const fields = entered(body, one.serviceBranch, body.workTypeName ?? '');
  const { serial = '', modNote } = body;
  const [deviceCode, newDeviceCode] = [body.deviceCode, body.newDeviceCode].map(numbersIn);
  const { planArriveTime, caseBelongCreateTime: planGoTime } = fields;
  // An engineer who is on the spot has no plan: the time of his arrival is taken.
  const isPlanned = fields.traffic !== 'H';
  // A new site, plan or request text needs a reason; other changes, such as engineers or machines,
  // don't. The stored plan goes through toMinute and the form's doesn't, so the form must send its
  // times in just that format or they count as moved.
  const isMoved =
    fields.deviceBranch !== one.deviceBranch ||
    (isPlanned && planGoTime !== toMinute(one.caseBelongCreateTime)) ||
    (isPlanned && planArriveTime !== toMinute(one.planArriveTime)) ||
    fields.serviceRequest !== one.serviceRequest;
  if (isMoved && !modNote) refuse('请输入修改原因！');
  // A colleague may have arrived while the form was open.
  const times = { goTime: body.goTime ?? one.goTime, signTime: body.signTime ?? one.signTime };
  step.take({ ...fields, ...times, serial, deviceCode, newDeviceCode }, modNote ?? '');
});
