import type { CloseAsks } from './close-asks';
import type { CaseFinishDto, TraceRule } from './close-data';
import type { CloseEntries } from './close-fields';
import { readerErrors, type MachineProperty } from './machine-property';

/** What the checks look at besides the form. */
export interface CloseContext {
  work: CaseFinishDto;
  asks: CloseAsks;
  traceRules: readonly TraceRule[];
  machines: readonly MachineProperty[];
}

export interface Failure {
  text: string;
  /** Where it can be mended. */
  field?: keyof CloseEntries;
}

const times = [
  ['goTime', 'signTime', '【实际出发时间】不能大于【实际到达时间】!'],
  ['startTime', 'endTime', '【开始维护时间】不能大于【实际完成时间】!'],
  ['signTime', 'endTime', '【实际到达时间】不能大于【实际完成时间】!'],
] as const;

/** What depends on several fields, matter by matter; only the first is told. */
export function failuresOf(entered: CloseEntries, context: CloseContext): Failure[][] {
  const { work, asks, traceRules, machines } = context;
  const { traceRule, otherTraceRule, isPartReplace, modNote } = entered;
  const changes = changesOf(entered, work).join('');
  return [
    ...times.map(([first, second, text]) =>
      failureIf((entered[first] ?? '') > (entered[second] ?? ''), text, second),
    ),
    failureIf(!!traceRules.length && !traceRule, '请选择跟单或不跟单的分类', 'traceRule'),
    failureIf(
      !!traceRules.length && traceRule === 'other' && !otherTraceRule,
      '【其他分类】：为必填项',
      'otherTraceRule',
    ),
    work.workTypeName === '安装' ? readerErrors(machines).map((text) => ({ text })) : [],
    failureIf(
      asks.partReplace && !isPartReplace,
      '请选择【是否存在备件更换情况】',
      'isPartReplace',
    ),
    failureIf(!!changes && !modNote, `${changes}已修改，请填写【修改原因】`, 'modNote'),
  ].filter((failures) => failures.length);
}

function failureIf(fails: boolean, text: string, field: keyof CloseEntries): Failure[] {
  return fails ? [{ text, field }] : [];
}

/** The names of the fields in which the engineer has changed what was known: he has to say why. */
export function changesOf(entered: CloseEntries, work: CaseFinishDto): string[] {
  const known = [
    ['goTime', '【实际出发时间】'],
    ['signTime', '【实际到达时间】'],
    ['serviceRequest', '【报修内容】'],
  ] as const;
  return known
    .filter(([name]) => (entered[name] ?? '') !== (work[name] ?? ''))
    .map(([, text]) => text);
}
