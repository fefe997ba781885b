/*
 * Answers three look-ups of machines from the shared list `machines`: a search by parts of the
 * numbers, the detail of one machine and its archive. All three start from deviceRow, which joins
 * a machine to its site and bank; the detail and the archive spread that row first and add their
 * own fields behind it. Closing a CASE writes terminal numbers and software versions into the same
 * machine objects, so a later look-up shows them.
 */
import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type {
  AtmDevice,
  AtmDeviceArchive,
  AtmDeviceDetail,
} from '../../src/app/ops/atm-device/atm-device.ts';
import { klPost } from '../kl-router.ts';
import { pageOf } from '../records.ts';
import { refuse } from '../router.ts';
import { dayOf, hour, startOf } from '../world/days.ts';
import { bankOf, cityOf, siteOf } from '../world/kl-banks.ts';
import { softVersions } from '../world/kl-case-types.ts';
import { machines, modelOf, type Machine } from '../world/kl-machines.ts';
import { warningOf } from '../world/kl-repair-facts.ts';
import { readMachine, type MachineKey } from '../world/kl-search.ts';

interface DeviceQuery extends Pager {
  serial: string;
  deviceCode: string;
  lightingLamp: string;
}

/** By a part of either number. */
klPost<DeviceQuery>('atm-device/queryDevice', ({ body }) => {
  // The fields can be absent in spite of their type. Only the input is put in upper case, so the
  // stored numbers have to be in upper case to match.
  const serial = (body.serial ?? '').trim().toUpperCase();
  const deviceCode = (body.deviceCode ?? '').trim().toUpperCase();
  if (!serial && !deviceCode) refuse('【制造号】和【终端号】至少输入一项才能查询。');
  // Every string includes the empty one, so a number left blank filters nothing. A machine without
  // a terminal number counts as '' and drops out once a terminal number is asked for.
  const found = machines.filter(
    (one) =>
      one.serial.includes(serial) &&
      (one.deviceCode ?? '').includes(deviceCode) &&
      (!body.lightingLamp || one.lightingLamp === body.lightingLamp),
  );
  const { list, total } = pageOf(found, body);
  // Rows are built after paging, so sites and banks are looked up for the machines of this page
  // only.
  return { list: list.map(deviceRow), total };
});

/**
 * Finds the site by the machine's branch and the bank by the site's code. If either is unknown,
 * the names stay undefined and the row is still given.
 */
function deviceRow(machine: Machine): AtmDevice {
  const { serial, deviceModel, deviceCode, installDate } = machine;
  const site = siteOf(machine.deviceBranch);
  return {
    serial,
    deviceModel,
    deviceModelName: modelOf(deviceModel)?.modelName,
    deviceCode,
    installDate,
    bankName: bankOf(site?.bankCode)?.bankName,
    branchName: site?.branchName,
  };
}

const lampTexts = { Y: '可安装', N: '不可安装' };

klPost<MachineKey>('atm-device/findDevice', ({ body }): AtmDeviceDetail => {
  const machine = readMachine(body);
  const site = siteOf(machine.deviceBranch);
  const { softVersion, spSoftVersion, bvSoftVersion, otherSoftVersion } = machine;
  // The warning is asked for by the serial number, though the field is called deviceCode.
  const { lastpm, defaultbarcode, defaultbar2status } = warningOf({ deviceCode: machine.serial });
  // Tells machines apart by the parity of their branch number: 12 is near, 13 isn't, and a branch
  // that isn't numeric gives NaN and isn't either. Concern, travel time, route and `hasPhoto` all
  // follow from it.
  const isNear = Number(machine.deviceBranch) % 2 === 0;
  return {
    ...deviceRow(machine),
    bankSubBranchName: site?.branchName,
    cityName: site && `${cityOf(site.serviceBranch)}市`,
    status: '正常运行',
    pmConcernStatus: isNear ? '一般' : '重点关注',
    warrantyStatus: machine.warrantyStatus,
    branchAddress: site?.branchAddress,
    contactName: site?.contactName,
    contactPhone: site?.contactPhone,
    needTime: isNear ? '20 分钟' : '40 分钟',
    route: isNear ? '地铁 4 号线，出站步行 300 米' : '沿高架至文化路出口，银行门前可停车',
    lightingLamp: lampTexts[machine.lightingLamp],
    lightingLampNote:
      machine.lightingLamp === 'N'
        ? '灯箱右侧<b>缺一个卡扣</b>，安装前先联系网点确认停电时间，并带上 1.2 米灯管。'
        : '',
    earlyWarnInfoDto: {
      hasPhoto: `${isNear}`,
      lastPm: lastpm,
      latestStartDate: dayOf(Date.now() - 24 * hour),
      defaultBarcodeConfirm: defaultbarcode,
      defaultBar2StatusConfirm: defaultbar2status,
      softVersion,
      softVersionNew: softVersions.softVersion.at(-1),
      spSoftVersion,
      spSoftVersionNew: softVersions.spSoftVersion.at(-1),
      bvSoftVersion,
      bvSoftVersionNew: softVersions.bvSoftVersion.at(-1),
      otherSoftVersion,
    },
  };
});

/** Some screens call the serial number the machine's code, and have nothing else. */
klPost<MachineKey & { deviceCode: string }>(
  'atm-device/findDeviceArchive',
  ({ body: { deviceCode, serial = deviceCode, deviceModel } }): AtmDeviceArchive | undefined => {
    // `serial` falls back to `deviceCode` only when it is undefined, not when it is empty. Without
    // a model the first machine with that serial number is taken.
    const machine = machines.find(
      (one) => one.serial === serial && (!deviceModel || one.deviceModel === deviceModel),
    );
    if (!machine) return undefined;
    const installed = startOf(machine.installDate);
    // Counts days from the installation and also takes negative ones: with -60, a machine
    // installed on 15 February has the year before as its purchase year.
    const daysLater = (days: number) => dayOf(installed + days * 24 * hour);
    // Decides three dates and the flag for parts: the maker's dates lie 1825 days after
    // installation instead of 365, and the expiry date stays empty while the warranty runs.
    const isGuaranteed = machine.warrantyStatus === '保内';
    return {
      ...deviceRow(machine),
      monitorBrand: '海宁安视',
      openDate: daysLater(10),
      origManuArrivalDate: daysLater(isGuaranteed ? 1825 : 365),
      actualManuArrivalDate: daysLater(isGuaranteed ? 1825 : 365),
      warrantyExpireDate: isGuaranteed ? '' : daysLater(1825),
      purchaseYear: daysLater(-60).slice(0, 4),
      lightingLamp: lampTexts[machine.lightingLamp],
      lightingLampNote: machine.lightingLamp === 'N' ? '灯箱右侧缺一个卡扣' : '',
      earlyWarnInfoDto: {
        softVersion: machine.softVersion,
        spVersion: machine.spSoftVersion,
        bvVersion: machine.bvSoftVersion,
        otherVersion: machine.otherSoftVersion,
      },
      moneyCirculate: '已开通',
      remark: '钥匙在<b>大堂经理</b>处登记领取。',
      isPartGuaranteed: isGuaranteed ? 'Y' : 'N',
    };
  },
);
