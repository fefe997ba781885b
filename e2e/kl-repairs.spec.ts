import type { Page } from '@playwright/test';
import { headOf } from '../gateway/world/kl-banks.ts';
import { cases as allCases } from '../gateway/world/kl-cases.ts';
import { failedSends } from '../gateway/world/kl-failed-sends.ts';
import { repairs, type Repair } from '../gateway/world/kl-repairs.ts';
import { trace } from '../gateway/world/kl-steps.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, expect, loseAnswer, tap, test } from './app.ts';

const { TO_ASSIGN, TO_SIGN, CLOSED, CANCELED, RETURNED } = WorkStatus;

/** A request that waits for 赵磊, the manager of the station at Hangzhou. */
function newRequest(): Repair {
  const [found] = repairs.filter((one) => one.workStatus === TO_ASSIGN && one.manager === '1007');
  return found;
}

function open(page: Page, screen: string, { id: repairId, serviceId }: Repair) {
  return page.goto(`/kl/work/${screen}?${new URLSearchParams({ repairId, serviceId })}`);
}

/** Searches for an entry in the picker that a row opens, and chooses it; a station is taken at once. */
async function pick(page: Page, label: string, entry: string): Promise<void> {
  await page.locator('app-picker-row', { hasText: label }).click();
  const picker = page.locator('ion-modal');
  await picker.getByRole('searchbox').fill(entry);
  await expect(picker.locator('ion-item')).toHaveText([entry]);
  await picker.locator('ion-item').click();
  if (label !== '服务站') await tap(picker, '确定');
  await expect(picker).toHaveCount(0);
}

function timesOf({ traces }: Repair, step: string): number {
  return traces.filter(({ type }) => type === step).length;
}

test('the list is searched and narrowed, and finds its states again', async ({
  page,
  signInAs,
}) => {
  await signInAs('赵磊');
  const asked: Record<string, unknown>[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/listRepairByWorkStatus')) asked.push(request.postDataJSON());
  });
  const query = { key: 'finished', title: '已完成', workStatuses: '80,90', serviceId: '1,2' };
  await page.goto(`/kl/work/repair-list?${new URLSearchParams(query)}`);
  await expect(page.getByText(/^已完成\s\(\d+\)$/)).toBeVisible();
  expect(asked[0]).toEqual({
    workStatuses: '80,90',
    serviceId: '1,2',
    forAssignees: '1',
    pageNum: 1,
    pageSize: 20,
  });

  const days = { reportTimeFrom: '2027-02-01', reportTimeTo: '2027-01-31' };
  const reply = { json: { code: 0, msg: 'OK', data: days } };
  await page.route('**/queryRepair', (route) => route.fulfill(reply), { times: 1 });
  await tap(page, '筛选');
  const filter = page.locator('app-repair-list-filter');
  const statuses = filter.locator('app-chips-row');
  await expect(statuses).toContainText('待评价,已关闭');
  await filter.getByLabel('终端号').fill('A57');
  await expect(filter.getByText('2027-02-01')).toBeVisible();
  const before = asked.length;
  await tap(page, '查询');
  await expect(page.getByText('报修终止日期不能早于报修起始日期')).toBeVisible();
  await tap(page, '返回');
  await expect(filter).toHaveCount(0);

  await tap(page, '筛选');
  await expect(filter.getByLabel('终端号')).toHaveValue('A57');
  for (const name of ['待评价', '已关闭']) await tap(page, name);
  await expect(statuses.locator('ion-note')).toHaveText('全部');
  await tap(page, '重置');
  await expect(statuses).toContainText('待评价,已关闭');
  await expect(filter.getByLabel('终端号')).toHaveValue('');
  await tap(page, '待评价');
  await choose(page, '工单类型', '设备巡检');
  await tap(page, '确定');
  await expect(filter.locator('app-select-row', { hasText: '设备巡检' })).toBeVisible();
  expect(asked).toHaveLength(before);
  await tap(page, '查询');
  await expect.poll(() => asked.at(-1)).toMatchObject({ workStatuses: '90', appType: '2' });
  await expect(page.getByRole('heading', { name: '设备巡检' }).first()).toBeVisible();
});

