import { FormValidators } from '../../../core/forms/form-validators';
import { newPartForm } from './part-form';
import { RETROFIT } from './part-replace';
import type { PartValues } from './part-values';

const now = '2027-01-01 08:20:00';

const complete: Partial<PartValues> = {
  workCode: 'YC1',
  workTypeAllName: '维护',
  serviceBranch: '33',
  deviceModel: 'M1',
  serial: 'S1',
  replaceType: 0,
  aloneUpConfirmResult: 'N',
  isLeftBank: 2,
  partCode: 'ordinary',
  partName: '读卡器',
  replaceTime: '2027-01-01 08:20',
  replaceSource: 1,
  isVendorPart: 'N',
  isNeedReturn: '',
  status: '1',
  upDepot: 'D1',
  downDepot: 'D1',
  quantity: 1,
};

/** What a submit tells first, when some values are others. */
function failure(values: Partial<PartValues>): string | undefined {
  const partType = ({ partCode }: Partial<PartValues>) => (partCode === 'waste' ? 'W' : undefined);
  const form = newPartForm(partType, () => now);
  form.patchValue({ ...complete, ...values });
  for (const control of Object.values(form.controls)) control.updateValueAndValidity();
  return FormValidators.getErrorExplain(form);
}

const withStock = { enablePriStockQuery: 'Y', engineerId: 'E1', storeStatus: 10 };
const retrofit = { workTypeAllName: RETROFIT, bar1codeReform: 'PLWZ1', replaceSource: 2 };
const fittedAlone = { replaceType: 2, downDepot: null };
const removedAlone = { replaceType: 1, replaceSource: null, status: null, upDepot: null };
const letters = 'A'.repeat(51);
const noteTooLong = '备注:长度需小于等于200(汉字长度为2,英文字母长度为1)';

const cases: [Partial<PartValues>, string | undefined][] = [
  [{}, undefined],
  [{ serial: '', replaceType: null }, '机器制造号:为必填项'],
  [{ replaceType: null }, '备件更换类型:为必填项'],
  [{ partCode: '' }, '备件名称:为必填项'],
  [{ replaceTime: '2027-01-01 08:21' }, `备件更换时间:不能超过当前时间[${now}]`],
  [{ replaceTime: '', replaceDesc: '注'.repeat(101) }, '更换时间:为必填项'],
  [{ replaceTime: '2027-01-01 08:21', replaceDesc: '注'.repeat(101) }, noteTooLong],

  [{ downDepot: '', replaceSource: null }, '换下备件带回库房:为必填项'],
  [{ oldPartId: '件'.repeat(25) }, undefined],
  [{ oldPartId: '件'.repeat(26) }, '换下备件编号:长度(当前52)需小于等于50'],
  [{ oldBarCode: '条码1' }, '换下备件条形码:只能由字母/数字组成，不能有汉字'],
  [{ oldBarCode: 'é-1' }, undefined],
  [{ newBarCode: letters }, '换上备件条形码:长度(当前51)需小于等于50'],

  [fittedAlone, undefined],
  [{ ...fittedAlone, oldBarCode: letters }, undefined],
  [{ ...fittedAlone, isVendorPart: 'Y' }, '硬件升级换上:请选择一个换下备件'],
  [{ ...fittedAlone, isVendorPart: 'Y', aloneUpConfirmResult: 'Y' }, undefined],
  [removedAlone, undefined],
  [{ ...removedAlone, newBarCode: letters, isVendorPart: 'Y', partCode: 'waste' }, undefined],

  [{ upDepot: '' }, '换上备件来源库房:为必填项'],
  [{ upDepot: '', replaceSource: 2 }, undefined],
  // Other sources have no depot that could be chosen.
  [{ upDepot: '', replaceSource: 3 }, undefined],
  [{ status: '' }, '换上备件状态:为必填项'],

  [{ ...withStock, engineerId: null }, '工程师:为必填项'],
  [{ ...withStock, storeStatus: null }, '换上备件存放状态:为必填项'],
  [{ ...withStock, storeStatus: 20 }, '车牌号:为必填项'],
  [{ ...withStock, storeStatus: 20, replaceSource: 2 }, undefined],

  [{ ...retrofit, upDepot: '' }, undefined],
  [{ ...retrofit, bar1codeReform: '' }, '专用一维码:为必填项'],
  [{ ...retrofit, bar1codeReform: '码' }, '专用一维码:只能由字母/数字组成，不能有汉字'],

  [{ quantity: '' }, '备件更换数量:为必填项'],
  [{ quantity: 0 }, '备件更换数量:必须为大于0的数字'],
  [{ quantity: '两个' }, '备件更换数量:必须为大于0的数字'],
  [{ replaceDesc: '注'.repeat(100) }, undefined],
  [{ replaceDesc: '注'.repeat(101) }, noteTooLong],

  [{ partCode: 'waste', isVendorPart: '' }, '是否厂商备件:为必填项'],
  [{ partCode: 'waste', isVendorPart: 'Y' }, '使用后是否需要厂商返还:为必填项'],
  [{ isVendorPart: 'Y' }, undefined],
];

it.each(cases)('%j: %s', (values, told) => expect(failure(values)).toBe(told));
