import type { Page } from '@playwright/test';
import { sessionOf, signIn } from '../gateway/session.ts';
import { corps } from '../gateway/world/corps.ts';
import { users } from '../gateway/world/users.ts';
import { findWorks } from '../gateway/world/work-search.ts';
import { allowStep } from '../gateway/world/work-steps.ts';
import { works } from '../gateway/world/works.ts';
import { expect, goOn, headersOf, scrollToEnd, test } from './app.ts';

const all = '/wendro/work-list?key=all&title=全部';

function rows(page: Page) {
  return page.locator('app-wendro-list vek-work-item');
}

function filterRow(page: Page, name: string) {
  return page.locator('app-wendro-work-filter app-filter-row', { hasText: name });
}

/** The title tells how many orders there are. */
async function expectTotal(page: Page, total: number): Promise<void> {
  await expect(page.locator('app-wendro-list ion-title')).toHaveText(new RegExp(`\\(${total}\\)$`));
}

test('a list goes on at its end, and keeps the place from which an order was opened', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto(all);
  await expect(rows(page)).toHaveCount(20);
  for (const count of [40, 60]) {
    await scrollToEnd(page);
    await expect(rows(page)).toHaveCount(count);
  }
  // Rows out of sight cost nothing: else a thousand would make a slow phone stutter.
  const isDrawn = (row: Element) => row.checkVisibility({ contentVisibilityAuto: true });
  expect(await rows(page).first().evaluate(isDrawn)).toBe(false);
  const opened = rows(page).nth(50);
  const code = /WT\d+/.exec((await opened.textContent()) ?? '')?.[0];
  const work = works.find(({ checkWorkCode }) => checkWorkCode === code);
  await opened.click();
  await expect(page).toHaveURL(/work-detail\?workId=\d+$/);
  if (work) work.contactName = '新联系人';
  // However slow the network is, nothing locks the list. What gets lost comes later.
  let calls = 0;
  await page.route('**/work-request/query', async (route) => {
    await page.locator('app-wendro-list ion-back-button').click({ trial: true });
    await (calls++ ? route.continue() : route.abort());
  });
  await page.goBack();
  await expect(opened).toContainText('新联系人');
  await expect(opened).toBeInViewport();
  await expect(rows(page)).toHaveCount(60);
  const texts = await rows(page).allTextContents();
  expect(new Set(texts).size).toBe(texts.length);
  expect(calls).toBeLessThanOrEqual(3);
});

test('search and filter work together, and a filter that was left changes nothing', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const found = works.filter(
    ({ serviceCorp, contactName }) => serviceCorp === '3' && contactName === '周敏',
  );
  const claimable = found.filter(({ workStatus }) => workStatus === 40);
  expect(claimable.length).toBeGreaterThan(0);

  await page.goto(all);
  // Copied, with the blanks beside it.
  await page.getByRole('searchbox').fill(' 周敏 ');
  await page.getByRole('button', { name: '搜索' }).click();
  await expectTotal(page, found.length);

  await page.getByRole('button', { name: '筛选' }).click();
  await filterRow(page, '设备类型').click();
  await expect(page.getByText('请先选择委托商')).toBeVisible();
  await filterRow(page, '工单状态').click();
  await page.getByRole('button', { name: '待接单' }).click();
  await page.getByRole('button', { name: '查询' }).click();
  await expectTotal(page, claimable.length);

  await page.getByRole('button', { name: '筛选' }).click();
  await filterRow(page, '工单状态').click();
  await page.getByRole('button', { name: '已关闭' }).click();
  await page.getByRole('button', { name: '返回' }).click();
  await expectTotal(page, claimable.length);

  await page.getByRole('button', { name: '筛选' }).click();
  await expect(filterRow(page, '工单状态')).toContainText('待接单,已关闭');
  await page.getByRole('button', { name: '重置' }).click();
  await page.getByRole('button', { name: '查询' }).click();
  await expectTotal(page, found.length);

  await page.getByRole('searchbox').fill('');
  await page.getByRole('searchbox').press('Enter');
  await expectTotal(page, works.filter(({ serviceCorp }) => serviceCorp === '3').length);
});

