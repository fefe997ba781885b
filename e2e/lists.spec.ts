import type { Locator, Page } from '@playwright/test';
import { messages } from '../gateway/world/messages.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { expect, goOn, pull, scrollToEnd, tap, test } from './app.ts';

const all = '/wendro/work-list?key=all&title=全部';

function rows(page: Page): Locator {
  return page.locator('.ion-page:not(.ion-page-hidden) > ion-content vek-work-item');
}

/** Leaves so many orders, all of one corporation and with the same contact. */
function keepOrders(count: number): void {
  const kept = works.filter(({ serviceCorp }) => serviceCorp === '3').slice(0, count);
  for (const work of kept) work.contactName = '周敏';
  works.splice(0, works.length, ...kept);
}

async function readToEnd(page: Page, counts: readonly number[]): Promise<void> {
  for (const count of counts) {
    await expect(rows(page)).toHaveCount(count);
    await scrollToEnd(page);
  }
}

test('a list that was read to its end goes on after a pull, a search and a filter', async ({
  page,
  signInAs,
}) => {
  keepOrders(45);
  await signInAs('李伟');
  await page.goto(all);
  const counts = [20, 40, 45];
  await readToEnd(page, counts);
  await pull(page);
  await readToEnd(page, counts);
  await page.getByRole('searchbox').fill('周敏');
  await tap(page, '搜索');
  await readToEnd(page, counts);
  await tap(page, '筛选');
  await tap(page, '查询');
  await readToEnd(page, counts);
});

test('a directory of hundreds is drawn as far as the user has come, and searched whole', async ({
  page,
  signInAs,
}) => {
  const people = Array.from({ length: 300 }, (_, index) => ({
    nickname: `员工${index}`,
    mobile: `${13_900_000_000 + index}`,
  }));
  const data = { A: people.slice(0, 150), B: people.slice(150) };
  await page.route('**/listColleague', (route) => route.fulfill({ json: { code: 0, data } }));
  await signInAs('李伟');
  await page.goto('/message/contact/colleague');
  const all = page.locator('app-colleague ion-item');
  await expect(all.first()).toBeVisible();
  expect(await all.count()).toBeLessThan(100);
  for (const name of ['员工60', '员工200', '员工299']) {
    await expect(async () => {
      await scrollToEnd(page);
      await expect(page.getByText(name, { exact: true })).toBeAttached({ timeout: 200 });
    }).toPass();
  }
  await page.getByRole('searchbox').fill('员工29');
  await expect(all).toHaveCount(11);
  // The whole list begins again, instead of coming back as long as it was.
  await page.getByRole('searchbox').fill('');
  await expect.poll(() => all.count()).toBeGreaterThan(11);
  expect(await all.count()).toBeLessThan(100);
});

test('a list fills the screen of a tablet that is turned', async ({ page, signInAs }) => {
  keepOrders(45);
  await signInAs('李伟');
  await page.setViewportSize({ width: 1100, height: 800 });
  await page.goto(all);
  await expect(rows(page)).toHaveCount(20);
  await page.setViewportSize({ width: 800, height: 20_000 });
  await expect(rows(page)).toHaveCount(45);
});

test('a tab of the home that was read to its end stops no other one', async ({
  page,
  signInAs,
}) => {
  keepOrders(65);
  const [open, finished] = [works.slice(0, 22), works.slice(22)];
  for (const work of open) {
    Object.assign(work, { workStatus: WorkStatus.TO_CLAIM, engineer: '1001' });
  }
  for (const work of finished) {
    Object.assign(work, { workStatus: WorkStatus.CLOSED, endTime: Date.now() });
  }
  await signInAs('李伟');
  await page.goto('/home/main');
  await readToEnd(page, [20, 22]);
  await page.locator('ion-segment-button', { hasText: '本月完工' }).click();
  await readToEnd(page, [20, 40, 43]);
  await pull(page);
  await readToEnd(page, [20, 40, 43]);
});

test('a list that is opened for something else while it stands in front shows that', async ({
  page,
  signInAs,
}) => {
  keepOrders(45);
  await signInAs('李伟');
  await page.goto(all);
  await expect(rows(page)).toHaveCount(20);
  works.length = 3;
  await goOn(page, '/wendro/work-list?key=all&title=相关');
  await expect(page.locator('app-wendro-list ion-title')).toHaveText(/相关.*\(3\)/);
  await expect(rows(page)).toHaveCount(3);
});

test('a list that was opened without a network comes with it', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.route('**/work-request/query', (route) => route.abort());
  await page.goto(all);
  await expect(page.getByText('加载失败')).toBeVisible();
  await page.unroute('**/work-request/query');
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(rows(page)).toHaveCount(20);
});

