import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { klGet, klPost } from '../kl-router.ts';
import { pageOf } from '../records.ts';
import { bankOf, banks, headOf, isHead, sites, type Bank } from '../world/kl-banks.ts';
import { machineModels, machines, modelOf, numbersIn, type Machine } from '../world/kl-machines.ts';
import { readRepair } from '../world/kl-search.ts';
import { engineers, makerCorp, managers, stations } from '../world/kl-staff.ts';
import { users } from '../world/users.ts';

interface Query extends Pager {
  serviceBranch: string;
  branchName: string;
  engineerName: string;
  userName: string;
  bankName: string;
  bankCode: string;
  headBankCode: string;
}

klPost<Query>('work-baseinfo/queryServiceBranch', ({ body }) => {
  const { branchName: text = '' } = body;
  const rows = stations.map(({ branchId, branchName, corpId }) => ({
    branchId,
    branchName,
    corpId,
    isLimit: false,
  }));
  return pageOf(
    rows.filter(({ branchName }) => branchName.includes(text)),
    body,
  );
});

klPost<Query>('work-baseinfo/queryEngineer', ({ body }) => {
  const { serviceBranch, engineerName: text = '' } = body;
  const station = stations.find(({ branchId }) => branchId === serviceBranch);
  const rows = engineers
    .filter(({ userId }) => !serviceBranch || station?.engineers.includes(userId))
    .filter(({ userName }) => userName.includes(text))
    .map(({ userId, userName }) => {
      const { mobile = '', username = '' } = users.find((one) => one.userId === userId) ?? {};
      const name = { engineerId: userId, engineerName: userName };
      return { ...name, mobile, account: username, corpId: makerCorp };
    });
  return pageOf(rows, body);
});

klPost<Query>('work-baseinfo/queryManager', ({ body }) => {
  const { userName: text = '' } = body;
  return pageOf(
    managers.filter(({ userName }) => userName.includes(text)),
    body,
  );
});

/** Head offices; with a station, those that it serves a branch of. */
klPost<Query>('work-baseinfo/queryHeadBank', ({ body }) => {
  const { serviceBranch, bankName = '' } = body;
  const served = branchesOf(serviceBranch).map(({ bankCode }) => headOf(bankCode));
  const found = banks
    .filter(isHead)
    .filter((bank) => served.includes(bank.bankCode) && bank.bankName.includes(bankName))
    .map((bank) => ({ ...bank, bankLevel: 1 }));
  return pageOf(found, body);
});

klPost<Query>('work-baseinfo/querySubBank', ({ body }) => {
  const { serviceBranch, headBankCode = '', bankName = '' } = body;
  const found = branchesOf(serviceBranch)
    .filter((bank) => bank.bankCode.startsWith(headBankCode) && bank.bankName.includes(bankName))
    .map((bank) => ({ ...bank, headBankCode: headOf(bank.bankCode), bankLevel: 2 }));
  return pageOf(found, body);
});

function branchesOf(station?: string): Bank[] {
  return banks
    .filter((bank) => !isHead(bank))
    .filter(({ serviceBranch }) => !station || serviceBranch === station);
}

/** The banks for a request or a channel, as a map of their names; without a name the head offices. */
klPost<{ repairId: string; serviceId: string; bankName: string }>(
  'repair/findBankMap',
  ({ session, body: { repairId, bankName } }) => {
    if (repairId) readRepair(session, repairId);
    const found = banks.filter((bank) =>
      bankName ? bank.bankName.includes(bankName) : isHead(bank),
    );
    return Object.fromEntries(found.map((bank) => [bank.bankCode, bank.bankName]));
  },
);

klPost<Query>('work-baseinfo/queryDeviceBranch', ({ body }) => {
  const { bankCode = '', serviceBranch, branchName = '' } = body;
  const found = sites
    .filter((site) => site.bankCode.startsWith(bankCode) && site.branchName.includes(branchName))
    .filter((site) => !serviceBranch || site.serviceBranch === serviceBranch)
    .map((site) => {
      const { bankName: headName = '' } = bankOf(headOf(site.bankCode)) ?? {};
      return {
        branchId: site.branchId,
        branchName: site.branchName,
        bankCode: site.bankCode,
        bankName: headName,
        bankSubBranchName: bankOf(site.bankCode)?.bankName.slice(headName.length),
        corpId: site.corpId,
      };
    });
  return pageOf(found, body);
});

klGet('work-baseinfo/listDeviceModel', () =>
  machineModels.map(({ modelId, modelName, corpId }) => ({ modelId, modelName, corpId })),
);

/** The machines of a site, which is known by its id, or by its name and its bank. */
klPost<{ deviceBranch: string; deviceBranchName: string; customId: string }>(
  'work-baseinfo/listDevice',
  ({ body: { deviceBranch, deviceBranchName, customId = '' } }) => {
    const site = sites.find(({ branchId, branchName, bankCode }) =>
      deviceBranch
        ? branchId === deviceBranch
        : branchName === deviceBranchName && bankCode.startsWith(customId),
    );
    return machines
      .filter((machine) => machine.deviceBranch === site?.branchId)
      .map(({ deviceModel, serial, deviceCode = '' }) => {
        return {
          deviceModel,
          deviceModelName: modelOf(deviceModel)?.modelName,
          serial,
          deviceCode,
        };
      });
  },
);

klPost<{ modelId: string; serials: string }>(
  'work-baseinfo/findDeviceCodesBySerials',
  ({ body: { modelId, serials } }) =>
    paired(serials, 'serial', 'deviceCode', (one) => one.deviceModel === modelId),
);

klPost<{ deviceCodes: string }>(
  'work-baseinfo/findSerialsByDeviceCodes',
  ({ body: { deviceCodes } }) => paired(deviceCodes, 'deviceCode', 'serial'),
);

type NumberField = 'serial' | 'deviceCode';

/** The other numbers of the machines, "无" for each that isn't known: so the pairs stay together. */
function paired(
  numbers = '',
  from: NumberField,
  to: NumberField,
  isMeant: (machine: Machine) => boolean = () => true,
): string {
  const others = numbersIn(numbers)
    .split(',')
    .map((number) => machines.find((one) => one[from] === number && isMeant(one))?.[to]);
  return others.some(Boolean) ? others.map((number) => number ?? '无').join() : '';
}
