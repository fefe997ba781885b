import type { Page } from '@playwright/test';
import { resetRecords } from '../gateway/records.ts';
import { hour } from '../gateway/world/days.ts';
import { matters } from '../gateway/world/office.ts';
import { stockFor } from '../gateway/world/stock.ts';
import { sentWares, wareApplies, type WareApply } from '../gateway/world/ware-applies.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { WareApplyStatus } from '../src/app/warehouse/ware-apply.ts';
import { choose, chooseNow, expect, headersOf, leaveApp, loseAnswer, tap, test } from './app.ts';

const { REQUEST_WAIT_APPROVE, REQUEST_NOT_APPROVED, REQUEST_CANCEL } = WareApplyStatus;
const engineer = '1001';
const photo = 'gateway/world/pictures/part.jpg';

function openWork() {
  const found = works.find(
    (one) =>
      one.workStatus === WorkStatus.IN_SERVICE &&
      one.engineer === engineer &&
      one.serviceCorp === '3' &&
      one.demanderCorp === '1',
  );
  if (!found) throw new Error('no order in service');
  return found;
}

function applyIn(requestStatus: number): WareApply {
  const found = wareApplies.find(
    (one) => one.requestStatus === requestStatus && one.requester === engineer,
  );
  if (!found) throw new Error(`no request in ${requestStatus}`);
  return found;
}

/** The stepper of a ware, by its place in the list. */
function stepper(page: Page, place: number) {
  return page.locator('app-ware-apply-add app-ware-row').nth(place);
}

test('parts are asked for, sent, and signed for with a photo', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const { workId, checkWorkCode } = openWork();
  const before = wareApplies.length;
  await page.goto(`/wendro/work-detail?workId=${workId}`);
  await tap(page, '物料申请');
  await expect(page.getByText('暂未选物料')).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('申请的物料清单不能为空！')).toBeVisible();

  // The central store has some of these two wares.
  await stepper(page, 0).getByRole('button', { name: '增加' }).click();
  await stepper(page, 4).getByLabel('数量').fill('2');
  await tap(page, /已选物料/);
  const dialog = page.locator('app-ware-apply-checked');
  await expect(dialog.locator('app-ware-row')).toHaveCount(2);
  await dialog.getByRole('button', { name: '提交' }).click();
  await expect(page.getByText(/申请理由必填！/)).toBeVisible();
  await expect(dialog).toBeHidden();
  await page.getByLabel('申请原因').fill('现场无备件');
  await leaveApp(page);
  await page.reload();
  await expect(page.getByLabel('申请原因')).toHaveValue('现场无备件');

  await tap(page, '提交');
  await expect(page.getByText('物料申请成功！')).toBeVisible();
  await expect(page.locator('app-work-detail')).toContainText(checkWorkCode);
  expect(wareApplies).toHaveLength(before + 1);
  const apply = wareApplies[before];
  expect(apply.lines.map(({ qty }) => qty)).toEqual([1, 2]);

  await page.locator('app-work-detail').getByRole('button', { name: '[查看]' }).first().click();
  await page.getByRole('button', { name: checkWorkCode }).first().click();
  const view = page.locator('app-wware-apply-view');
  await expect(view.locator('ion-segment-button')).toHaveText(['申请明细']);
  matters['wareReview'].decide(apply.id, '通过');
  matters['wareConsign'].decide(apply.id, '发货');
  await page.reload();
  await view.locator('ion-segment-button', { hasText: '签收明细' }).click();
  await view.getByRole('button', { name: '收货' }).first().click();

  await tap(page, '提交');
  await expect(page.getByText('物料状态:为必填项')).toBeVisible();
  await choose(page, '物料状态', '漏发');
  await page.getByLabel('特殊情况描述').fill('箱内缺一件');
  await tap(page, '提交');
  await expect(page.getByText('物料状态漏发时开箱照片不能为空')).toBeVisible();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('开箱照片', { exact: true }).click();
  await (await chooser).setFiles(photo);
  await expect(page.getByAltText('开箱照片')).toBeVisible();
  const look = '**/ware-apply/view/*';
  await page.route('**/ware-apply/receive', async (route) => {
    await page.route(look, (again) => again.abort());
    await route.continue();
  });
  await tap(page, '提交');
  await expect(page.getByText('物料收货成功！')).toBeVisible();
  // Until the answer is there, nobody signs for the same piece again.
  await expect(view.getByRole('button', { name: '收货' })).toHaveCount(0);
  await page.unroute(look);
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(view.getByRole('button', { name: '收货' })).toHaveCount(1);

  await view.getByRole('button', { name: '[查看]' }).click();
  const signed = page.locator('app-ware-apply-signinfo');
  await expect(signed).toContainText('箱内缺一件');
  await expect(signed.getByAltText('照片')).toBeVisible();
  expect(sentWares.filter(({ applyId }) => applyId === apply.id)[0]).toMatchObject({
    signer: engineer,
    status: 99,
  });
});

