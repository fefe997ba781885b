import type { CaseFinishData } from './close-data';
import { assembleDataFromMachineList, initMachineList, readerErrors } from './machine-property';

const work = { modelName: 'R20', softVersion: '', spSoftVersion: 'SP9' };

function machines(data: Partial<CaseFinishData>) {
  const deviceInfoMap = { m_A1: { softversioncode: 'V1', spversioncode: 'SP1' }, plain: {} };
  return initMachineList({ caseFinishDto: work, deviceInfoMap, ...data });
}

it('a machine takes its own version over only where the CASE leaves it open', () => {
  const [first, second] = machines({});
  expect(first.answers.value).toMatchObject({
    softVersion: 'V1',
    spSoftVersion: 'SP9',
    bvSoftVersion: null,
    hasUpdate: '1',
  });
  expect([first.machine, second.machine]).toEqual(['R20(A1)', 'R20()']);
  expect(initMachineList({})).toEqual([]);
});

it('what has no value is not sent, the empty text is', () => {
  const [first] = machines({
    curDeviceMap: { m_A1: { hasExist: 2, regist: '2' } },
    pasteBarcodeMap: {},
    machineMap: { m_A1_partId: 'P1' },
  });
  first.answers.controls.dealWay.setValue('3');
  expect(assembleDataFromMachineList([first])).toEqual({
    m_A1_dealway: '3',
    m_A1_monitor: '',
    m_A1hasExist: 2,
    m_A1regist: '2',
    m_A1softCurCode: 'V1',
    m_A1softCode: 'V1',
    m_A1spCurCode: 'SP9',
    m_A1spCode: 'SP9',
    m_A1_partId: 'P1',
  });
  expect(assembleDataFromMachineList(machines({}))).toMatchObject({ m_A1: '', plain: '' });
});

it.each([
  [{}, ['的【是否安装非接触式读卡器】不能为空']],
  [{ hasContactlessICReform: 'N' }, []],
  [
    { hasContactlessICReform: 'Y' },
    [
      '已选择安装非接触式读卡器，则【非接触式IC卡读卡器模块】不能为空',
      '已选择安装非接触式读卡器，则【非接触式读卡器备件编号】不能为空',
    ],
  ],
  [{ hasContactlessICReform: 'Y', partModuleId: '1', partId: '备'.repeat(25) }, []],
  [
    { hasContactlessICReform: 'Y', partModuleId: '1', partId: '备'.repeat(26) },
    [
      '的【非接触式读卡器备件编号】过长，请不要超过25个汉字或50个字母/数字，当前长度为52个字母/数字。',
    ],
  ],
])('the reader of a machine: %j', (answers, told) => {
  const [first] = machines({});
  first.answers.patchValue(answers);
  expect(readerErrors([first])).toEqual(told.map((text) => `机器制造号为【A1】${text}`));
});
