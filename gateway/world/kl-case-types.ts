/** The types of a CASE with their sub-types, of which some must be chosen. */
export const caseTypes: readonly { name: string; subTypes?: readonly string[] }[] = [
  { name: '维护', subTypes: ['故障维护', '例行维护'] },
  { name: 'PM' },
  { name: '安装', subTypes: ['新机安装', '移机安装'] },
  { name: '软件升级' },
  { name: '硬件改造', subTypes: ['冠字号改造', '动态密码锁改造'] },
  { name: '巡检' },
  { name: '检修检查' },
  { name: '设备交接' },
  { name: '监控维护' },
  { name: '查账' },
  { name: '维修钞箱' },
  { name: '物理到位' },
  { name: '其他' },
];

/** The number of a sub-type is its place, from 1. */
export function subTypesOf(type?: string): Record<string, string> {
  const names = caseTypes.find(({ name }) => name === type)?.subTypes ?? [];
  return Object.fromEntries(names.map((name, index) => [`${index + 1}`, name]));
}

/** "B" needs a note; with "H" the engineer is already there. */
export const traffics: Readonly<Record<string, string | undefined>> = {
  A: '自行前往',
  B: '其他方式',
  C: '银行车辆',
  H: '已在现场',
};

export const warranties = ['保内', '委保'] as const;

/** What can be installed on a machine. */
export const softVersions = {
  softVersion: ['V3.0.2', 'V3.1.2', 'V3.2.2', 'V3.3.2'],
  spSoftVersion: ['SP2.0', 'SP2.1', 'SP2.2'],
  bvSoftVersion: ['BV1.0', 'BV1.1', 'BV1.2', 'BV1.3', 'BV1.4'],
  otherSoftVersion: [],
} as const;
