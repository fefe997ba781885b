import { Utils } from '../core/texts/utils';
import type { WorkDetail } from './work-record';

/** Empty for what hasn't happened. */
export function timeText(time?: number): string {
  return time ? Utils.fmtYMDHM(new Date(time)) : '';
}

/** With the seconds, as the history of an order has it. */
export function momentText(time?: number): string {
  return time ? Utils.fmtYMDHMS(new Date(time)) : '';
}

/** "[自助设备] 存取款一体机" */
export function nameWithin(group = '', name = ''): string {
  return group ? `[${group}] ${name}` : name;
}

/** What the customer asks for; the kinds of faults stand on a line of their own. */
export function requestText({ faultType, serviceRequest }: Partial<WorkDetail> = {}): string {
  return [faultType, serviceRequest].filter(Boolean).join('\n');
}
