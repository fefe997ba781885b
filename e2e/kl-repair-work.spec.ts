import type { Page } from '@playwright/test';
import { repairs, type Repair } from '../gateway/world/kl-repairs.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { chooseNow, expect, headersOf, loseAnswer, tap, test } from './app.ts';

const { TO_ASSIGN, TO_CLAIM, TO_SIGN } = WorkStatus;

/** A request of 孙丽娟's station: a new one, or one that was dispatched to 黄志刚. */
function requestIn(workStatus: number, isBooked = false): Repair {
  const found = repairs.find(({ depotId, orders: [order], ...one }) => {
    const isIt = workStatus === TO_ASSIGN ? !order : order?.executor === '1012';
    return (
      isIt &&
      depotId === '36' &&
      one.workStatus === workStatus &&
      !!order?.reserveDateTime === isBooked
    );
  });
  if (!found) throw new Error(`no request in ${workStatus}`);
  return found;
}

function open(page: Page, screen: string, { id: repairId, serviceId, orders }: Repair) {
  const workOrderId = orders.at(-1)?.workOrderId ?? '';
  const query = new URLSearchParams({ repairId, serviceId, workOrderId });
  return page.goto(`/kl/work/${screen}?${query}`);
}

function selectTab(page: Page, name: string): Promise<void> {
  return page.locator('ion-segment-button:visible', { hasText: name }).click();
}

test('a new request is dispatched, accepted and booked', async ({ page, signInAs }) => {
  const repair = requestIn(TO_ASSIGN);
  const find = async (state: string) => {
    await page.goto('/kl/work/repair-list?key=all&title=全部');
    await page.getByRole('searchbox').fill(repair.id);
    await page.getByRole('searchbox').press('Enter');
    await page.locator('app-kl-repair-list').getByText(repair.id).click();
    await expect(page.locator('app-repair-head')).toContainText(state);
  };

  await signInAs('孙丽娟');
  await find('待派单');
  await tap(page, '派工');
  await tap(page, '提交');
  await expect(page.locator('ion-toast', { hasText: '工程师不能为空' })).toBeVisible();
  await page.getByText('工程师', { exact: true }).click();
  await page.locator('app-kl-lookup-picker').getByText('黄志刚').click();
  await page.getByLabel('任务描述').fill('带上<A1>备件\n先联系网点');
  await tap(page, '提交');
  await expect(page.getByText('派单成功～')).toBeVisible();
  await tap(page, '查看报修单');
  await expect(page.locator('app-repair-head')).toContainText('待接单');

  await signInAs('黄志刚');
  await find('待接单');
  await tap(page, '接受');
  await expect(page.getByText('接受派工成功～')).toBeVisible();
  await page.goBack();
  await tap(page, '预约');
  await chooseNow(page, '预约时间');
  await page.getByText('行方原因长时间预约').click();
  await tap(page, '提交');
  await expect(page.getByText('预约成功～')).toBeVisible();
  await tap(page, '查看报修单');
  await expect(page.getByRole('button', { name: '重新预约' })).toBeVisible();

  await selectTab(page, '派工记录');
  await tap(page, '查看工单');
  const rows = page.locator('app-work-view');
  await expect(rows).toContainText('带上<A1>备件');
  await expect(rows).toContainText(repair.orders[0].reserveDateTime);
  expect(repair).toMatchObject({ workStatus: TO_SIGN, orders: [{ isBankPreLongTime: 'Y' }] });
  expect(repair.traces.map(({ type }) => type)).toEqual(['预约', '接受派工', '派工', '报修']);
});

test('a cross-station order goes to the other engineer alone', async ({ page, signInAs }) => {
  const repair = requestIn(TO_ASSIGN);
  await signInAs('孙丽娟');
  await open(page, 'work-add', repair);
  await page.getByText('工程师', { exact: true }).click();
  await page.locator('app-kl-lookup-picker').getByText('黄志刚').click();
  await page.getByText('其他部门工程师(用于跨服务站维护)').click();
  await tap(page, '提交');
  await expect(page.locator('ion-toast', { hasText: '其他部门工程师不能为空' })).toBeVisible();
  await page.getByText('其他部门工程师', { exact: true }).click();
  const picker = page.locator('app-kl-lookup-picker');
  await picker.getByRole('searchbox').fill('李伟');
  await picker.getByText('李伟').click();
  const request = page.waitForRequest('**/addWorkOrderSubmit');
  await tap(page, '提交');
  await expect(page.getByText('派单成功～')).toBeVisible();
  expect((await request).postDataJSON()).toMatchObject({
    executorTemp: '',
    executorName: '',
    executor: '1001',
    otherExecutor: '1001',
    isOtherExecutor: 'Y',
    isBankPreLongTime: 'N',
  });
  expect(repair.orders).toMatchObject([{ executor: '1001', isOtherExecutor: 'Y' }]);
});

