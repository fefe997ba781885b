import type { FailedSend } from '../../src/app/ops/repair-lists/failed-send.ts';
import { records } from '../records.ts';
import { createdAt, hour, momentOf, timeOf } from './days.ts';
import { siteAt } from './kl-cases.ts';
import { machinesAt, modelOf } from './kl-machines.ts';
import { makerCorp, stations } from './kl-staff.ts';
import { newStamp } from './kl-steps.ts';
import { userName } from './work-rows.ts';

export interface StoredSend extends FailedSend {
  corpId: string;
  tranID: string;
  modTime: string;
}

/** Kinds of devices, by the codes of the bank. */
export const smallClasses: Record<string, string> = {
  2: '自动取款机',
  9: '现金循环机',
  10: '智能柜员机',
};

/** How preventive maintenance was done. */
export const dealWays: Record<string, string> = { 1: '现场巡检', 2: '远程巡检', 3: '未巡检' };

const answers = [
  '终端号不存在',
  '工单结束时间早于受理时间',
  '设备小类不能为空',
  '系统繁忙，请稍后重试',
];

export const failedSends = records<StoredSend>(() =>
  Array.from({ length: 28 }, (_, index) => seed(index)),
);

function seed(index: number): StoredSend {
  const created = createdAt(index);
  const site = siteAt(stations[index % stations.length], index, true);
  const [machine] = machinesAt(site.branchId);
  const model = modelOf(machine.deviceModel);
  const isCheck = index % 4 === 1;
  const engineer = stations[index % stations.length].engineers[0];
  return {
    corpId: makerCorp,
    modTime: newStamp(),
    tranID: `${90000 + index}`,
    retryFlagName: index % 5 ? '否' : '是',
    addTime: created + hour / 2,
    facAppNo: `BX${momentOf(created).slice(0, 10).replaceAll('-', '')}${`${900 - index}`.padStart(4, '0')}`,
    brName: site.branchName,
    connector: site.contactName,
    connectorPhone: site.contactPhone,
    appTypeName: isCheck ? '设备巡检' : '故障维修',
    serTypeName: index % 3 ? '现场服务' : '',
    statusName: '已完成',
    createTimeFmt: momentOf(created),
    createUser: userName(engineer),
    nextUser: index % 2 ? userName(engineer) : '',
    nextUserPhone: '',
    appDesc: `${isCheck ? '各模块检查正常' : '更换皮带后测试正常'}<br>客户已签字`,
    devSN: machine.serial,
    brandClass: model?.brandName,
    modelClass: model?.modelName,
    location: '营业厅大堂左侧',
    devID: index % 4 ? machine.deviceCode : '',
    smallClass: index % 4 === 2 ? '' : '9',
    startWorkTimeFmt: timeOf(created - 2 * hour),
    endWorkTimeFmt: timeOf(created - hour),
    dealWay: isCheck ? '1' : '',
    escort: '',
    newDevid: '',
    return_msg: answers[index % answers.length],
    ret_appNo: index % 3 ? '' : `HC${70000 + index}`,
    ret_appStatus: index % 3 ? '' : '处理中',
    returnStatus: index % 3 ? '' : '处理中',
  };
}
