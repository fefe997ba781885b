import { roles } from '../gateway/world/roles.ts';
import { allowCaseStep, mayStepCase } from '../gateway/world/kl-case-steps.ts';
import { allowRepairStep, mayStepRepair } from '../gateway/world/kl-repair-steps.ts';
import { presentOrder, repairDto } from '../gateway/world/kl-rows.ts';
import { findCases, findRepairs } from '../gateway/world/kl-search.ts';
import { resetRecords } from '../gateway/records.ts';
import { users } from '../gateway/world/users.ts';
import { expect, test } from './app.ts';

function sessionOf(name: string) {
  const [user] = users.filter(({ userName }) => userName === name);
  const [{ corpId, role }] = user.corps;
  return { user, corpId, rights: roles[role], origin: '' };
}

test.beforeEach(() => resetRecords());

test('a repair request moves on by who may, from the state that he has seen', () => {
  const engineer = sessionOf('黄志刚');
  const manager = sessionOf('孙丽娟');
  const toClaim = { ifUserKey: 'Y', workStatuses: '40' };
  const [repair] = findRepairs(engineer, toClaim);
  const before = findRepairs(engineer, toClaim).length;

  expect(mayStepRepair(manager, repair, 'accept')).toBe(false);
  expect(() => allowRepairStep(manager, repair, 'accept')).toThrow('只有该派工单的工程师');
  allowRepairStep(engineer, repair, 'accept').take({}, { acceptTime: '2027-01-01 08:00:00' });
  expect(findRepairs(engineer, toClaim)).toHaveLength(before - 1);
  expect(repairDto(repair)).toMatchObject({ bxAppStatus: '3', workOrderDto: { workStatus: 20 } });
  expect(repair.traces[0]).toMatchObject({ type: '接受派工', operatorName: '黄志刚' });

  // Whoever still has the page of before the booking may not book again from there.
  const seen = presentOrder(repair)?.modTime;
  const booking = { reserveDateTime: '2027-01-02 09:00' };
  allowRepairStep(engineer, repair, 'book', seen).take({}, booking);
  for (const stamp of [seen, undefined, repair.modTime]) {
    expect(() => allowRepairStep(engineer, repair, 'rebook', stamp)).toThrow('已有变化');
  }
  expect(() => allowRepairStep(engineer, repair, 'accept')).toThrow('待签到');

  const newest = presentOrder(repair)?.modTime;
  allowRepairStep(engineer, repair, 'returnManager', newest).take(
    {},
    { refuseNote: '<b>忙\n改派' },
    '<b>忙\n改派',
  );
  expect(presentOrder(repair)).toBeUndefined();
  expect(repair.traces[0].content).toBe('&#60;b&#62;忙<br>改派');
  expect(mayStepRepair(manager, repair, 'add')).toBe(true);
});

test('a CASE is closed once, by its own engineer', () => {
  const engineer = sessionOf('黄志刚');
  const [one] = findCases(engineer, { ifUserKey: 'Y', workStatuses: '70' });
  const { modTime } = one;
  expect(mayStepCase(sessionOf('孙丽娟'), one, 'close')).toBe(false);
  expect(mayStepCase(sessionOf('孙丽娟'), one, 'cancel')).toBe(true);
  allowCaseStep(engineer, one, 'close', modTime).take({ finishDescription: '已修复' });
  expect(() => allowCaseStep(engineer, one, 'close', modTime)).toThrow('CASE现在是“关闭”');
});

test('a repair request is as far as its CASE, and free again once that is given up', () => {
  const engineer = sessionOf('黄志刚');
  const [one] = findCases(engineer, { ifUserKey: 'Y', workStatuses: '50' });
  const [repair] = findRepairs(engineer, { ifUserKey: 'Y', workStatuses: '50' });
  repair.caseId = one.workCode;
  expect(mayStepRepair(engineer, repair, 'returnManager')).toBe(false);

  const arrival = { signTime: '2027-01-01 08:00', escort: '98', faces: ['1'] };
  allowCaseStep(engineer, one, 'sign').take(arrival);
  expect(repairDto(repair)).toMatchObject({ bxAppStatusName: '服务中', signEscortName: '已签到' });
  // Whoever comes later doesn't move the arrival.
  expect(() => allowCaseStep(engineer, one, 'sign')).toThrow('已签到');
  allowCaseStep(engineer, one, 'cancel', one.modTime).take({});
  expect(repairDto(repair)).toMatchObject({ bxAppStatusName: '待签到', caseId: '' });
  expect(mayStepRepair(engineer, repair, 'addCase')).toBe(true);
});

test("the maker's records are its own staff's alone", () => {
  for (const name of ['王芳', '陈建国', '周敏']) {
    expect(findRepairs(sessionOf(name), {})).toEqual([]);
    expect(findCases(sessionOf(name), {})).toEqual([]);
  }
});
