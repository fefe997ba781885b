import { FormArray, FormGroup, type AbstractControl, type ValidatorFn } from '@angular/forms';
import { localDate, Utils, type DateLike } from '../texts/utils';

const byBytes = '(汉字长度为2,英文字母长度为1)';
const positiveInt = /^[0-9]*[1-9][0-9]*$/;

type Range = readonly [from: number, to: number];
type DateBound = string | Date;

/**
 * The checks of all forms. A failure carries its message in `explain`; when several checks of a
 * control fail, the last one's message stands. All but `required` let an empty value pass.
 */
export class FormValidators {
  static required(label?: string): ValidatorFn {
    return ({ value }) =>
      isEmpty(value) ? failure('required', label ? `${label}:为必填项` : '请输入') : null;
  }

  /**
   * A rule of the screen's own with its whole text. Without `fails`, the field may not be empty.
   * `form` is what the fields beside it hold.
   */
  static rule<Value, Form extends object = object>(
    explain: string | ((value: Value) => string),
    fails: (value: Value, form: Partial<Form>) => boolean = isEmpty,
  ): ValidatorFn {
    return ({ value, parent }) =>
      fails(value, parent?.value ?? {})
        ? failure(
            isEmpty(value) ? 'required' : 'rule',
            typeof explain === 'string' ? explain : explain(value),
          )
        : null;
  }

  // Like `rule`, these two have the screen's own text.

  static matches(form: RegExp, explain: string): ValidatorFn {
    return check('matches', (text) => form.test(text), undefined, explain);
  }

  static atMost(max: number, explain: string): ValidatorFn {
    return check('atMost', (text) => text.length <= max, undefined, explain);
  }