test('a request that goes to another bank leaves its site behind', async ({ page, signInAs }) => {
  const repair = newRequest();
  await signInAs('赵磊');
  await open(page, 'repair-view/orvb', repair);
  await tap(page, '转处理');
  const row = (label: string) => page.locator('app-picker-row', { hasText: label });
  await expect(row('网点名称')).toContainText(repair.branchName);

  // The station that the user chooses meanwhile isn't replaced by the one that is proposed late.
  let propose = () => {};
  const late = new Promise<void>((resolve) => (propose = resolve));
  await page.route('**/findBureauAndBranchMap', (route) => late.then(() => route.continue()));
  await pick(page, '报修客户', '钱江银行宁波分行');
  await expect(row('网点名称')).not.toContainText(repair.branchName);
  await pick(page, '服务站', 'Kelvo嘉兴服务站');
  const answer = page.waitForResponse('**/findBureauAndBranchMap');
  propose();
  await answer;
  await pick(page, '服务主管', '孙丽娟');
  await expect(row('服务站')).toContainText('Kelvo嘉兴服务站');

  await pick(page, '报修客户', '钱江银行宁波分行');
  await expect(row('服务站')).toContainText('Kelvo宁波服务站');
  await loseAnswer(page, '**/turnHandleSubmit');
  await tap(page, '提交');
  await expect(page.getByText('转处理成功～')).toBeVisible();
  expect(repair).toMatchObject({ depotId: '36', manager: '1011', branchId: '' });
  expect(timesOf(repair, '转处理')).toBe(1);

  await tap(page, '查看报修单');
  await expect(page.locator('app-repair-facts')).toContainText('Kelvo宁波服务站');
  // The request is another manager's now.
  await expect(page.getByRole('button', { name: '转处理' })).toHaveCount(0);
});

test('a request dealt with on the phone ends after it has begun', async ({ page, signInAs }) => {
  const repair = newRequest();
  Object.assign(repair, {
    displayBeginWorkTime: '2026-12-30 10:00:30',
    displayEndWorkTime: '2026-12-30 09:59',
  });
  await signInAs('赵磊');
  await open(page, 'repair-view/orvb', repair);
  await tap(page, '电话处理');
  await tap(page, '提交');
  await expect(page.getByText('处理情况:为必填项')).toBeVisible();
  await page.getByLabel('处理情况').fill('指导客户重启<1>');
  await tap(page, '提交');
  await expect(page.getByText('处理结束时间不能早于处理开始时间')).toBeVisible();

  // Within the same minute it is in order.
  repair.displayEndWorkTime = '2026-12-30 10:00';
  await page.reload();
  await page.getByLabel('处理情况').fill('指导客户重启<1>');
  await tap(page, '提交');
  await expect(page.getByText('电话处理成功～')).toBeVisible();
  expect(repair).toMatchObject({
    workStatus: CLOSED,
    displayBeginWorkTime: '2026-12-30 10:00',
    remoteFlagName: '是',
  });
  await tap(page, '查看报修单');
  await expect(page.getByText('指导客户重启<1>')).toBeVisible();
});

test('a request is returned for a reason', async ({ page, signInAs }) => {
  const repair = newRequest();
  await signInAs('赵磊');
  await open(page, 'return-handle', repair);
  await tap(page, '提交');
  await expect(page.getByText('退单原因:为必填项')).toBeVisible();
  await choose(page, '退单原因', '重复报修');
  await tap(page, '确定');
  await page.getByLabel('退单意见').fill('重'.repeat(226));
  await tap(page, '提交');
  await expect(page.getByText('长度(当前226)需小于等于225').first()).toBeVisible();
  await page.getByLabel('退单意见').fill('重'.repeat(225));
  await loseAnswer(page, '**/returnHandleSubmit');
  await tap(page, '提交');
  await expect(page.getByText('退单成功～')).toBeVisible();
  expect(repair).toMatchObject({ workStatus: RETURNED, retReasonName: '重复报修' });
  expect(timesOf(repair, '退单')).toBe(1);
});

