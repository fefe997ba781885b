import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type {
  AtmPartReplace,
  DeviceVersions,
  InstallRecord,
  MaintainPmEntry,
  MaintainRecord,
  PmRecord,
  UpdateRecord,
} from '../../src/app/ops/atm-device/atm-device.ts';
import { klPost } from '../kl-router.ts';
import { pageOf } from '../records.ts';
import { refuse, type Session } from '../router.ts';
import { siteOf } from '../world/kl-banks.ts';
import type { Case } from '../world/kl-cases.ts';
import type { Machine } from '../world/kl-machines.ts';
import { partReplaceRow, replacesOf } from '../world/kl-part-replaces.ts';
import { caseDto } from '../world/kl-rows.ts';
import { findCases, readMachine, type MachineKey } from '../world/kl-search.ts';
import { findVisit, isAbout, visitsTo, type Visit, type VisitKind } from '../world/kl-visits.ts';

/** What was done to one machine, the newest first. */
function klHistory<Row>(name: string, rowsOf: (machine: Machine, session: Session) => Row[]): void {
  klPost<MachineKey & Pager>(`atm-device/${name}`, ({ session, body }) =>
    pageOf(rowsOf(readMachine(body), session), body),
  );
}

function casesOf(machine: Machine, session: Session): Case[] {
  return findCases(session, { serial: machine.serial }).filter((one) => isAbout(one, machine));
}

klHistory('listRecentCase', (machine, session) => casesOf(machine, session).map(caseDto));

klHistory('listRecentPartReplace', (machine, session) =>
  casesOf(machine, session).flatMap((one) =>
    replacesOf(one)
      .filter(({ serial }) => serial === machine.serial)
      .map((row): AtmPartReplace => {
        const { workCode: ycaseId, workTypeAllName: caseType } = caseDto(one);
        return { ...partReplaceRow(row, one, false), ycaseId, caseType };
      }),
  ),
);

/** The engineer and the bank's contact have both signed on the day on which the work was done. */
function signatures({ machine, engineerName, endTime }: Visit) {
  const { contactName, contactPhone } = siteOf(machine.deviceBranch) ?? {};
  const day = endTime.slice(0, 10);
  return {
    engineerName,
    engineerSignDate: day,
    userComment: '满意',
    userSign: contactName,
    userSignDate: day,
    userTel: contactPhone,
    remark: '',
  };
}

klHistory('listInstallRecord', (machine) =>
  visitsTo(machine, 'install').map((visit): InstallRecord => {
    const { branchName, branchAddress, branchId, bankCode } = siteOf(machine.deviceBranch) ?? {};
    const net = `10.${Number(branchId) % 250}.8`;
    return {
      ...signatures(visit),
      recordId: visit.recordId,
      initialDate: visit.startTime.slice(0, 10),
      installDate: visit.endTime.slice(0, 10),
      branchName,
      branchAddress,
      branchCode: branchId,
      zone: bankCode,
      netmask: '255.255.255.0',
      atmIp: `${net}.${10 + (Number(machine.serial.slice(-3)) % 200)}`,
      hostIp: '10.1.1.20',
      gateway: `${net}.1`,
      hostPort: '7001',
      atmPort: '4001',
      installResult: '安装成功',
    };
  }),
);

function versionsOf(of: DeviceVersions): DeviceVersions {
  const { softVersion, spSoftVersion, bvSoftVersion, otherSoftVersion } = of;
  return { softVersion, spSoftVersion, bvSoftVersion, otherSoftVersion };
}

const oldVersions = { softVersion: 'V2.8.0', spSoftVersion: 'SP1.9', bvSoftVersion: 'BV0.9' };

/** What the newest has left runs there now. */
klHistory('listUpdateRecord', (machine) =>
  visitsTo(machine, 'update').map(({ endTime, one }, index): UpdateRecord => ({
    updateType: one ? '现场升级' : '批量升级',
    updateTime: endTime,
    ...versionsOf(index ? (one ?? oldVersions) : machine),
  })),
);

klHistory('listMaintainPm', (machine) =>
  visitsTo(machine, 'maintain', 'pm').map(({ recordId, kind, endTime, one }): MaintainPmEntry => ({
    recordId,
    type: kind,
    time: endTime,
    faultDesc: one?.serviceRequest,
  })),
);

function readVisit(recordId: string | undefined, kind: VisitKind): Visit {
  return findVisit(recordId, kind) ?? refuse('记录不存在！');
}

klPost<{ recordId: string }>('atm-device/viewMaintainDetail', ({ body }): MaintainRecord => {
  const visit = readVisit(body.recordId, 'maintain');
  const { one, recordId, machine } = visit;
  const [replaced] = one ? replacesOf(one) : [];
  return {
    ...signatures(visit),
    recordId,
    faultDate: one?.faultTime?.slice(0, 10),
    warrantyStatus: one?.warrantyName,
    reportDatetime: one?.reportTime,
    localeDateTime: one?.signTime,
    repairDateTime: visit.endTime,
    faultType: one && caseDto(one).workTypeAllName,
    faultModeName: replaced?.partName,
    faultCode: one?.faultCode,
    faultDesc: one?.serviceRequest,
    ...versionsOf(one ?? machine),
    moneyCirculate: '已开通',
    processStep: one?.finishDescription,
    processResult: one?.dealResult,
  };
});

klPost<{ recordId: string }>('atm-device/viewPmDetail', ({ body }): PmRecord => {
  const visit = readVisit(body.recordId, 'pm');
  const { machine, one } = visit;
  return {
    ...signatures(visit),
    pmId: visit.recordId,
    warrantyStatus: machine.warrantyStatus,
    pmNorm: '半年标准PM',
    beginTime: visit.startTime,
    endTime: visit.endTime,
    ...versionsOf(one ?? machine),
  };
});
