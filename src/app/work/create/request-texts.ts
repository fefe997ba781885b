import { Utils } from '../../core/texts/utils';
import type { ServiceRequestInfo } from '../pickers/picker-records';

/** The place for the day in the template of an order's number: "{{YYYYMMDD}}" or a part of that. */
export const SerialTemplate = /{{(YYYY|YY)?(MM)?(DD)?}}/;

/** Fills in the day at the first such place. */
export function fillTemplate(template: string, day: Date): string {
  const [fullYear, month, date] = Utils.fmtYMD(day).split('-');
  return template.replace(SerialTemplate, (_, year = '', hasMonth = '', hasDate = '') =>
    [year && fullYear.slice(-year.length), hasMonth && month, hasDate && date].join(''),
  );
}

/** The fault types on a line of their own, then what the user has written. */
export function requestSummary(request: ServiceRequestInfo | null): string {
  const faults = request?.faultType.map(({ name }) => name).join(',');
  return [faults && `${faults}\n`, request?.serviceRequest].filter(Boolean).join('');
}
