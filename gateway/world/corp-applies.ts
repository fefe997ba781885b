import { records } from '../records.ts';

/** What an administrator proves of his corporation. */
export interface Verification {
  corpId: string;
  corpName: string;
  /** An area code. */
  city: string;
  address: string;
  /** The digits of the corporation's credit code. */
  creditCode: string;
  larName: string;
  larIdCard: string;
  licenseFileId: string;
}

/** The verifications that the office has yet to decide on. */
export const verifications = records<Verification>(() => []);

/** Somebody asks to belong to a corporation. */
export interface JoinApply {
  corpId: string;
  userId: string;
  userName: string;
  account: string;
  applyNote: string;
}

/** The requests that a corporation has yet to decide on. */
export const joinApplies = records<JoinApply>(() => [
  {
    corpId: '3',
    userId: '1006',
    userName: '徐丽',
    account: 'HX2101',
    applyNote: '我是 徐丽',
  },
]);