  static readonly isEmail = pattern(
    'isEmail',
    /[a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?/,
    '邮箱格式不正确',
    '无效邮箱',
  );
  static readonly isZip = pattern('isZip', /^\d{6}$/, '邮编格式不正确', '无效邮编');
  static readonly isMobile = pattern('isMobile', /^1\d{10}$/, '手机格式不正确', '无效手机');
  static readonly isIdCard = pattern(
    'isIdCard',
    /(^\d{15}$)|(^\d{18}$)|(^\d{17}(\d|X|x|\*)$)/,
    '身份证输入不合法',
  );
  static readonly isPhone = pattern(
    'isPhone',
    /^((\(\d{2,3}\))|(\d{3}-))?(\(0\d{2,3}\)|0\d{2,3}-)?[1-9]\d{6,7}(-\d{1,4})?$/,
    '电话格式不正确',
    '无效电话',
  );
  static readonly phoneOrMobile = pattern(
    'phoneOrMobile',
    /^((0\d{2,3}-\d{7,8})|(1\d{10}))$/,
    '无效固话或手机',
  );
  static readonly isEnglish = pattern('isEnglish', /^[A-Za-z]+$/, '非英文字母', '无效英文');
  static readonly isChinese = pattern('isChinese', /^[\u0391-\uFFE5]+$/, '非中文', '无效中文');
  static readonly isAge = pattern('isAge', /^(?:[1-9][0-9]?|1[01][0-9]|120)$/, '无效年龄');
  static readonly isInt = pattern('isInt', positiveInt, '请输入正整数');
  static readonly oneDecimal = pattern(
    'oneDecimal',
    /^([1-9][0-9]*|(0|[1-9][0-9]*)\.\d)$/,
    '请输入正整数或小数（保留一位小数）',
  );
  static readonly intOrFloat = pattern('intOrFloat', /^\d+(\.\d+)?$/, '请输入正整数或正小数');
  static readonly intOrZero = pattern('intOrZero', /^(0|[1-9]\d*)$/, '请输入非负整数');

  static len(length: number, label?: string): ValidatorFn {
    return check('len', (text) => text.length === length, label, `长度需为${length}`);
  }

  static minLength(min: number, label?: string): ValidatorFn {
    return check('minLength', (text) => text.length >= min, label, `长度需大于等于${min}`);
  }

  static maxLength(max: number, label?: string): ValidatorFn {
    return check(
      'maxLength',
      (text) => text.length <= max,
      label,
      `长度需小于等于${max}`,
      (text) => `长度(当前${text.length})需小于等于${max}`,
    );
  }

  static rangeLength(range: Range, label?: string): ValidatorFn {
    return check('rangeLength', (text) => within(text.length, range), label, lengthBetween(range));
  }

  static lenByByte(length: number, label?: string): ValidatorFn {
    return check('len', (text) => bytes(text) === length, label, `长度需为${length}${byBytes}`);
  }

  static minLengthByByte(min: number, label?: string): ValidatorFn {
    const rule = `长度需大于等于${min}${byBytes}`;
    return check('minLength', (text) => bytes(text) >= min, label, rule);
  }

  static maxLengthByByte(max: number, label?: string): ValidatorFn {
    return check(
      'maxLength',
      (text) => bytes(text) <= max,
      label,
      `长度需小于等于${max}${byBytes}`,
      (text) => `长度(当前${bytes(text)})需小于等于${max}${byBytes}`,
    );
  }

  static rangeLengthByByte(range: Range, label?: string): ValidatorFn {
    const rule = lengthBetween(range) + byBytes;
    return check('rangeLength', (text) => within(bytes(text), range), label, rule);
  }

  static min(min: number, label?: string): ValidatorFn {
    return check('min', (text) => decimal(text) >= min, label, `值需大于等于${min}`);
  }

  static lessThen(limit: number, label?: string): ValidatorFn {
    return check('lessThen', (text) => decimal(text) < limit, label, `值需小于${limit}`);
  }

  static max(max: number, label?: string): ValidatorFn {
    return check('max', (text) => decimal(text) <= max, label, `值需小于等于${max}`);
  }

  static greatThen(limit: number, label?: string): ValidatorFn {
    return check('greatThen', (text) => decimal(text) > limit, label, `值需大于${limit}`);
  }

  static range(range: Range, label?: string): ValidatorFn {
    return check('range', (text) => within(decimal(text), range), label, valueBetween(range));
  }

  static rangeInt(range: Range, label?: string): ValidatorFn {
    const passes = (text: string) => positiveInt.test(text) && within(decimal(text), range);
    return check('rangeInt', passes, label, `${valueBetween(range)}的整数`);
  }

  static isDate(label = ''): ValidatorFn {
    return ({ value }) =>
      isEmpty(value) || FormValidators.isValidDate(value)
        ? null
        : failure('isDate', label ? `${label}日期格式不正确` : '无效日期');
  }

  /** A function as the bound is asked once, at the first check. */
  static minDate(bound: DateBound | (() => DateBound), label?: string): ValidatorFn {
    return dateCheck('minDate', bound, (date, limit) => date >= limit, label, '日期需大于等于');
  }

  static maxDate(bound: DateBound | (() => DateBound), label?: string): ValidatorFn {
    return dateCheck('maxDate', bound, (date, limit) => date <= limit, label, '日期需小于等于');
  }

  static isPresent(value: unknown): boolean {
    return value != null;
  }

  static isValidDate(value: unknown): boolean {
    return value != null && !isNaN(localDate(value as DateLike).getTime());
  }

  /** A Chinese character counts two, a Latin letter one. */
  static getLengByte(text: string | null | undefined): number {
    return bytes(text ?? '');
  }

  static readonly getLengthByte = FormValidators.getLengByte;

  /** The message of the first failing control. */
  static getErrorExplain(form: FormGroup | FormArray): string | undefined {
    return FormValidators.firstFailing(form)?.errors?.['explain'];
  }

  /** In the order in which the controls were added. */
  static firstFailing(form: FormGroup | FormArray): AbstractControl | undefined {
    for (const control of Object.values<AbstractControl>(form.controls)) {
      const inside = control instanceof FormGroup || control instanceof FormArray;
      const failing = inside ? FormValidators.firstFailing(control) : control;
      if (failing?.errors?.['explain']) return failing;
    }
    return undefined;
  }
}

/** The message is the label and `rule`; without a label it is `alone`. */
function check(
  key: string,
  passes: (text: string) => boolean,
  label: string | undefined,
  rule: string,
  alone: (text: string) => string = () => rule,
): ValidatorFn {
  return ({ value }) =>
    isEmpty(value) || passes(`${value}`)
      ? null
      : failure(key, label ? `${label}:${rule}` : alone(`${value}`));
}

function pattern(key: string, form: RegExp, rule: string, alone = rule) {
  return (label?: string): ValidatorFn =>
    check(
      key,
      (text) => form.test(text),
      label,
      rule,
      () => alone,
    );
}

function dateCheck(
  key: string,
  bound: DateBound | (() => DateBound),
  passes: (date: Date, limit: Date) => boolean,
  label: string | undefined,
  rule: string,
): ValidatorFn {
  if (typeof bound !== 'function' && !FormValidators.isValidDate(bound)) {
    throw new Error(`_${key} value must be or return a formatted date`);
  }
  const before = label ? `${label}:` : '';
  return ({ value }) => {
    if (isEmpty(value)) return null;
    if (!FormValidators.isValidDate(value)) {
      return failure(key, label ? `${before}日期格式不正确` : '无效日期');
    }
    if (typeof bound === 'function') bound = bound();
    if (passes(localDate(value), localDate(bound))) return null;
    return failure(key, before + rule + (bound instanceof Date ? Utils.fmtYMD(bound) : bound));
  };
}

function failure(key: string, explain: string) {
  return { [key]: true, error: true, explain };
}

/** A record of nothing but empty texts is empty too, such as an area that the user has taken back. */
function isEmpty(value: unknown): boolean {
  if (value == null) return true;
  if (typeof value === 'string' || Array.isArray(value)) return !value.length;
  const held = Object.values(value);
  return !!held.length && held.every((one) => one === '');
}

function bytes(text: string): number {
  return text.length + (text.match(/[\u1000-\uffff]/g)?.length ?? 0);
}

/** NaN for a text that is no number: it fails every comparison. */
function decimal(text: string): number {
  return /^\s*[-+]?(\d+\.?\d*|\.\d+)\s*$/.test(text) ? Number(text) : NaN;
}

function within(number: number, [from, to]: Range): boolean {
  return from <= number && number <= to;
}

function lengthBetween([from, to]: Range): string {
  return `长度需介于${from}和${to}之间`;
}

function valueBetween([from, to]: Range): string {
  return `值需介于${from}和${to}之间`;
}
