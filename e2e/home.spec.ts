import type { Page, Route } from '@playwright/test';
import { friendships } from '../gateway/world/friends.ts';
import { cases } from '../gateway/world/kl-cases.ts';
import { repairs } from '../gateway/world/kl-repairs.ts';
import { messages, type Message } from '../gateway/world/messages.ts';
import { users } from '../gateway/world/users.ts';
import { expect, loseAnswer, pull, test } from './app.ts';

declare function mockMessage(extras: object): void;

function tab(page: Page, name: string) {
  return page.getByRole('tab', { name });
}

function tile(page: Page, name: string) {
  return page.locator('app-wendro .tiles button', { has: page.getByText(name, { exact: true }) });
}

for (const [userName, tiles] of [
  [
    '李伟',
    ['接单', '签到', '服务中', '照片上传', '填写费用', '不通过', '技术支持', '处理中', '关注工单'],
  ],
  ['王芳', ['分配', '派单', '处理中', '关注工单']],
  ['周敏', ['提单', '关注工单']],
] as const) {
  test(`${userName}: the numbers on the workbench are those of the lists behind`, async ({
    page,
    signInAs,
  }) => {
    await signInAs(userName);
    await page.goto('/home/wendro');
    const counted = page.locator('app-wendro .tiles button:has(ion-badge) span');
    await expect(counted).toHaveText([...tiles]);
    for (const name of tiles) {
      const number = await tile(page, name).locator('ion-badge').textContent();
      await tile(page, name).click();
      const list = page.locator('app-wendro-list');
      await expect(list.locator('ion-title')).toContainText(`(${number})`);
      await page.goBack();
      await expect(list).toBeHidden();
    }
  });
}

test('another corporation brings its own lists, rights and numbers', async ({ page, signInAs }) => {
  const engineer = '1001';
  await signInAs('李伟');
  await page.goto('/home');
  await tab(page, '工作台').click();
  await expect(tile(page, '接单')).toBeVisible();
  await expect(tile(page, '提单')).toBeHidden();
  await tab(page, '首页').click();
  await page.locator('ion-segment-button', { hasText: '今日完工' }).click();

  await page.getByRole('button', { name: '恒信服务' }).click();
  await page.getByRole('searchbox').fill('Kelvof');
  const corps = page.locator('app-select-corp ion-item');
  await expect(corps).toHaveText(['Kelvo服务']);
  await page.getByRole('searchbox').fill('');
  // Nobody is moved without his rights there.
  await page.route('**/user-right/list', (route) => route.abort(), { times: 1 });
  await corps.last().click();
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(page.locator('app-main ion-header')).toContainText('恒信服务');
  await expect(tile(page, '接单')).toHaveCount(1);
  // Whoever closes the list before they come stays where he is.
  const late = page.waitForResponse('**/user-right/list');
  const close = async (route: Route) => {
    await page.mouse.click(200, 800);
    await expect(corps).toHaveCount(0);
    await route.continue();
  };
  await page.route('**/user-right/list', close, { times: 1 });
  await corps.last().click();
  await (await late).finished();
  await page.getByRole('button', { name: '恒信服务' }).click();
  // While the rights are on their way, a second tap does nothing.
  await page.route('**/user-right/list', async (route) => {
    await corps.first().click();
    await route.continue();
  });
  await corps.last().click();
  await expect(page.getByRole('tab', { name: '待处理', selected: true })).toBeVisible();
  await expect(page.locator('app-main')).toContainText('Kelvo杭州服务站');
  await tab(page, '工作台').click();
  await expect(tile(page, '未审核CASE')).toBeVisible();
  await tile(page, '签到').click();
  const group = page.locator('app-wendro-menu-group');
  // A request that has become a CASE is counted as that.
  const ownRepairs = repairs.filter(
    ({ workStatus, orders, caseId }) =>
      workStatus === 50 && orders.at(-1)?.executor === engineer && !caseId,
  );
  const ownCases = cases.filter(
    ({ workStatus, engineers }) => workStatus === 50 && engineers.split(',').includes(engineer),
  );
  await expect(group.locator('ion-note')).toHaveText([
    /\d+/,
    `${ownRepairs.length}`,
    `${ownCases.length}`,
  ]);
  const [number = ''] = /\d+/.exec((await group.locator('ion-title').textContent()) ?? '') ?? [];
  await page.goBack();
  await expect(tile(page, '签到').locator('ion-badge')).toHaveText(number);
});