test('what was done after a request for parts is told only when it has arrived', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto(`/wendro/work-detail?workId=${openWork().workId}`);
  await tap(page, '物料申请');
  await stepper(page, 0).getByRole('button', { name: '增加' }).click();
  await page.getByLabel('申请原因').fill('现场无备件');
  // The order's page doesn't learn that the request stands in its history.
  const order = '**/work-request/detail/*';
  await page.route(order, (route) => route.abort());
  await tap(page, '提交');
  await expect(page.getByText('物料申请成功！')).toBeVisible();

  await tap(page, '更多操作');
  await tap(page, '工单延期');
  await page.getByLabel('延期原因').fill('备件未到');
  await page.clock.setSystemTime(Date.now() + hour);
  await chooseNow(page, '请选择延期时间');
  await page.unroute(order);
  await page.route('**/work-delay/delay', (route) => route.abort());
  await tap(page, '确定');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
});

test('what arrived in good order can be fitted for that work order', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const sent = sentWares.find(({ signer, applyId }) => {
    return !signer && wareApplies[Number(applyId) - 1].receiver === engineer;
  });
  const apply = wareApplies[Number(sent?.applyId) - 1];
  const stocked = () =>
    stockFor('3', apply.workId).filter(({ workId }) => workId === apply.workId).length;
  const before = stocked();
  await page.goto(`/wms/ware-apply-receive?mainId=${apply.id}&detailIdList=${sent?.id}`);
  await choose(page, '物料状态', '良品');
  await tap(page, '提交');
  await expect(page.locator('app-wware-apply-view')).toContainText(/部分签收|全部签收/);
  expect(stocked()).toBe(before + 1);
});

test('a refused request is changed and waits again, or is withdrawn', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const refused = applyIn(REQUEST_NOT_APPROVED);
  const view = page.locator('app-wware-apply-view');
  await page.goto(`/wms/ware-apply-view?id=${refused.id}`);
  await tap(page, '修改申请');
  await expect(stepper(page, 0).getByLabel('数量')).toHaveValue(`${refused.lines[0].qty}`);
  await stepper(page, 0).getByRole('button', { name: '增加' }).click();
  await tap(page, '提交');
  await expect(page.getByText('物料申请修改成功等待审核！')).toBeVisible();
  await expect(view.locator('.state')).toHaveText('待客服审核');
  expect(refused).toMatchObject({ requestStatus: REQUEST_WAIT_APPROVE, lines: [{ qty: 3 }, {}] });
  await expect(view.getByRole('button', { name: '修改申请' })).toBeHidden();

  await tap(page, '取消申请');
  await tap(page, '取消');
  expect(refused.requestStatus).toBe(REQUEST_WAIT_APPROVE);
  await tap(page, '取消申请');
  await tap(page, '确定');
  await expect(page.getByText('取消申请成功！')).toBeVisible();
  await expect(view.locator('.state')).toHaveText('取消申请');
});

test('leaving the choice of a depot changes nothing; another depot brings its people and wares', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const before = wareApplies.length;
  await page.goto(`/wms/ware-apply-add?workId=${openWork().workId}`);
  const address = page.getByLabel('详细地址');
  await address.fill('延安路 88 号');
  const depot = page.locator('app-picker-row', { hasText: '收货库房' });
  await depot.click();
  await tap(page, '取消');
  await expect(page.locator('app-select-depot')).toBeHidden();
  await expect(address).toHaveValue('延安路 88 号');
  await expect(page.getByText('暂未选物料')).toBeVisible();

  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/define-depot/503', async (route) => {
    await held;
    await route.continue();
  });
  await page.route('**/define-depot/503', (route) => route.abort(), { times: 1 });
  await depot.click();
  const picker = page.locator('app-select-depot');
  await picker.getByRole('searchbox').fill('滨江备件');
  await picker.getByText('杭州滨江备件库').click();
  await tap(page, '确定');
  await expect(page.getByText('网络异常')).toBeVisible();
  // The address on the screen still is that of the depot before.
  await tap(page, /已选物料/);
  await tap(page.locator('app-ware-apply-checked'), '提交');
  release();
  await expect(page.getByText('收货信息和物料已更新，请核对后再提交')).toBeVisible();
  await expect(address).toHaveValue('江南大道 3588 号恒生大厦 2 层');
  await expect(page.locator('app-picker-row', { hasText: '收货人' })).toContainText('刘洋');
  await expect(page.getByText(/已选物料/)).toBeVisible();
  expect(wareApplies).toHaveLength(before);
});

