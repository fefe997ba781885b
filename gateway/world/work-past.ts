import { AuditResult, WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { WorkFileGroup, WorkOperation } from '../../src/app/work/work-record.ts';
import { branches } from './branches.ts';
import { hour, timeOf } from './days.ts';
import { photo, pictures } from './files.ts';
import { operation, type OperationKey } from './work-operations.ts';
import { namesOf, userName } from './work-rows.ts';
import { subjectOf } from './work-subjects.ts';
import type { Work } from './works.ts';

const { TO_HANDLE, TO_ASSIGN, TO_CLAIM, TO_SIGN } = WorkStatus;
const { IN_SERVICE, TO_EVALUATE, CLOSED, RETURNED, CANCELED } = WorkStatus;

/** A moment between the creation, 0, and the end of the working day, 1, as far as it is over. */
type Moment = (share: number) => number;

const halfHour = hour / 2;

/** From where the engineers set out. */
function stationOf({ serviceBranch }: Work): string {
  return branches.find(({ branchId }) => branchId === serviceBranch)?.address ?? '';
}

/** Who dispatches and who knows most, in the service companies. */
function officeOf({ serviceCorp }: Work): [dispatcher: string, expert: string] {
  return serviceCorp === '4' ? ['赵磊', '孙丽娟'] : ['王芳', '陈建国'];
}

/** The traces of an engineer's way, as far as he has come. */
export function visit(work: Work, index: number, moment: Moment): Partial<Work> {
  const { workStatus, engineer, serviceMode, assignEngineerList = [] } = work;
  if (!engineer) return {};
  // Some engineers who haven't arrived have yet to call the customer, and some are on their way.
  const stage = workStatus > TO_SIGN ? 2 : Math.floor(index / 13) % 3;
  const called = stage > 0;
  const booked = Math.ceil((moment(0.3) + halfHour) / halfHour) * halfHour;
  const claimed: Partial<Work> = {
    acceptTime: moment(0.1),
    acceptAddress: stationOf(work),
    phoneConfirmTime: called ? moment(0.15) : 0,
    bookTimeEnd: called ? booked : 0,
  };
  if (stage < 2 || serviceMode === 2) return claimed;

  const helper = assignEngineerList.find(({ userId }) => userId !== engineer)?.userId;
  const kilometers = 4.5 + (index % 15);
  const gone: Partial<Work> = {
    ...claimed,
    goTime: moment(0.2),
    goAddress: stationOf(work),
    goList: [{ goTime: moment(0.2), kilometers }],
    kilometers,
    totalKilometers: kilometers,
    traffic: index % 4 ? 9 : 6,
  };
  if (workStatus === TO_SIGN) return gone;

  const arrived = [engineer, ...(helper ? [helper] : [])];
  return {
    ...gone,
    startTime: moment(0.3),
    signAddress: work.address,
    workSignList: arrived.map((operator, place) => ({
      signId: Number(work.workId) * 10 + place,
      operator,
      signerName: userName(operator),
      signTime: moment(0.3 + place / 10),
      lon: `${120.2 + (index % 10) / 100}`,
      lat: `${30.25 + (index % 7) / 100}`,
    })),
    togetherEngineerList: arrived
      .slice(1)
      .map((engineerId) => ({ engineerId, engineerName: userName(engineerId) })),
  };
}

/** A third of the finished orders has something left to mend. */
export function finish(work: Work, index: number, moment: Moment): Partial<Work> {
  if (work.workStatus !== TO_EVALUATE && work.workStatus !== CLOSED) return {};
  const { part, finishDescription = '' } = subjectOf(work) ?? {};
  const left = Math.floor(index / 5) % 9;
  const reported: Partial<Work> = {
    endTime: moment(0.7),
    solved: 'Y',
    satisfaction: work.workStatus === CLOSED ? 5 - (index % 3) : undefined,
    finishCheckStatus: left === 0 ? 3 : left < 3 ? 1 : 2,
    workFeeStatus: left % 4 === 0 ? 1 : 2,
    feeCheckStatus: left === 5 ? 3 : left === 6 ? 1 : 2,
    customFieldDataList:
      part && work.serviceCorp === '3'
        ? [{ fieldId: '421', fieldName: '处理结果', fieldValue: '已修复' }]
        : undefined,
  };
  if (work.serviceMode === 2) {
    return { ...reported, finishDescription: '电话指导重启并测试，设备恢复正常' };
  }

  const signatureStatus = left === 2 ? AuditResult.SUPPLEMENT : AuditResult.PASS;
  return {
    ...reported,
    finishAddress: work.address,
    serviceItem: part && '701,702',
    serviceItemName: part && '清洁保养,更换备件',
    finishDescription,
    filesStatus: left === 1 ? 2 : 1,
    // The bank wants its pictures sorted.
    ...(work.demanderCorp === '1'
      ? {
          fileGroupList: [
            fileGroup('901', '设备正面照', pictures.machine),
            fileGroup('902', '服务报告单', pictures.report),
          ],
        }
      : { finishFileList: [pictures.report, pictures.part].map(photo) }),
    signatureStatus,
    signature: signatureStatus === AuditResult.PASS ? pictures.signature : '0',
    workFeeDto: { otherFee: 30, wareUseFee: part ? 260 : 0, otherFeeNote: '停车费' },
    workFeeDetailDtoList: [
      { feeType: 1, implementName: '差旅费', amount: 45, note: '' },
      { feeType: 2, implementName: '上门服务费', amount: 180, note: '工作时间内上门' },
    ],
  };
}

function fileGroup(configId: string, groupName: string, fileId: string): WorkFileGroup {
  const description = '照片须清晰完整';
  return { configId, groupName, minNum: 1, maxNum: 3, description, fileList: [fileId] };
}

/** Help that the engineer has asked for, and how the office keeps after the order. */
export function care(work: Work, index: number, moment: Moment): Partial<Work> {
  const { part } = subjectOf(work) ?? {};
  if (work.workStatus !== IN_SERVICE || !part || index % 2) return {};
  const [dispatcher, expert] = officeOf(work);
  return {
    workSupportList: [
      {
        operateTime: moment(0.5),
        supportType: 'Y',
        severityName: '紧急',
        handlerName: expert,
        description: `更换${part}后仍然报错，请协助判断主板`,
        recordList: [
          {
            operatorName: expert,
            trackRecord: '请先测量主板 <b>5V</b> 供电，<br>并拍照回传',
            operateTime: moment(0.6),
          },
        ],
      },
    ],
    workFollowList: [
      {
        operatorName: dispatcher,
        followRecord: '已电话告知客户处理进度',
        operateTime: moment(0.65),
      },
    ],
  };
}

/** The history that fits a seeded order's state, newest first. */
export function historyOf(work: Work, moment: Moment): WorkOperation[] {
  const { workStatus, source, acceptTime = 0, phoneConfirmTime = 0, endTime = 0 } = work;
  const { serviceBranchName = '', engineerNames = '', engineerName = '' } = namesOf(work);
  const customer = userName(work.creator);
  const [office] = officeOf(work);
  const isRemote = work.serviceMode === 2;
  const reached = (status: number) => workStatus >= status && workStatus <= CLOSED;
  const sent = (reached(TO_HANDLE) || workStatus === RETURNED) && source === 1;

  const rows: [key: OperationKey, happened: boolean, time: number, ...texts: string[]][] = [
    ['create', true, work.createTime, customer],
    ['recallRequest', workStatus === CANCELED, moment(0.05), customer, '原因：重复报修'],
    ['dispatch', sent, moment(0.02), customer],
    ['returnToDemander', workStatus === RETURNED, moment(0.05), office, '原因：超出服务区域'],
    ['handle', reached(TO_ASSIGN), moment(0.04), office, serviceBranchName],
    ['assign', reached(TO_CLAIM), moment(0.06), office, engineerNames],
    ['claim', acceptTime > 0, acceptTime, engineerName, work.acceptAddress ?? ''],
    [
      'phone',
      phoneConfirmTime > 0,
      phoneConfirmTime,
      engineerName,
      `与${work.contactName}确认，预约 ${timeOf(work.bookTimeEnd ?? 0)} 到场`,
    ],
    [
      isRemote ? 'remoteFinish' : 'finish',
      endTime > 0,
      endTime,
      engineerName,
      work.finishDescription ?? '',
    ],
    ['evaluate', workStatus === CLOSED, moment(0.9), customer],
  ];
  return [
    ...rows
      .filter(([, happened]) => happened)
      .map(([key, , time, name, ...details]) => operation(key, time, name, ...details)),
    ...(work.goList ?? []).map(({ goTime }) =>
      operation('setOut', goTime, engineerName, work.goAddress ?? ''),
    ),
    ...(work.workSignList ?? []).map(({ signId, signTime, signerName }) => ({
      ...operation('sign', signTime, signerName, work.address),
      referId: signId,
    })),
  ].sort((one, other) => other.operateTime - one.operateTime);
}