test('a new user finds his first corporation at home once he has joined it', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  const { corps } = users.find(({ userName }) => userName === '周敏') ?? users[0];
  const joined = corps.splice(0);
  await page.goto('/home');
  await expect(page.getByText('您还没有相关单哦～')).toBeVisible();
  await tab(page, '我的').click();
  await page.getByText('企业', { exact: true }).click();
  await expect(page).toHaveURL('/my/corp');
  corps.push(...joined);
  await page.goBack();
  await tab(page, '首页').click();
  await expect(page.locator('app-main ion-header')).toContainText('东海银行');
  await expect(page.locator('app-main vek-work-item')).not.toHaveCount(0);
});

test('whose rights are refused can change his corporation, and has them as soon as they are told', async ({
  page,
  signInAs,
}) => {
  const rights = '**/user-right/list';
  await signInAs('李伟');
  await page.route(rights, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }));
  await page.goto('/home');
  await page.getByRole('button', { name: '恒信服务' }).click();
  await page.locator('app-select-corp ion-item').last().click();
  await expect(page.locator('app-main ion-header')).toContainText('Kelvo服务');
  await page.getByRole('button', { name: '新建工单' }).click();
  await expect(page.getByText('没有新建工单权限，请联系管理员!')).toBeVisible();
  await tab(page, '工作台').click();
  await expect(tile(page, '全部')).toBeVisible();
  await expect(page.locator('app-wendro ion-content > ion-spinner')).toHaveCount(0);

  await page.unroute(rights);
  await pull(page);
  await expect(tile(page, '签到').locator('ion-badge')).toBeVisible();
});

test('an order that was opened from the home stands there in its new state', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/home');
  const row = page.locator('app-main vek-work-item', { hasText: '待接单' }).first();
  // The browser leaves out of `innerText` what it hasn't drawn yet.
  const [code = ''] = /WT\d+/.exec((await row.textContent()) ?? '') ?? [];
  expect(code).not.toBe('');
  const order = page.locator('app-main vek-work-item', { hasText: code });
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).click();

  await order.click();
  await page.locator('.tap', { hasText: '接单地址' }).click();
  await tap('确定');
  await tap('接单');
  await expect(page.getByText('接单成功，快快行动吧～')).toBeVisible();
  await page.locator('app-work-success ion-back-button').click();
  await page.locator('app-work-detail ion-back-button').click();
  await expect(order).toContainText('待签到');

  await order.click();
  await tap('更多操作');
  await tap('退回派工');
  await page.locator('app-wendro-work-reason').getByText('客户要求改期').click();
  await tap('确定');
  await expect(page.getByText('退回派工成功')).toBeVisible();
  await page.goBack();
  await expect(order).toHaveCount(0);
});

test('whoever goes back while an order is being checked is left in peace', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/home');
  const own = page.locator('app-main vek-work-item', { hasText: '李伟' });
  await own.filter({ hasText: '服务中' }).first().click();
  let renewed: Promise<unknown> | undefined;
  await page.route('**/work/check', async (route) => {
    await page.goBack();
    await expect(page).toHaveURL(/\/home/);
    renewed = page.waitForRequest('**/work-stat/user/status/count');
    await route.continue();
  });
  const checked = page.waitForResponse('**/work/check');
  await page.getByRole('button', { name: '服务', exact: true }).click();
  await checked;
  await renewed;
  await expect(page).toHaveURL(/\/home/);
});

test('new work is led to its form by one choice, on a double tap and a weak network too', async ({
  page,
  signInAs,
}) => {
  await signInAs('赵磊');
  // What the corporation may create isn't known yet.
  await page.route('**/sys-tenant/*', (route) => route.abort());
  await page.goto('/home');
  const create = page.getByRole('button', { name: '新建工单' });
  await create.click();
  await expect(page.locator('ion-toast', { hasText: '网络异常，请稍后重试' })).toBeVisible();
  await page.unroute('**/sys-tenant/*');
  await create.dblclick();
  await expect(page.locator('ion-popover ion-item')).toHaveText(['服务商建单', '新建CASE']);
  await page.getByText('服务商建单').click();
  await expect(page).toHaveURL('/wendro/service-add');
  await page.goBack();
  await expect(create).toBeVisible();
});

