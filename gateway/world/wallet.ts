import type { WalletEntry } from '../../src/app/personal/wallet/wallet-entry.ts';
import { records } from '../records.ts';
import { hour, momentOf, seededAt } from './days.ts';

/** What came into the users' accounts, the latest first. */
export const walletEntries = records<WalletEntry & { userId: string }>(() => {
  const daysAgo = (days: number) => momentOf(seededAt - days * 24 * hour);
  return [
    { userId: '1001', balance: '1286.50', addTime: daysAgo(1), amt: '320.00' },
    { userId: '1001', balance: '966.50', addTime: daysAgo(6), amt: '486.50' },
    { userId: '1001', balance: '480.00', addTime: daysAgo(20), amt: '480.00' },
  ];
});
