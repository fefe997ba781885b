import type { Work } from './works.ts';

/** What an order is about, and how it ends. */
interface Subject extends Pick<Work, 'workType' | 'faultType' | 'serviceRequest'> {
  finishDescription: string;
  /** What a repair takes. */
  part?: string;
}

const repairs = [
  repair('存款模块', '存款模块卡钞，清机后重启仍报错', '传送皮带'),
  repair('显示屏', '屏幕无显示，机器有异响', '显示屏'),
  repair('凭条打印机', '凭条打印不清楚，请带打印头', '凭条打印头'),
  repair('读卡器', '读卡器不吸卡，客户较多，请尽快处理', '读卡模块'),
];

function repair(faultType: string, serviceRequest: string, part: string): Subject {
  const finishDescription = `更换${part}并测试，设备恢复正常`;
  return { workType: '101', faultType, serviceRequest, finishDescription, part };
}

const others: readonly Subject[] = [
  other('102', '请做季度巡检', '各模块检查正常'),
  other('103', '新设备已到网点，请安排安装', '设备安装调试完成'),
  other('104', '想了解夜间自动关机的设置方法', '已说明设置方法'),
  other('105', '设备反复故障，希望彻底解决', '已向客户说明原因，后续定期回访'),
  other('107', '新员工需要操作培训', '已完成设备操作培训'),
  other('108', '凭条纸快用完了，请送两箱', '凭条纸已送到'),
];

function other(workType: string, serviceRequest: string, finishDescription: string): Subject {
  return { workType, serviceRequest, finishDescription };
}

/** Two of three seeded orders are repairs, the others of each type by turns; from afar machines are mended alone. */
export function pickSubject(index: number, isRemote: boolean): Subject {
  const turns = [repairs[index % repairs.length], ...others];
  return turns[index % 3 || isRemote ? 0 : (index / 3) % turns.length];
}

export function subjectOf({ serviceRequest }: Work): Subject | undefined {
  return [...repairs, ...others].find((one) => one.serviceRequest === serviceRequest);
}
