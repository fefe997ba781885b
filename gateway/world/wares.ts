import { records } from '../records.ts';
import { brands } from './catalogue.ts';

/** A kind of spare part that the warehouse keeps. */
export interface Ware {
  wareId: string;
  /** The ware's number in the warehouse's catalogue. */
  code: string;
  wareName: string;
  brandId: string;
  brandName: string;
  modelId: string;
  modelName: string;
  specName: string;
  /** Whether each piece has a serial number of its own. */
  serial: boolean;
}

/** Name, brand, model and specification; "#" marks what is counted piece by piece. */
const seeds = `
  读卡器 | 恒信 | CR-31 | | #
  读卡模块 | 恒信 | CR-220 | 三合一 | #
  存款模块传送皮带 | 恒信 | CM-200 | 宽 12 mm，长 480 mm
  取款模块传送皮带 | 恒信 | CM-210 | 宽 10 mm，长 360 mm
  出钞模块主控板 | 恒信 | HX-6820-MB2 | 带散热片 | #
  点钞模块传感器 | 恒信 | SN-08 | | #
  凭条打印头 | 恒信 | PT-80 | 80 mm
  凭条打印机 | 恒信 | PT-80A | | #
  密码键盘 | 恒信 | EPP-16 | 国密 | #
  工控机电源 | 恒信 | PS-350 | 350 W | #
  工控机主板 | 恒信 | IPC-H61 | | #
  触摸屏 | 恒信 | TS-19 | 19 英寸 | #
  显示屏 | 恒信 | LCD-19 | 19 英寸 | #
  钞箱 | 恒信 | CB-3000 | 3000 张 | #
  废钞箱 | 恒信 | CB-300 | 300 张 | #
  清洁片 | | |
  清洁棉签 | | | 100 支/包
  吸钞胶轮 | Kelvo | R20-RL | 4 只/套
  吸钞电磁铁 | Kelvo | R20-EM | 24 V
  循环鼓模块 | Kelvo | R30-DR | | #
  验钞模块 | Kelvo | R30-BV | 2024 版 | #
  暂存模块 | Kelvo | R30-ES | | #
  散热风扇 | Kelvo | FN-12 | 12 cm
  门锁 | Kelvo | LK-02 | 电子锁 | #
  硬盘录像机硬盘 | 华锐 | HD-4T | 4 TB | #
  监控摄像头 | 华锐 | CA-20 | 200 万像素 | #
  清分机捆钞带 | 华锐 | BD-40 | 宽 40 mm
  电源适配器 | 华锐 | AD-12 | 12 V 5 A
  网线 | | | 超五类，3 m
`;

export const wares = records<Ware>(() =>
  seeds
    .trim()
    .split('\n')
    .map((line, index) => {
      const [wareName, brandName, modelName, specName, mark] = line.split('|').map(trimmed);
      return {
        wareId: `${7001 + index}`,
        code: `WL-${20417 + index * 13}`,
        wareName,
        brandId: brands.find(({ name }) => name === brandName)?.id ?? '',
        brandName,
        modelId: modelName && `${7101 + index}`,
        modelName,
        specName,
        serial: mark === '#',
      };
    }),
);

function trimmed(text: string): string {
  return text.trim();
}

/** The demanders whose machines are mended from the warehouse. */
export const wareDemanders = records(() => [{ demanderCorp: '1' }]);
