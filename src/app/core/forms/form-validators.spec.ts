import { FormArray, FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { FormValidators } from './form-validators';

const explain = (rule: ValidatorFn, value: unknown) => rule(new FormControl(value))?.['explain'];

describe('FormValidators', () => {
  const { isEmail, isIdCard, isInt, intOrZero, oneDecimal, isAge, isPhone } = FormValidators;

  it.each<[string, ValidatorFn, passing: unknown[], failing: unknown[]]>([
    ['isEmail', isEmail(), ['写给 li@bank.cn 吧'], ['li@BANK.CN', 'li@bank']],
    ['isIdCard', isIdCard(), ['12345678901234567*'], ['1234567890123456']],
    ['isPhone', isPhone(), ['0571-86001031-12', '(86)86001031'], ['0571-06001031', '123']],
    ['isInt', isInt(), ['007', 5], ['0', '1.0', -1]],
    ['intOrZero', intOrZero(), [0], ['01']],
    ['oneDecimal', oneDecimal(), ['0.5', 12.3, '7'], ['0', '05', '1.25', '0.']],
    ['isAge', isAge(), [1, 120], [0, '01', 121]],
    ['max', FormValidators.max(99), ['99', ' 5 ', -1], ['abc', '  ', 100]],
    ['greatThen', FormValidators.greatThen(0), ['0.1'], [0, '1,5']],
    ['rangeInt', FormValidators.rangeInt([1, 9]), ['09'], ['1.5', 10]],
    ['minDate', FormValidators.minDate('2024-03-05'), ['2024-03-05 00:00'], ['2024-03-04', '?']],
  ])('%s', (_, rule, passing, failing) => {
    const passes = (value: unknown) => explain(rule, value) === undefined;
    expect(['', null, ...passing].filter((value) => !passes(value))).toEqual([]);
    expect(failing.filter(passes)).toEqual([]);
  });

  it.each([
    [FormValidators.required(), '', '请输入'],
    [FormValidators.required('联系电话'), null, '联系电话:为必填项'],
    [FormValidators.required(), [], '请输入'],
    [FormValidators.required(), '  ', undefined],
    [FormValidators.required(), { areaCode: '', locate: '' }, '请输入'],
    [FormValidators.required(), { areaCode: '33', locate: '' }, undefined],
    [FormValidators.required(), new Date(), undefined],
    [FormValidators.rule('请选择时间！'), '', '请选择时间！'],
    [FormValidators.rule('请选择时间！'), '09:00', undefined],
    [FormValidators.rule('太早', (time: string) => time < '10:00'), '09:00', '太早'],
    [FormValidators.maxLength(20), 'a'.repeat(25), '长度(当前25)需小于等于20'],
    [
      FormValidators.maxLengthByByte(10, '备注'),
      '自动取款机坏',
      '备注:长度需小于等于10(汉字长度为2,英文字母长度为1)',
    ],
    [FormValidators.isDate('日期'), 'abc', '日期日期格式不正确'],
    [FormValidators.maxDate(() => '2024-03-05'), '2024-03-06', '日期需小于等于2024-03-05'],
  ])('explains what is wrong (%#)', (rule, value, message) => {
    expect(explain(rule, value)).toBe(message);
  });

  it('counts bytes', () => {
    const texts = ['', '工单ab', '😀', '\u0fff', '\u1000'];
    expect(texts.map(FormValidators.getLengthByte)).toEqual([0, 6, 4, 1, 2]);
  });

  it('getErrorExplain gives the first message, nested forms included', () => {
    const form = new FormGroup({
      silent: new FormControl('', Validators.required),
      inner: new FormArray([new FormControl('', FormValidators.required('数量'))]),
      later: new FormControl('', FormValidators.required('备注')),
    });
    expect(FormValidators.getErrorExplain(form)).toBe('数量:为必填项');
  });
});
