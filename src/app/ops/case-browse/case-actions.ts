import { closeCircleOutline, eyeOffOutline, eyeOutline, timeOutline } from 'ionicons/icons';
import { loadCloseData } from '../case-close/load-close-data';
import { closeCheck, partReplaceCheck } from '../frame/case-checks';
import type { CasePage } from '../frame/case-pages';
import type { CaseFlags } from '../frame/case-record';

/** What can be done with a CASE while the server offers it: on a page of its own. */
export interface CaseAction extends CasePage {
  label: string;
  flag: keyof CaseFlags;
  /** The first of these that is offered is what comes next. */
  isNext?: true;
}

export const caseActions: readonly CaseAction[] = [
  { label: '签到', flag: 'signFlag', page: 'case-sign', isNext: true },
  { label: '备件更换', flag: 'partReplaceFlag', page: 'kl-part/list', check: partReplaceCheck },
  { label: 'Orvb介质交接', flag: 'orvbMediaFlag', page: 'orvb-media/list' },
  { label: '修改CASE', flag: 'modCaseFlag', page: 'case-mod' },
  {
    label: '关闭CASE',
    flag: 'finishFlag',
    page: 'case-finish',
    check: closeCheck,
    load: loadCloseData,
    isNext: true,
  },
];

/** The less frequent ones, in the menu: they open a page, or change the monitoring at once. */
export interface CaseOption {
  label: string;
  icon: string;
  flag: keyof CaseFlags;
  page?: string;
  /** 0 begins the monitoring, 1 ends it. */
  monitorState?: 0 | 1;
}

export const caseOptions: readonly CaseOption[] = [
  { label: '取消CASE', icon: closeCircleOutline, flag: 'cancelFlag', page: 'case-cancel' },
  { label: 'CASE延期', icon: timeOutline, flag: 'delayFlag', page: 'case-delay' },
  { label: '设置监控', icon: eyeOutline, flag: 'setMonitorFlag', monitorState: 0 },
  { label: '撤消监控', icon: eyeOffOutline, flag: 'cancelMonitorFlag', monitorState: 1 },
];

/** The entries of a table that the server offers. */
export function offered<Entry extends { flag: keyof CaseFlags }>(
  entries: readonly Entry[],
  flags: CaseFlags = {},
): Entry[] {
  return entries.filter(({ flag }) => flags[flag] === true);
}

/** Whether a text of the server says that something was done: "设置成功", but not "设置不成功". */
export function isSuccess(message: string): boolean {
  return message.includes('成功') && !/(不|未|没有)成功/.test(message);
}