test('a server that wouldn’t tell about the corporation is asked again for new work', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  const create = page.getByRole('button', { name: '新建工单' });
  for (const address of ['**/corp-user/corp/list', '**/sys-tenant/*']) {
    await page.route(address, (route) => route.fulfill({ status: 500 }));
    await page.goto('/home');
    await create.click();
    await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
    await page.unroute(address);
    await create.click();
    await expect(page).toHaveURL('/wendro/service-add');
  }
});

test("a message is read, leads on, and can't run anything", async ({ page, signInAs }) => {
  await page.addInitScript(() => localStorage.setItem('phone', 'ios'));
  await signInAs('李伟');
  const isOfWork = ({ userId, appid }: Message) => userId === '1001' && appid === '10001';
  const [first] = messages.filter(isOfWork);
  for (let day = 1; day <= 30; day++) {
    messages.push({ ...first, msgid: `${day}`, title: `${day}`, senttime: '2020-01-01 08:00:00' });
  }
  const own = messages.filter(({ userId }) => userId === '1001');
  const ofWork = own.filter(isOfWork);
  Object.assign(ofWork[0], {
    senttime: '2099-01-01 08:00:00',
    content: '<b>请接单</b><img src="x" onerror="document.title = 1"><script>1</script>',
    appurl: '/wendro/work-detail?workId=1&workId=2=3',
  });
  await page.goto('/home/message');
  const unread = page.locator('ion-tab-bar ion-badge');
  const row = page.locator('app-message ion-item', { hasText: '工单服务' });
  await expect(unread).toHaveText(`${own.length}`);
  await expect(row.locator('ion-badge')).toHaveText(`${ofWork.length}`);
  await row.click();
  const cards = page.locator('app-message-reminder ion-card');
  const newest = cards.first();
  await expect(newest.locator('b')).toHaveText('请接单');
  await expect(newest.locator('script, [onerror]')).toHaveCount(0);
  // A phone with the messages of a year would take a minute to draw all of them.
  await expect(cards).toHaveCount(20);
  // One that arrives while he reads moves the older ones down: none of them stands twice.
  await page.evaluate(() => mockMessage({ msgid: '31', appid: '10001', sendtime: '2050-01-01' }));
  await expect(async () => {
    // The last ones turn out higher than they were taken for: then there is more to scroll.
    await cards.last().scrollIntoViewIfNeeded();
    await expect(cards).toHaveCount(ofWork.length + 1, { timeout: 1_000 });
  }).toPass();
  await cards.nth(19).scrollIntoViewIfNeeded();
  await expect
    .poll(async () => new Set(await cards.locator('h2').allTextContents()).size)
    .toBe(ofWork.length + 1);
  await newest.getByText('查看详情').click();
  await expect(page).toHaveURL(/\/wendro\/work-detail\?workId=2$/);
  await page.goBack();
  await page.locator('app-message-reminder ion-back-button').click();
  await expect(unread).toHaveText(`${own.length - ofWork.length}`);
  await expect(row.locator('ion-badge')).toBeHidden();
});

test('messages that got lost come wherever the user is, and stay without a network', async ({
  page,
  signInAs,
}) => {
  await page.addInitScript(() => localStorage.setItem('phone', 'ios'));
  await signInAs('李伟');
  await page.route('**/unSend/list', (route) => route.abort(), { times: 1 });
  const lost = page.waitForEvent('requestfailed');
  await page.goto('/home');
  await lost;
  await tab(page, '消息').click();
  const rows = page.locator('app-message ion-item');
  await expect(rows).toHaveCount(2);
  // The push of this message hasn't reached the phone.
  messages.push({ ...messages[0], msgid: 'x', appid: '10002', signed: false });
  await pull(page);
  await expect(rows).toHaveCount(3);
  await page.route('**/api/**', (route) => route.abort());
  await page.clock.install();
  await page.reload({ waitUntil: 'commit' });
  // The start has patience with a bad network.
  await expect(async () => {
    await page.clock.runFor(5000);
    await expect(rows).not.toHaveCount(0, { timeout: 1000 });
  }).toPass();
});

