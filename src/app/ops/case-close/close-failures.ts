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

/** What is wrong with a form whose single fields are in order; only the first matter is told. */
export function failuresOf(entered: CloseEntries, context: CloseContext): Failure[] {
  const { work, asks, traceRules, machines } = context;
  const checks: (() => Failure[])[] = [
    ...times.map(([first, second, text]) => () => {
      return (entered[first] ?? '') > (entered[second] ?? '') ? [{ text, field: second }] : [];
    }),
    () => {
      if (!traceRules.length) return [];
      if (!entered.traceRule) return [{ text: '请选择跟单或不跟单的分类', field: 'traceRule' }];
      const isOther = entered.traceRule === 'other' && !entered.otherTraceRule;
      return isOther ? [{ text: '【其他分类】：为必填项', field: 'otherTraceRule' }] : [];
    },
    () => (work.workTypeName === '安装' ? readerErrors(machines).map((text) => ({ text })) : []),
    () =>
      asks.partReplace && !entered.isPartReplace
        ? [{ text: '请选择【是否存在备件更换情况】', field: 'isPartReplace' }]
        : [],
    () => {
      const changes = changesOf(entered, work).join('');
      return changes && !entered.modNote
        ? [{ text: `${changes}已修改，请填写【修改原因】`, field: 'modNote' }]
        : [];
    },
  ];
  for (const check of checks) {
    const failures = check();
    if (failures.length) return failures;
  }
  return [];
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
