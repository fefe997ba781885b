import { CaseStatus } from '../../src/app/ops/frame/case-record.ts';
import { klGet, klPost } from '../kl-router.ts';
import { timeOf } from '../world/days.ts';
import { siteOf } from '../world/kl-banks.ts';
import {
  caseTypes,
  softVersions,
  subTypesOf,
  traffics,
  warranties,
} from '../world/kl-case-types.ts';
import { isNumber, machines } from '../world/kl-machines.ts';
import { findCases } from '../world/kl-search.ts';
import { isEngineer, stations } from '../world/kl-staff.ts';
import { userName } from '../world/work-rows.ts';

klGet('work-baseinfo/listCaseType', () => caseTypes.map(({ name }) => name));

klPost<{ workType: string }>('work-baseinfo/listCaseSubType', ({ body }) =>
  subTypesOf(body.workType),
);

klGet('work-baseinfo/listTraffic', () => traffics);

/** What the filter of the list offers for a station: its people may also ask for the monitoring. */
klPost<{ serviceBranch: string }>('work-baseinfo/findCaseQueryBase', ({ session, body }) => {
  const { userId } = session.user;
  const found = stations.filter(({ branchId }) => branchId === body.serviceBranch);
  const isOwn = found.some(
    ({ manager, engineers }) => manager === userId || engineers.includes(userId),
  );
  return {
    areaList: found.map(({ areaCode, cityName }) => ({ code: areaCode, name: cityName })),
    rightA: isOwn ? 'E1a,E1b' : 'E1a',
  };
});

klPost('work-baseinfo/listWarrantyStatus', () => warranties.map((id) => ({ id, name: id })));

/** A manager has no CASEs of his own: he chooses whose it is. */
klGet('work-baseinfo/findCaseBase', ({ session: { user } }) => ({
  currentTime: timeOf(Date.now()),
  ...(isEngineer(user.userId) && { userId: user.userId, engineerName: user.userName }),
  warrantyMap: Object.fromEntries(warranties.map((id) => [id, id])),
}));

/** The caller himself, also when he comes from another station; else the first of its engineers. */
klPost<{ serviceBranchName: string }>('work-baseinfo/findEngineer', ({ session, body }) => {
  const { userId } = session.user;
  const station = stations.find(({ branchName }) => branchName === body.serviceBranchName);
  const engineer = isEngineer(userId) ? userId : station?.engineers[0];
  return engineer && { userId: engineer, engineerName: userName(engineer) };
});

klPost('work-baseinfo/listSoftVersion', () => {
  const lists = Object.entries(softVersions).map(([kind, versions]) => [
    kind,
    versions.map((version) => ({ versionId: version, versionName: version })),
  ]);
  return Object.fromEntries(lists) as object;
});

interface MachineQuery {
  deviceModel: string;
  serial: string;
}

klPost<MachineQuery>('work-baseinfo/findDevice', ({ body: { deviceModel, serial } }) =>
  machines.find((one) => one.deviceModel === deviceModel && one.serial === serial),
);

/** Whether a bank has an open CASE at a site. */
klPost<{ bankCode: string; branchName: string }>(
  'work-baseinfo/ifExistCase',
  ({ session, body: { bankCode, branchName } }) =>
    findCases(session, { customId: bankCode, workStatus: CaseStatus.OPEN }).some(
      (one) => siteOf(one.deviceBranch)?.branchName === branchName,
    ),
);

/** Asks back when a machine isn't in the archive. */
klPost<MachineQuery>(
  'work-baseinfo/checkDeviceStatus',
  ({ body: { deviceModel, serial = '' } }) => {
    const unknown = serial
      .split(',')
      .filter(isNumber)
      .filter(
        (number) =>
          !machines.some((one) => one.serial === number && one.deviceModel === deviceModel),
      );
    return unknown.length
      ? { checkCode: '2', checkMsg: `设备档案中没有制造号${unknown.join()}！` }
      : { checkCode: '0', checkMsg: '' };
  },
);
