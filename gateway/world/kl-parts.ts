import { records } from '../records.ts';

/** A spare part of the maker's machines. */
export interface Part {
  partCode: string;
  partName: string;
  /** "W": a waste part, "N": one without a number of its own; left out for the ordinary ones. */
  partType?: 'W' | 'N';
}

export const parts = records<Part>(() => [
  part('KP1001 读卡器模块'),
  part('KP1002 存款验钞模块'),
  part('KP1003 出钞模块'),
  part('KP1004 循环钞箱'),
  part('KP1005 工控主板'),
  part('KP1006 密码键盘'),
  part('KP1007 凭条打印机'),
  part('KP1008 19 英寸触摸屏'),
  part('KP1009 开关电源'),
  part('KP1010 冠字号识别模块'),
  part('KP2001 传送皮带', 'W'),
  part('KP2002 橡胶滚轮', 'W'),
  part('KP2003 打印头', 'W'),
  part('KP3001 数据线', 'N'),
  part('KP3002 照明灯管', 'N'),
]);

const cars: Record<string, string[] | undefined> = {
  33: ['浙A3K207', '浙A58Q16'],
  36: ['浙B7T350'],
};

/** In which a station's people take parts along. */
export function carsOf(serviceBranch: string): string[] {
  return cars[serviceBranch] ?? [];
}

function part(named: string, partType?: 'W' | 'N'): Part {
  const [partCode] = named.split(' ', 1);
  return { partCode, partName: named.slice(partCode.length + 1), partType };
}