test('a found user is asked for friendship, which only he can accept', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  await page.goto('/home/message');
  await page.getByRole('button', { name: '通讯录' }).click();
  await page.getByRole('button', { name: '新的好友' }).click();
  await page.getByRole('button', { name: '添加好友' }).click();
  const search = page.locator('add-friend').getByRole('searchbox');
  await search.fill('13899999999');
  await page.getByText('找人：13899999999').click();
  await expect(page.locator('ion-toast', { hasText: '没有找到该用户！' })).toBeVisible();
  await search.fill('138 0000-0002');
  await page.getByText('找人：13800000002').click();
  await expect(page.locator('colleague')).toContainText('陈志强');
  await page.getByRole('button', { name: '加好友' }).click();
  await expect(page.getByText('好友申请已发送')).toBeVisible();

  // His number is for friends.
  await page.goto('/message/contact/card-detail?friendId=1002');
  await expect(page.locator('app-card-detail')).toContainText('陈志强');
  await expect(page.locator('app-card-detail')).not.toContainText('13800000002');
  const asked = friendships.find(
    ({ userId, friendId }) => userId === '1003' && friendId === '1002',
  );
  expect(asked?.status).toBe(1);

  await signInAs('陈志强');
  await page.goto('/message/contact');
  await page.getByRole('button', { name: '新的好友' }).click();
  await loseAnswer(page, '**/handleFriendApply');
  await page.getByRole('button', { name: '接受' }).dblclick();
  await expect(page.getByText('已接受')).toBeVisible();
  await page.getByText('已接受').click();
  await expect(page.locator('app-card-detail')).toContainText('13800000003');
  await page.locator('app-card-detail ion-back-button').click();
  await page.locator('app-new-friend ion-back-button').click();
  await expect(page.locator('app-contact ion-item-sliding', { hasText: '王芳' })).toBeVisible();
});

test('colleagues are found by part of name or number', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.route('**/listColleague', (route) => route.abort(), { times: 1 });
  await page.goto('/message/contact/colleague');
  await page.getByRole('button', { name: '重新加载' }).click();
  const rows = page.locator('app-colleague ion-item');
  await expect(rows).not.toHaveCount(0);
  const first = (await rows.allTextContents()).slice(0, 10);
  const headings = await page.locator('app-colleague ion-list-header').allTextContents();
  await page.getByRole('searchbox').fill('138 0000-0003');
  await expect(rows).toHaveText([/王芳/]);
  await expect(page.locator('app-colleague ion-list-header')).toHaveText(headings);
  await page.getByRole('searchbox').fill('');
  await expect(rows).toContainText(first);
});

test('the home that a dead line left empty fills by itself', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.clock.install();
  const corps = '**/corp-user/corp/list';
  const held: Route[] = [];
  await page.route(corps, (route) => void held.push(route), { times: 1 });
  const asked = page.waitForRequest(corps);
  await page.goto('/home');
  await asked;
  await page.clock.runFor(10_000);
  await page.clock.resume();
  await expect(page.getByText('加载失败')).toBeVisible();
  await expect(page.getByText(/您还没有相关单哦～|请先登录哦～/)).toHaveCount(0);
  await held[0].abort();
  const askedAgain = page.waitForRequest(corps);
  await page.clock.runFor(15_000);
  await askedAgain;
  await expect(page.locator('app-main vek-work-item')).not.toHaveCount(0);
});

/** Opens the app on a line so bad that its first screen comes before the corporations. */
async function openWithoutCorps(page: Page, address: string): Promise<void> {
  await page.clock.install();
  const corps = '**/corp-user/corp/list';
  await page.route(corps, (route) => route.abort(), { times: 1 });
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('corp/list'));
  await page.goto(address);
  await lost;
  await page.clock.runFor(10_000);
  await page.clock.resume();
}

test('a list that is opened before the corporation is known waits for it', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await openWithoutCorps(page, '/home/wendro');
  await tile(page, '全部').click();
  await expect(page.locator('app-wendro-list ion-title')).toHaveText(/\([1-9]\d*\)$/);
});

test('the colleagues wait for the corporation too', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await openWithoutCorps(page, '/message/contact/colleague');
  await expect(page.locator('app-colleague ion-item')).not.toHaveCount(0);
});

test("the maker's staff find all their work also before their rights are known", async ({
  page,
  signInAs,
}) => {
  await signInAs('赵磊');
  await page.clock.install();
  let answer = () => {};
  const tapped = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/user-right/list', (route) => tapped.then(() => route.continue()));
  const asked = page.waitForRequest('**/user-right/list');
  await page.goto('/home/wendro');
  await asked;
  await page.clock.runFor(10_000);
  await page.clock.resume();
  await tile(page, '全部').click();
  answer();
  await expect(page).toHaveURL(/\/wendro\/menu-group/);
});