test('who reported a fault must be known before anybody is sent', async ({ page, signInAs }) => {
  const repair = repairs.find(({ bankCode }) => !bankCode);
  if (!repair) throw new Error('no request without a customer');
  await signInAs('孙丽娟');
  // What isn't there yet isn't missing.
  await page.route('**/workorder/addWorkOrder', async (route) => {
    await expect(page.getByRole('button', { name: '提交' })).toBeDisabled();
    await route.fallback();
  });
  await open(page, 'work-add', repair);
  await page.getByText('网点名称').click();
  await expect(page.getByText('报修客户为空,请先转处理!')).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('【客户名称】不能为空，请先转处理:为必填项')).toBeVisible();
});

const reasons = [
  ['孙丽娟', 'work-cancel', TO_CLAIM, '取消派工理由', '取消派工理由', '取消派工成功', 50],
  ['黄志刚', 'work-refuse', TO_CLAIM, '不接受理由', '不接受理由', '不接受派工成功', 40],
  ['黄志刚', 'return-manager', TO_SIGN, '退回理由', '退单理由', '退回主管成功', 60],
] as const;

for (const [user, screen, state, label, asked, result, orderStatus] of reasons) {
  test(`${screen} asks for a reason, and gives the request back`, async ({ page, signInAs }) => {
    const repair = requestIn(state);
    const [order] = repair.orders;
    await signInAs(user);
    await open(page, screen, repair);
    await tap(page, '提交');
    await expect(page.locator('ion-toast', { hasText: `${asked}:为必填项` })).toBeVisible();

    const note = page.getByLabel(label);
    await note.fill('忙'.repeat(101));
    if (screen !== 'work-cancel') {
      await tap(page, '提交');
      await expect(page.getByText('长度(当前101)需小于等于100').first()).toBeVisible();
      await note.fill('忙'.repeat(100));
    }
    // The server takes it, and the app learns so from the request itself.
    await loseAnswer(page, '**/workorder/*Submit');
    await tap(page, '提交');
    await expect(page.getByText(`${result}～`)).toBeVisible();
    expect(order).toMatchObject({
      workStatus: orderStatus,
      refuseNote: expect.stringMatching(/^忙+$/),
    });
    expect(repair.workStatus).toBe(TO_ASSIGN);
    expect(repair.traces.filter(({ content }) => content.startsWith('忙忙'))).toHaveLength(1);
  });
}

test('a refused form is filled in when it is opened again for what has changed', async ({
  page,
  signInAs,
}) => {
  const repair = requestIn(TO_CLAIM);
  await signInAs('孙丽娟');
  await open(page, 'repair-view/orvb', repair);
  await selectTab(page, '派工记录');
  await tap(page, '取消派工');
  const reason = page.getByLabel('取消派工理由');
  await reason.fill('重复');
  repair.orders[0].modTime = 'newer';
  for (let taps = 0; taps < 2; taps++) {
    const reply = page.waitForResponse('**/activeEndWorkOrderSubmit');
    await tap(page, '提交');
    expect(await (await reply).json()).toMatchObject({ msg: expect.stringContaining('已有变化') });
  }
  expect(repair.workStatus).toBe(TO_CLAIM);
  await page.goBack();
  await tap(page, '取消派工');
  await expect(reason).toHaveValue('重复');
  await tap(page, '提交');
  await expect(page.getByText('取消派工成功～')).toBeVisible();
});

test('an engineer who is sent again accepts again', async ({ page, signInAs, request }) => {
  const repair = requestIn(TO_CLAIM);
  const send = async (step: string, data: object) => {
    const headers = headersOf('孙丽娟');
    const reply = await request.post(`/api/wendro/kl/workorder/${step}`, { headers, data });
    return (await reply.json()).data;
  };
  await signInAs('黄志刚');
  await open(page, 'repair-view/orvb', repair);
  await page.route('**/acceptWorkOrderSubmit', (route) => route.abort(), { times: 1 });
  await tap(page, '接受');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await tap(page, '不接受');
  await page.getByLabel('不接受理由').fill('忙');
  // His manager is quicker, and sends him once more while he is reading the result.
  await tap(page, '提交');
  await expect(page.getByText('不接受派工成功～')).toBeVisible();
  const { workOrderDto, modTime } = await send('addWorkOrder', { repairId: repair.id });
  const order = { ...workOrderDto, executor: '1012', faultRepairId: repair.id, modTime };
  await send('addWorkOrderSubmit', order);
  await page.goBack();
  await tap(page, '接受');
  await expect(page.getByText('接受派工成功～')).toBeVisible();
  expect(repair.workStatus).toBe(TO_SIGN);
});