test('every condition of the filter is picked from what the server offers', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto(all);
  // Whoever needs a list that was lost gets it with his tap.
  await page.route('**/demander/list', (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: '筛选' }).click();

  // Nor does it keep him from choosing again that the work types are still on their way.
  await page.route('**/work-type/list', () => undefined, { times: 2 });
  for (const _ of ['by mistake', 'again']) {
    await filterRow(page, '委托商').click();
    await page.locator('ion-popover').getByText('东海银行杭州分行').click();
    await expect(page.locator('ion-popover')).toHaveCount(0);
  }
  await filterRow(page, '设备类型').click();
  await page.getByRole('button', { name: '自助设备' }).click();
  await page.getByText('自动取款机').click();

  await filterRow(page, '工程师').click();
  const engineers = page.locator('app-wendro-work-filter-engineer-select');
  await expect(engineers.getByRole('button', { name: '确定' })).toBeDisabled();
  await engineers.getByRole('searchbox').fill('李');
  await engineers.getByText('李伟').click();
  await engineers.getByRole('searchbox').fill('');
  await expect(engineers.locator('ion-item')).toHaveCount(0);
  await engineers.getByRole('button', { name: '确定' }).click();

  await filterRow(page, '服务网点').click();
  await page
    .locator('app-wendro-work-filter-service-branch-select')
    .getByText('杭州城东服务站')
    .click();
  await page.getByRole('button', { name: '确定' }).click();
  await filterRow(page, '省份').click();
  await page.getByText('浙江省').click();
  await page.getByRole('button', { name: '确定' }).click();

  const sent = page.waitForRequest('**/work-request/query');
  await page.getByRole('button', { name: '查询' }).click();
  expect((await sent).postDataJSON()).toEqual({
    demanderCorp: '1',
    smallClassId: '512',
    workTypes: '',
    staffs: '1001',
    serviceBranches: '31',
    provinceCode: '33',
    forAssignees: '1',
    pageNum: 1,
    pageSize: 20,
  });
  await expect(rows(page).first()).toContainText('东海银行');
});

test('a corporation that only reports filters among its own orders', async ({ page, signInAs }) => {
  await signInAs('周敏');
  corps[0].deviceUser = 'N';
  await page.goto(all);
  await page.getByRole('button', { name: '筛选' }).click();
  await expect(filterRow(page, '委托商')).toContainText(corps[0].corpName);
});

test('the numbers beside a list are there after a reload, and follow what the user does', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/wendro/menu-group?key=cliam&title=待接单&workStatuses=40');
  const number = page.locator('app-wendro-menu-group ion-note').first();
  await expect(number).toHaveText(/[1-9]/);
  const count = Number(await number.textContent());
  await page.getByText('单次收费类').click();
  await expectTotal(page, count);

  await rows(page).first().click();
  await page.getByRole('button', { name: '更多操作' }).click();
  await page.getByRole('button', { name: '拒绝派工' }).click();
  await page.getByRole('radio', { name: '路程过远' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('拒绝派单成功')).toBeVisible();
  await page.goBack();
  await expectTotal(page, count - 1);
  await page.getByRole('button', { name: '筛选' }).click();
  await expect(page.locator('app-wendro-work-filter')).toBeVisible();
  await page.goBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(number).toHaveText(`${count - 1}`);

  // A list that was chosen elsewhere has counted none of these.
  await page.goto('/kl/orvb/home');
  await page.getByText('全部', { exact: true }).click();
  await expect(page).toHaveURL(/orvb\/menu-group/);
  await goOn(page, '/wendro/menu-group?key=cliam&title=待接单&workStatuses=40');
  await expect(number).toHaveText(`${count - 1}`);
});

test('the orders of one device', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const [{ deviceId }] = works;
  await page.goto(`/wendro/work-list/device?deviceId=${deviceId}&title=工单信息`);
  const count = works.filter(
    (work) => work.deviceId === deviceId && work.serviceCorp === '3',
  ).length;
  await expectTotal(page, count);
  await expect(page.getByRole('searchbox')).toHaveCount(0);
});

test('an engineer is asked to mend only what he can mend', () => {
  const headers = headersOf('李伟');
  const session = sessionOf(headers['Authorization'], headers['Common-Params']);
  if (!session) throw new Error('not signed in');
  const unfinished = findWorks(session, 'user', { filesStatus: '2' });
  expect(unfinished.length).toBeGreaterThan(0);
  for (const { workId } of unfinished) {
    expect(allowStep(session, workId, 'supplementFiles').work.serviceMode).toBe(1);
  }
});

test('nobody reads the orders of a corporation that is not his', async ({ gateway, request }) => {
  const [user] = users.filter(({ userName }) => userName === '周敏');
  const { access_token } = signIn(user);
  const totals = ['1', '3'].map(async (corpId) => {
    const reply = await request.post(`${gateway.url}/api/wendro/work-request/query`, {
      headers: {
        Authorization: `Bearer ${access_token}`,
        'Common-Params': JSON.stringify({ corpId }),
      },
      data: {},
    });
    return (await reply.json()).data.total as number;
  });
  expect(await Promise.all(totals)).toEqual([expect.any(Number), 0]);
  expect(await totals[0]).toBeGreaterThan(0);
});