for (const [refused, address, chosen] of [
  ['define-depot/503', '庆春东路', '已选物料'],
  ['get-depot-ware?*', '江南大道', '暂未选物料'],
]) {
  test(`what a depot tells counts though the server refuses ${refused}`, async ({
    page,
    signInAs,
  }) => {
    await signInAs('李伟');
    await page.goto(`/wms/ware-apply-add?workId=${openWork().workId}`);
    await page.getByLabel('申请原因').fill('现场无备件');
    const refusal = { json: { code: 1, msg: '系统繁忙', data: null } };
    await page.route(`**/${refused}`, (route) => route.fulfill(refusal));
    await page.locator('app-picker-row', { hasText: '收货库房' }).click();
    await expect(page.getByRole('dialog', { name: '选择物料库房' })).toBeVisible();
    const picker = page.locator('app-select-depot');
    await picker.getByRole('searchbox').fill('滨江备件');
    await picker.getByText('杭州滨江备件库').click();
    await tap(page, '确定');
    await expect(page.getByText('系统繁忙')).toBeVisible();
    await expect(page.getByRole('button', { name: chosen })).toBeVisible();
    await expect(page.getByLabel('详细地址')).toHaveValue(new RegExp(address));
    await stepper(page, 0).getByRole('button', { name: '增加' }).click();
    await tap(page, '提交');
    await expect(page.getByText('物料申请成功！')).toBeVisible();
    expect(wareApplies.at(-1)).toMatchObject({ receiveDepotId: '503' });
  });
}

test('the list is narrowed, and a filter that was left counts only once it is confirmed', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const rows = page.locator('app-ware-apply-list vek-ware-apply-item');
  await page.goto('/wms/ware-apply-list');
  await expect(rows).toHaveCount(20);
  await tap(page, '筛选');
  await choose(page, '申请状态', '取消申请');
  await tap(page, '返回');
  await expect(page.locator('app-ware-apply-list-filter')).toBeHidden();
  await expect(rows).toHaveCount(20);

  const own = wareApplies.filter(({ requester, receiver }) =>
    [requester, receiver].includes(engineer),
  );
  const withdrawn = own.filter(({ requestStatus }) => requestStatus === REQUEST_CANCEL);
  await tap(page, '筛选');
  await tap(page, '查询');
  await expect(rows).toHaveCount(withdrawn.length);
  await expect(rows.locator('.state')).toHaveText(withdrawn.map(() => '取消申请'));
  await tap(page, '筛选');
  await tap(page, '重置');
  await tap(page, '查询');
  await expect(rows).toHaveCount(20);

  await loseAnswer(page, '**/define-demander-corp/list');
  await tap(page, '筛选');
  await page.locator('app-filter-row', { hasText: '委托商' }).click();
  await page.locator('ion-popover').getByText('东海银行杭州分行').click();
  const asked = page.waitForRequest('**/ware-apply/query');
  await tap(page, '查询');
  expect((await asked).postDataJSON()).toMatchObject({ demanderCorp: '1' });
});

test('no address of the view withdraws a request', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const open = applyIn(REQUEST_WAIT_APPROVE);
  await page.goto(`/wms/ware-apply-view?id=../cancel/${open.id}`);
  await expect(page.getByText('加载失败')).toBeVisible();
  expect(open.requestStatus).toBe(REQUEST_WAIT_APPROVE);
});

test('the server lets nobody else change or sign for a request', async ({ gateway }) => {
  resetRecords();
  const refused = applyIn(REQUEST_NOT_APPROVED);
  const sent = sentWares.find(({ signer }) => !signer);
  const apply = wareApplies.find(({ id }) => id === sent?.applyId);
  const receipt = { mainId: apply?.id, detailIdList: sent?.id, status: '1', fileIdList: [] };
  const other = apply?.receiver === engineer ? '刘洋' : '李伟';
  const root = '/api/wms/ware-apply';
  const calls: [userName: string, path: string, body: object | undefined, answer: string][] = [
    ['刘洋', `${root}/cancel/${refused.id}`, undefined, '只有申请人才能进行此操作！'],
    ['刘洋', `${root}/editSubmit`, { id: refused.id }, '只有申请人才能进行此操作！'],
    ['王芳', `${root}/cancel/${refused.id}`, undefined, '您没有物料申请的权限！'],
    ['徐丽', `${root}/view/${refused.id}`, undefined, '工单不存在，或您无权查看该工单！'],
    [other, `${root}/receive`, receipt, '只有收货人才能签收！'],
    ['李伟', `${root}/add`, {}, '工单不存在，或您无权查看该工单！'],
  ];
  for (const [userName, path, body, answer] of calls) {
    const reply = await fetch(gateway.url + path, {
      method: body ? 'POST' : 'GET',
      headers: headersOf(userName),
      body: JSON.stringify(body),
    });
    expect(await reply.json(), `${userName} ${path}`).toMatchObject({ code: 1, msg: answer });
  }
  expect(refused.requestStatus).toBe(REQUEST_NOT_APPROVED);
});
