import type { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import type { FindPage } from '../../shared/pickers/search-list';
import { wholeList } from '../../shared/pickers/whole-list';
import type { Custom } from './picker-records';

/** What is listed: head offices, or the branches of one. */
export interface BankLevel {
  hasBranches: boolean;
  /** The code of the head office that was opened last. */
  headBankCode?: string;
}

/** What sets one picker of banks apart from the others: all of them are the `BankPicker`. */
export interface BankLookup {
  titles: readonly [heads: string, branches: string];
  /** How long the present choice's code must be for its head office's branches to be listed first. */
  opensBranchesFrom: number;
  /** How long the code of a choice must be. */
  takesFrom: number;
  /** Whether a tap on a branch takes it at once; else it marks it, and "确定" takes it. */
  tapTakes?: true;
  /** Whether the branches of a head office are found by its name, in the place of a search. */
  byName?: true;
  find: (server: Server, selected: Partial<Custom>, level: BankLevel) => FindPage<Custom>;
}

const twoLevels: BankLookup['find'] =
  (server, { serviceBranch }, { hasBranches, headBankCode }) =>
  (bankName, pager, options) => {
    const endpoint = hasBranches ? 'querySubBank' : 'queryHeadBank';
    const query = { serviceBranch, headBankCode, bankName, ...pager };
    return server.post<Page<Custom>>(`/api/wendro/kl/work-baseinfo/${endpoint}`, query, options);
  };

const titles = ['选择总行', '选择分行'] as const;

/** A head office or a branch. */
export const anyBank: BankLookup = {
  titles,
  opensBranchesFrom: 3,
  takesFrom: 1,
  find: twoLevels,
};

/** A branch. */
export const bankBranch: BankLookup = {
  titles,
  opensBranchesFrom: 4,
  takesFrom: 4,
  tapTakes: true,
  find: twoLevels,
};

/** Whatever the server offers for a repair request or a channel: all at once, as a map of names. */
export const repairBank: BankLookup = {
  titles: ['选择客户', '选择客户'],
  opensBranchesFrom: Infinity,
  takesFrom: 1,
  byName: true,
  find:
    (server, { repairId, serviceId, bankName: present }) =>
    (bankName = present, pager, options) =>
      wholeList(async () => {
        const endpoint = '/api/wendro/kl/repair/findBankMap';
        const query = { repairId, serviceId, bankName };
        const reply = await server.post<Record<string, string> | null>(endpoint, query, options);
        const entries = Object.entries(reply?.data ?? {});
        return (
          reply && { data: entries.map(([code, name]) => ({ bankCode: code, bankName: name })) }
        );
      })(pager, options),
};
