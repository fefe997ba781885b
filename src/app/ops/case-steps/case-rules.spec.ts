import { newCaseFields, type CaseChange } from './case-fields';
import {
  arrivedAtOnce,
  changedCase,
  changeSoftUpdate,
  changeSubType,
  changeTraffic,
  changeType,
  isProposed,
  lacksVersion,
  newCase,
  proposedWarranty,
  warrantyChoice,
  type CaseFormKind,
} from './case-rules';

const now = '2027-01-05 10:00';
const filled = (entered: CaseChange) => {
  const form = newCaseFields({});
  form.patchValue({ serviceRequest: '卡钞', softVersion: 'V1', softUpdate: 'N', ...entered });
  return form.getRawValue();
};

const noVersions = {
  softVersion: null,
  spSoftVersion: null,
  bvSoftVersion: null,
  otherSoftVersion: null,
};

describe('another type changes', () => {
  it.each<[string, CaseChange, CaseFormKind, CaseChange]>([
    ['PM', {}, newCase, { serviceRequest: 'PM、巡检', softUpdate: 'N', ...noVersions }],
    ['软件升级', {}, newCase, { serviceRequest: '软件升级', softUpdate: 'Y' }],
    ['硬件改造', {}, newCase, { serviceRequest: '硬件改造', softUpdate: 'N', ...noVersions }],
    // An upgrade goes with the type that brought it.
    [
      '查账',
      { softUpdate: 'Y' },
      newCase,
      { serviceRequest: '查账', softUpdate: 'N', ...noVersions },
    ],
    ['维护', {}, newCase, { serviceRequest: '', softUpdate: 'N', ...noVersions }],

    ['软件升级', {}, changedCase, { serviceRequest: '软件升级', softUpdate: 'Y' }],
    ['硬件改造', {}, changedCase, { serviceRequest: '硬件改造(冠字号改造)' }],
    ['查账', { softUpdate: 'Y' }, changedCase, { serviceRequest: '软件升级' }],
    ['安装', { softUpdate: 'Y' }, changedCase, { serviceRequest: '装机' }],
    ['维护', {}, changedCase, {}],
  ])('%s, %o', (workType, entered, kind, change) => {
    const values = filled({ workType, ...entered });
    expect(changeType(values, kind)).toEqual({ workSubType: null, ...change });
  });
});

it('tells what follows from a type from what somebody has written', () => {
  const types = ['PM', '安装', '软件升级', '巡检', '硬件改造'];
  for (const kind of [newCase, changedCase]) {
    for (const workType of types) {
      const { serviceRequest = '' } = changeType(filled({ workType }), kind);
      expect(isProposed(serviceRequest)).toBe(true);
    }
  }
  expect(['出钞口卡钞', '硬件改造后卡钞', 'PM 时卡钞'].some(isProposed)).toBe(false);
});

it('asks for what the sub-type is called, with one type alone', () => {
  const name = '动态密码锁改造';
  const change = { serviceRequest: '硬件改造(动态密码锁改造)' };
  expect(changeSubType(filled({ workType: '硬件改造' }), name)).toEqual(change);
  expect(changeSubType(filled({ workType: '硬件改造' }), undefined)).toEqual({});
  expect(changeSubType(filled({ workType: '维护' }), '故障维护')).toEqual({});
});

it('asks for an upgrade as soon as it is chosen, but not where the CASE is there already', () => {
  const values = filled({ workType: '查账', softUpdate: 'Y' });
  expect(changeSoftUpdate(values, newCase)).toEqual({ serviceRequest: '软件升级' });
  expect(changeSoftUpdate(values, changedCase)).toEqual({});
});

it.each([
  ['A', { trafficNote: null, signTime: null }],
  ['B', { trafficNote: '步行', signTime: null }],
  ['H', { trafficNote: null, signTime: now }],
])('by traffic %s: %o', (traffic, change) => {
  const values = filled({ traffic, trafficNote: '步行', signTime: '2027-01-05 09:00' });
  expect(changeTraffic(values, now)).toEqual(change);
});

it('takes the arrival for every other time of an engineer on the spot', () => {
  const times = { planGoTime: now, planArriveTime: now, goTime: now };
  expect(arrivedAtOnce(filled({ traffic: 'H', signTime: now }))).toEqual(times);
  expect(arrivedAtOnce(filled({ traffic: 'A', signTime: now }))).toEqual({});
  // Until the arrival is known, the plan isn't lost.
  expect(arrivedAtOnce(filled({ traffic: 'H', signTime: null }))).toEqual({});
});

it('lets the warranty be chosen while a machine is being installed', () => {
  const types = ['安装', '物理到位', '设备交接', '维护', null];
  expect(types.map(proposedWarranty)).toEqual(['保内', '保内', '委保', undefined, undefined]);
});

it.each([
  ['安装', '', '保内 委保', '保内'],
  ['设备交接', '', '保内 委保', '委保'],
  ['安装', '委保', '保内 委保', '委保'],
  // Otherwise there is only what the machine has.
  ['维护', '委保', '委保', '委保'],
  ['维护', '过保', '', null],
  ['维护', '', '', null],
])('%s of a machine with warranty "%s" offers "%s"', (workType, state, offered, chosen) => {
  const states = ['保内', '委保'].map((id) => ({ id, name: id }));
  const choice = warrantyChoice(workType, state, states);
  expect(choice.offered.map(({ id }) => id).join(' ')).toBe(offered);
  expect(choice.chosen).toBe(chosen);
});

it('misses the version of an upgrade, for which "无" is none', () => {
  const none = { ...noVersions, softVersion: '' };
  expect(lacksVersion(filled({ ...none, softUpdate: 'Y' }))).toBe(true);
  expect(lacksVersion(filled({ ...none, workType: '软件升级' }))).toBe(true);
  expect(lacksVersion(filled({ ...none, softUpdate: 'Y', bvSoftVersion: 'BV1' }))).toBe(false);
  expect(lacksVersion(filled(none))).toBe(false);
});
