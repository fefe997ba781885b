import { FormValidators } from '../../../core/forms/form-validators';

/** The kinds of travel that have rules of their own, by their codes. */
export const TAXI = 6;
const SCENE = 5;

/** What the form holds beside the checked field; times are written down to the minute. */
interface Entered {
  traffic: number | null;
  goTime: string;
}

const rule = FormValidators.rule<string, Entered>;

export const noteChecks = [
  rule(
    '交通工具为[出租车]时，交通说明必填！',
    (note, { traffic }) => traffic === TAXI && !note.trim(),
  ),
  rule(
    '交通说明长度需小于等于200！',
    (note, { traffic }) => traffic === TAXI && note.trim().length > 200,
  ),
];

/** An engineer who is on site already may arrive in the minute in which he set out. */
export const arrivalChecks = [
  rule(
    '到达时间不能早于出发时间',
    (signTime, { traffic, goTime = '' }) => traffic === SCENE && !!signTime && signTime < goTime,
  ),
  rule(
    '到达时间不能早于或等于出发时间',
    (signTime, { traffic, goTime = '' }) => traffic !== SCENE && !!signTime && signTime <= goTime,
  ),
];
