import { closeAsks } from './close-asks';
import type { CaseFinishData, CaseFinishDto } from './close-data';
import { failuresOf } from './close-failures';
import { closeFields, initForm, type CloseEntries } from './close-fields';
import { initMachineList } from './machine-property';

const times = {
  goTime: '2027-01-02 09:00',
  signTime: '2027-01-02 09:30',
  endTime: '2027-01-02 11:00',
};
const known: CaseFinishDto = {
  ...times,
  workTypeName: '巡检',
  modelId: '6101',
  serial: 'A1',
  serviceRequest: '巡检',
  escortName: '沈国良',
  escortPhone: '13800003306',
  finishNote: '正常',
  isPartReplace: 'N',
};

function open(work: CaseFinishDto = {}, data: CaseFinishData = {}) {
  const loaded = { ...data, caseFinishDto: { ...known, ...work } };
  const asks = closeAsks(loaded);
  const form = closeFields(() => asks);
  form.reset(initForm(loaded, asks));
  return { work: loaded.caseFinishDto, asks, form, machines: initMachineList(loaded) };
}

it.each<[string, Partial<CloseEntries>, CaseFinishDto, string[]]>([
  ['nothing is wrong', {}, {}, []],
  ['all at the same minute', { startTime: times.endTime }, {}, []],
  ['work before the arrival', { startTime: '2027-01-02 09:10' }, {}, []],
  [
    'the way there comes first',
    { goTime: '2027-01-02 09:40', startTime: '2027-01-02 12:00' },
    {},
    ['【实际出发时间】不能大于【实际到达时间】!'],
  ],
  [
    'then the work',
    { startTime: '2027-01-02 12:00', signTime: '2027-01-02 11:30' },
    {},
    ['【开始维护时间】不能大于【实际完成时间】!'],
  ],
  [
    'then the stay',
    { signTime: '2027-01-02 11:30' },
    {},
    ['【实际到达时间】不能大于【实际完成时间】!'],
  ],
  ['another rule needs its text', { traceRule: 'other' }, {}, ['【其他分类】：为必填项']],
  ['no rule', { traceRule: '' }, {}, ['请选择跟单或不跟单的分类']],
  ['no word about parts', { isPartReplace: null }, {}, ['请选择【是否存在备件更换情况】']],
  ['other types need none', { isPartReplace: null }, { workTypeName: '查账' }, []],
  [
    'what was changed is named',
    { goTime: '2027-01-02 08:00', serviceRequest: '卡钞' },
    {},
    ['【实际出发时间】【报修内容】已修改，请填写【修改原因】'],
  ],
  ['a changed time with its reason', { goTime: '2027-01-02 08:00', modNote: '堵车' }, {}, []],
])('before a close: %s', (_, entered, changes, told) => {
  const { form, ...context } = open(changes);
  form.patchValue({ traceRule: '11', ...entered });
  const traceRules = [{ ruleId: '11', ruleContent: '一次修复' }];
  const [failures = []] = failuresOf(form.getRawValue(), { ...context, traceRules });
  expect(failures.map(({ text }) => text)).toEqual(told);
});

it('a time that came with seconds counts as changed, one that is missing as now', () => {
  const { form, ...context } = open({ goTime: '2027-01-02 09:00:30', endTime: '0000-00-00' });
  expect(form.value.endTime).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d$/);
  form.controls.endTime.setValue('2027-01-02 11:00');
  const [[failure]] = failuresOf(form.getRawValue(), { ...context, traceRules: [] });
  expect(failure.text).toContain('【实际出发时间】已修改');
});

it.each<[string, CaseFinishDto, CaseFinishData, object]>([
  ['a fault', { workTypeName: '维护', workSubType: 1 }, {}, { fault: true, partReplace: true }],
  ['other maintenance', { workTypeName: '维护', workSubType: 2 }, {}, { fault: false }],
  ['on the spot', { workTypeName: '物理到位' }, {}, { traceRequired: '否', traceRules: '否' }],
  [
    'a patrol without a follow-up',
    { traceRequired: '否' },
    {},
    { traceRequired: '是', traceRules: '否' },
  ],
  [
    'the bank with wishes of its own',
    { workTypeName: '安装', customId: 'AAA330100' },
    { orvbTopBankCode: 'AAA' },
    { isOrvbCase: true, ifShowNewDeviceCode: true, reader: true },
  ],
  [
    'nobody in particular',
    { workTypeName: '安装' },
    {},
    { isOrvbCase: false, ifShowNewDeviceCode: false },
  ],
  ['no machine', { workTypeName: '安装', serial: '' }, {}, { reader: false, videoMonitor: false }],
])('what the form asks for: %s', (_, work, data, asks) => {
  expect(open(work, data).asks).toMatchObject(asks);
});

it("a long fault code is refused only where it needn't be there", () => {
  const faultCode = '3'.repeat(51);
  const flaws = [1, 2].map((workSubType) => {
    return open({ workTypeName: '维护', workSubType, faultCode }).form.controls.faultCode.errors;
  });
  expect(flaws).toEqual([null, expect.objectContaining({ maxLength: true })]);
});