test('an engineer ties a request to a CASE that is there', async ({ page, signInAs }) => {
  const [repair] = repairs.filter(
    ({ workStatus, caseId, orders }) =>
      workStatus === TO_SIGN && !caseId && orders.at(-1)?.executor === '1012',
  );
  const [canceled] = allCases.filter(
    ({ workStatus, engineers }) => workStatus === CANCELED && engineers === '1012',
  );
  const [foreign] = allCases.filter(
    ({ workStatus, engineers, customId }) =>
      workStatus === TO_SIGN &&
      engineers === '1012' &&
      headOf(customId) !== headOf(repair.bankCode),
  );
  await signInAs('黄志刚');
  await open(page, 'work-associate', repair);
  const cases = page.getByRole('radio');
  await expect(cases.first()).toBeVisible();
  await expect(cases.filter({ hasText: foreign.workCode })).toHaveCount(0);
  await cases.nth(1).click();
  await expect(cases.nth(1)).toBeChecked();
  const field = page.getByLabel('关联的CASE号');
  const code = await field.inputValue();
  await expect(cases.nth(1)).toContainText(code);

  await field.fill('YC1');
  await tap(page, '提交');
  await expect(page.getByText('CASE不存在')).toBeVisible();
  await field.fill(canceled.workCode);
  await tap(page, '提交');
  await expect(page.getByText('该CASE已取消')).toBeVisible();
  await field.fill(foreign.workCode);
  await tap(page, '提交');
  await expect(page.getByText('该CASE不属于报修客户')).toBeVisible();
  await expect(cases.nth(1)).toBeChecked();
  await field.fill(code);
  // What never arrived isn't taken for another step of his.
  await page.route(
    '**/associateCaseSubmit',
    (route) => {
      repair.traces.unshift(trace('预约', '黄志刚', Date.now()));
      return route.abort();
    },
    { times: 1 },
  );
  await tap(page, '提交');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('关联CASE成功～')).toBeVisible();
  expect(repair.caseId).toBe(code);
});

test('the bank with its own system has numbers and lists of its own', async ({
  page,
  signInAs,
}) => {
  const mine = repairs.filter((one) => one.workStatus === TO_ASSIGN && one.manager === '1007');
  const count = mine.filter(({ serviceId }) => serviceId === '1').length;
  await signInAs('赵磊');
  await page.goto('/home/wendro');
  await tap(page, 'Orvb报修');
  const tile = page.locator('app-kl-orvb-home').getByRole('button', { name: '派单' });
  await expect(tile.locator('ion-badge')).toHaveText(`${count}`);
  const counted: string[] = [];
  page.on('request', (request) => counted.push(...(/[a-z]+-stat/.exec(request.url()) ?? [])));
  await tile.click();
  const group = page.locator('app-wendro-menu-group');
  await expect(group.getByText(`待派单\u00a0(${count})`)).toBeVisible();
  await group.getByText('ATM 报修单').click();
  const cards = page.locator('app-kl-repair-list ion-card');
  await expect(cards).toHaveCount(count);
  // The menu shows what its home has counted.
  expect(counted).toEqual([]);
  await cards.first().click();
  await expect(page).toHaveURL(/repair-view\/orvb/);

  // After a step they are right, also when the user only goes back.
  await tap(page, '退单');
  await choose(page, '退单原因', '重复报修');
  await tap(page, '确定');
  await page.getByLabel('退单意见').fill('重复');
  await tap(page, '提交');
  await expect(page.getByText('退单成功～')).toBeVisible();
  await page.goBack();
  await expect(page.locator('app-repair-head')).toContainText('已退单');
  await page.goBack();
  await expect(cards).toHaveCount(count - 1);
  await page.goBack();
  await expect(group.getByText(`待派单\u00a0(${count - 1})`)).toBeVisible();
});

test('what the bank did not take is corrected and sent again', async ({ page, signInAs }) => {
  const [send, next] = failedSends;
  await signInAs('赵磊');
  await page.goto('/kl/orvb/bxsend-create-fail/list');
  await page.getByText(`${send.facAppNo}`).click();
  await tap(page, '提交');
  await expect(page.getByText('终端号:为必填项')).toBeVisible();
  const terminal = page.getByLabel('终端号', { exact: true });
  // What is asked after the refusal is only answered when the record is gone.
  let answer = () => {};
  const isGone = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/modBxSendCreateFail', (route) => isGone.then(() => route.continue()));
  await terminal.fill('A5701001A5701001');
  await tap(page, '提交');
  await expect(page.getByText('长度(当前16)需小于等于15').first()).toBeVisible();
  await terminal.fill('A1');
  await tap(page, '提交');
  await expect(page.getByText('银行系统：终端号不存在')).toBeVisible();

  await terminal.fill('A5701001');
  await loseAnswer(page, '**/modBxSendCreateFailSubmit');
  await tap(page, '提交');
  await expect(page.getByText('补录失败列表(27)')).toBeVisible();
  expect(failedSends).not.toContain(send);
  const late = page.waitForResponse('**/modBxSendCreateFail');
  answer();
  await late;
  await page.getByText(`${next.facAppNo}`).click();
  await expect(terminal).toBeVisible();
  // Not later, when it would be gone.
  expect(await page.getByText('该记录不存在').count()).toBe(0);
});