for (const [page, userName, address] of [
  ['分配工单', '周敏', '/wendro/dispatch/to-dispatch?demanderCorp=1&workId='],
  ['选择服务网点', '王芳', '/wendro/handle/to-handle?serviceCorp=3&workId='],
]) {
  test(`${page}: the next order starts without a search`, async ({ page, signInAs }) => {
    await signInAs(userName);
    await page.goto(address + works[0].workId);
    const names = page.locator('app-pick-list ion-label, app-branch-cards h2');
    await expect(names).not.toHaveCount(0);
    const count = await names.count();
    const search = page.getByRole('searchbox');
    await search.fill('没有的名称');
    await expect(names).toHaveCount(0);
    await goOn(page, address + works[1].workId);
    await expect(names).toHaveCount(count);
    await expect(search).toHaveValue('');
  });
}

test('a company stays chosen when a pull takes its row away', async ({ page, signInAs }) => {
  const [work] = works.filter(
    ({ workStatus, demanderCorp }) => workStatus === WorkStatus.TO_DISPATCH && demanderCorp === '1',
  );
  await signInAs('周敏');
  await page.goto(`/wendro/dispatch/to-dispatch?demanderCorp=1&workId=${work.workId}`);
  const companies = page.locator('app-pick-list ion-item');
  await expect(companies).toHaveCount(20);
  await scrollToEnd(page);
  await companies.nth(21).click();
  await pull(page);
  await expect(companies).toHaveCount(20);
  await tap(page, '确定');
  await expect(page.getByText('工单已提单成功')).toBeVisible();
  expect(work.serviceCorp).toBe('821');
});

test('whoever scrolls on before a pull has its answer keeps his place', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  await page.goto(`/wendro/dispatch/to-dispatch?demanderCorp=1&workId=${works[0].workId}`);
  const companies = page.locator('app-pick-list ion-item');
  await expect(companies).toHaveCount(20);
  await scrollToEnd(page);
  const row = await companies.nth(21).elementHandle();
  const pulled = page.waitForRequest('**/demander-service/query');
  let answer = () => {};
  const isRead = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/demander-service/query', (route) => isRead.then(() => route.continue()));
  await pull(page);
  await pulled;
  await row?.scrollIntoViewIfNeeded();
  await expect(companies.nth(21)).toBeInViewport();
  answer();
  await expect(page.locator('ion-refresher.refresher-active')).toHaveCount(0);
  expect(await row?.evaluate((element) => element.isConnected)).toBe(true);
});

test('at midnight home and lists ask for the new day, and the messages of today are of yesterday', async ({
  page,
  signInAs,
}) => {
  await page.addInitScript(() => localStorage.setItem('phone', 'ios'));
  await page.clock.install();
  await signInAs('李伟');
  const day = new Date().toLocaleDateString('sv-SE', { timeZone: 'Asia/Shanghai' });
  for (const message of messages) message.senttime = `${day} 18:00:00`;
  await page.goto('/home/message');
  const time = page.locator('app-message ion-note').first();
  await expect(time).toHaveText('18:00');
  await page.getByRole('tab', { name: '首页' }).click();
  await expect(rows(page)).not.toHaveCount(0);
  const passMidnight = async (queryScope: number | string) => {
    const asked = page.waitForRequest(
      (request) => request.postDataJSON()?.queryScope === queryScope,
    );
    await page.clock.fastForward('24:00:00');
    await asked;
  };
  await passMidnight(2);
  await page.getByRole('tab', { name: '消息' }).click();
  await expect(time).toHaveText('昨天');
  await goOn(page, '/wendro/work-list?key=today&queryScope=1');
  await expect(page.locator('app-wendro-list ion-title')).toHaveText(/\(\d+\)/);
  await passMidnight('1');
});

test('a switch to another corporation that fails shows none of its orders', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/home/main');
  await expect(rows(page)).not.toHaveCount(0);
  const before = await rows(page).allTextContents();
  let fail = () => {};
  const pulled = new Promise<void>((resolve) => (fail = resolve));
  await page.route('**/user-right/list', (route) => pulled.then(() => route.abort()), { times: 1 });
  await tap(page, '恒信服务');
  await page.locator('app-select-corp ion-item', { hasText: 'Kelvo服务' }).click();
  await page.keyboard.press('Escape');
  await expect(page.locator('ion-popover')).toHaveCount(0);
  const renewed = page.waitForResponse('**/user/todo/query');
  await pull(page);
  await renewed;
  await expect(rows(page)).toHaveText(before);
  fail();
  await expect(rows(page)).toHaveText(before);
  await expect(page.getByRole('button', { name: '恒信服务' })).toBeVisible();
});