test('who is sent belongs to the station that has the request by now', async ({
  page,
  signInAs,
}) => {
  const repair = requestIn(TO_ASSIGN);
  await signInAs('孙丽娟');
  await open(page, 'work-add', repair);
  await page.getByText('工程师', { exact: true }).click();
  const picker = page.locator('app-kl-lookup-picker');
  await picker.getByText('黄志刚').click();
  // On her other phone she has turned it over.
  Object.assign(repair, { depotId: '37', modTime: 'newer' });
  await tap(page, '提交');
  await expect(page.locator('app-work-refuse')).toContainText('Kelvo舟山服务站');
  await page.getByText('工程师', { exact: true }).click();
  await picker.getByText('何少波').click();
  await tap(page, '提交');
  await expect(page.getByText('派单成功～')).toBeVisible();
});

test('an order can also be accepted where it is read', async ({ page, signInAs }) => {
  const repair = requestIn(TO_CLAIM);
  await signInAs('黄志刚');
  await open(page, 'work-accept', repair);
  await expect(page.locator('app-work-accept')).toContainText(`${repair.orders[0].taskNote}`);
  const later = ['添加处理记录', '添加CASE'].map((name) => page.getByRole('button', { name }));
  for (const button of later) await expect(button).toBeDisabled();
  await tap(page, '接受');
  await expect(page.getByText('接受派工成功～')).toBeVisible();
  expect(repair.workStatus).toBe(TO_SIGN);
  await open(page, 'work-accept', repair);
  for (const button of later) await expect(button).toBeEnabled();
});

test('a visit is moved, for a reason, from what the engineer has seen', async ({
  page,
  signInAs,
}) => {
  const repair = requestIn(TO_SIGN, true);
  const order = repair.orders[0];
  await signInAs('黄志刚');
  await open(page, 'repair-view/orvb', repair);
  await tap(page, '重新预约');
  const earlier = page.locator('app-read-row');
  await expect(earlier).toContainText(order.reserveDateTime);
  await tap(page, '提交');
  await expect(page.locator('ion-toast', { hasText: '重新预约原因:为必填项' })).toBeVisible();
  await page.getByLabel('重新预约原因').fill('网点停电');

  // What somebody else has changed meanwhile is told; the form stays as it was, and can be sent so.
  const seen = order.reserveDateTime;
  const changed = { modTime: 'newer', reserveDateTime: '2027-03-04 09:30' };
  Object.assign(order, changed);
  await tap(page, '提交');
  await expect(page.getByText('已有变化')).toBeVisible();
  await expect(earlier).toContainText(changed.reserveDateTime);
  const booking = page.locator('app-date-time-row', { hasText: '重新预约时间' });
  await expect(booking).toContainText(seen);
  await expect(booking).toContainText(`他人已改为“${changed.reserveDateTime}”`);
  await tap(page, '提交');
  await expect(page.getByText('重新预约成功～')).toBeVisible();
  expect(order).toMatchObject({ reserveDateTime: seen, reNewPreNote: '网点停电' });

  // The request behind it knows, whichever way the user goes on.
  await page.goBack();
  await selectTab(page, '跟踪记录');
  await expect(page.locator('app-repair-view-orvb, app-repair-view-vrl')).toContainText('网点停电');
});

test('a work order leads to its request and to the CASE', async ({ page, signInAs }) => {
  const repair = repairs.find(({ caseId, serviceId }) => caseId && serviceId === '2');
  if (!repair) throw new Error('no request with a CASE');
  await signInAs(repair.depotId === '36' ? '黄志刚' : '李伟');
  await open(page, 'work-view/vrl', repair);
  const view = page.locator('app-work-view');
  await selectTab(page, '关联的故障报修');
  await expect(view).toContainText('预警信息');
  await view.getByText(repair.id).last().click();
  await expect(page).toHaveURL(new RegExp(`repair-view/vrl.*${repair.id}`));
  await page.locator('app-repair-view-orvb ion-back-button').click();
  await selectTab(page, '工单详情');
  await view.getByText(`${repair.caseId}`).click();
  await expect(page).toHaveURL(new RegExp(`case-detail.*${repair.caseId}`));
});
