import { records } from '../records.ts';

export interface Specification {
  id: string;
  name: string;
  smallClassId: string;
}

const mountings = ['大堂式', '穿墙式', '壁挂式', '车载式'];
const cashBoxes = ['两钞箱', '三钞箱', '四钞箱', '五钞箱', '六钞箱', '八钞箱'];
const cashMachines = mountings.flatMap((one) => cashBoxes.map((boxes) => `${one} ${boxes}`));

/** By small class. */
const specificationNames = {
  511: cashMachines,
  512: cashMachines,
  513: ['落地式 19 英寸', '落地式 32 英寸', '台式 15 英寸'],
  521: ['一口半', '两口半', '四口半'],
  522: ['单显', '双显'],
  531: ['8 路', '16 路', '32 路'],
};

export const specifications = records<Specification>(() =>
  Object.entries(specificationNames).flatMap(([smallClassId, names]) =>
    names.map((name, index) => ({ id: `${smallClassId}${101 + index}`, name, smallClassId })),
  ),
);

export const brands = records<{ id: string; name: string }>(() => [
  { id: '61', name: '恒信' },
  { id: '62', name: 'Kelvo' },
  { id: '63', name: '华锐' },
]);

export interface Model {
  id: string;
  name: string;
  brandId: string;
  smallClassId: string;
}

export const models = records<Model>(() => [
  ...modelsOf('61', '511', 'HX-6820', 'HX-6850', 'HX-3100'),
  ...modelsOf('61', '512', 'HX-6820D', 'HX-3100D'),
  ...modelsOf('61', '513', 'HX-Q19', 'HX-Q32'),
  ...modelsOf('62', '511', 'Kelvo R20', 'Kelvo R30'),
  ...modelsOf('62', '512', 'Kelvo D20'),
  ...modelsOf('62', '521', 'Kelvo S4', 'Kelvo S8'),
  ...modelsOf('63', '521', 'HR-2400'),
  ...modelsOf('63', '522', 'HR-100', 'HR-120'),
  ...modelsOf('63', '531', 'HR-V16', 'HR-V32'),
]);

function modelsOf(brandId: string, smallClassId: string, ...names: string[]): Model[] {
  return names.map((name, index) => ({
    id: `${brandId}${smallClassId}${index + 1}`,
    name,
    brandId,
    smallClassId,
  }));
}

/** What can be wrong with the machines of a demander. */
export interface FaultType {
  id: string;
  name: string;
  demanderCorp: string;
}

export const faultTypes = records<FaultType>(() => [
  ...faultTypesOf(
    '1',
    '卡钞',
    '吞卡',
    '无法存款',
    '无法取款',
    '屏幕无显示',
    '凭条打印不清',
    '网络中断',
  ),
  ...faultTypesOf('2', '存款模块', '取款模块', '读卡器', '密码键盘'),
]);

function faultTypesOf(demanderCorp: string, ...names: string[]): FaultType[] {
  return names.map((name, index) => ({ id: `${demanderCorp}${301 + index}`, name, demanderCorp }));
}
