import { records } from '../records.ts';

/** A CASE or a repair request of the maker, as far as it is counted. */
export interface KlWork {
  corpId: string;
  /** A `WorkStatus`. */
  workStatus: number;
  engineer: string;
}

export const cases = records<KlWork & { picturesMissing?: boolean }>(() => []);
export const repairs = records<KlWork & { serviceId: string; caseId?: string }>(() => []);
