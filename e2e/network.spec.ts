import type { Route } from '@playwright/test';
import { captchas } from '../gateway/api/captcha.ts';
import { tokens } from '../gateway/session.ts';
import { works } from '../gateway/world/works.ts';
import { expect, test } from './app.ts';
import { layLine, settled } from './checks/line.ts';

const lost = '网络异常，请稍后重试';
const endings: [name: string, says: string, end: (route: Route) => Promise<void>][] = [
  ['refused', '系统繁忙', (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } })],
  ['forbidden', '访问未经授权，已被禁止。', (route) => route.fulfill({ status: 403 })],
  ['broken', lost, (route) => route.fulfill({ status: 500 })],
  ['unreadable', lost, (route) => route.fulfill({ body: '<h1>Login to WiFi</h1>' })],
  ['empty', lost, (route) => route.fulfill({ body: '' })],
  ['lost', lost, (route) => route.abort()],
];

for (const [name, says, end] of endings) {
  test(`after a ${name} answer the screen stays usable and keeps what was typed`, async ({
    page,
  }) => {
    await page.goto('/user/login');
    const captcha = page.getByAltText('换一张');
    const first = (await captcha.getAttribute('src')) ?? '';
    await page.getByLabel('账号').fill('13800000001');
    await page.getByLabel('密码', { exact: true }).fill('qorra123');
    const send = async () => {
      await page.getByLabel('验证码').fill(captchas.at(-1)?.code ?? '');
      await page.getByRole('button', { name: '登录', exact: true }).click();
    };
    await page.route('**/oauth/mobile/token', end, { times: 1 });
    await send();
    await expect(page.getByText(says)).toBeVisible();
    await expect(captcha).not.toHaveAttribute('src', first);

    await send();
    await expect(page).not.toHaveURL(/\/user\/login/);
  });
}

test('a call that is never answered gives the screen back after a minute', async ({ page }) => {
  await page.clock.install();
  await page.goto('/user/login');
  await page.getByLabel('账号').fill('13800000001');
  await page.getByLabel('密码', { exact: true }).fill('qorra123');
  await page.getByLabel('验证码').fill('1234');
  await page.route('**/oauth/mobile/token', () => {});
  const sent = page.waitForRequest('**/oauth/mobile/token');
  await page.getByRole('button', { name: '登录', exact: true }).click();
  await sent;
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.clock.runFor(60_000);
  await expect(page.getByText(lost)).toBeVisible();
  await page.clock.runFor(1_000);
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeEnabled();
});

test('on a dead line a tap, also on the text that offers it, gives the screen back at once', async ({
  page,
}) => {
  await page.clock.install();
  await page.goto('/user/login');
  await page.getByLabel('账号').fill('13800000001');
  await page.getByLabel('密码', { exact: true }).fill('qorra123');
  await page.getByLabel('验证码').fill('1234');
  await page.route('**/oauth/mobile/token', () => {});
  await page.getByRole('button', { name: '登录', exact: true }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.clock.runFor(6_000);
  await page.getByText('网络较慢，轻点屏幕可先进行其他操作').click({ force: true });
  await page.clock.runFor(1_000);
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('a home full of calls finds the session ended, and says so once', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  await layLine(page);
  // Several are under way before the first answer comes.
  const held: (() => void)[] = [];
  await page.route('**/api/**', async (route) => {
    if (tokens.length) return route.continue();
    const response = await route.fetch();
    const release = new Promise<void>((resolve) => held.push(resolve));
    if (held.length > 2) held.forEach((answer) => answer());
    await release;
    await route.fulfill({ response });
  });
  const refused: number[] = [];
  page.on('response', (response) => refused.push(response.status()));
  await page.goto('/home/main');
  await expect(page.locator('ion-tab-bar')).toBeVisible();
  await settled(page);
  tokens.length = 0;
  await page.getByRole('tab', { name: '工作台' }).click();
  await expect(page).toHaveURL(/\/user\/login/);
  await expect.poll(() => refused.filter((status) => status === 401).length).toBeGreaterThan(1);
  await expect(page.getByText('未登录或登录已过期，请重新登录。')).toHaveCount(1);
});

test('an order that got lost comes when the user returns to it, and not before', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await layLine(page);
  const open = (address: string) =>
    page.evaluate((to) => {
      history.pushState({}, '', to);
      dispatchEvent(new PopStateEvent('popstate'));
    }, address);
  let asked = 0;
  const address = '**/work-request/detail/*';
  await page.route(address, (route) => {
    asked++;
    return route.abort();
  });
  await page.goto('/my/setting');
  await settled(page);
  await open(`/wendro/work-detail?workId=${works[0].workId}`);
  const order = page.locator('app-work-detail');
  await expect(order.getByText('加载失败')).toBeVisible();
  await open('/my/setting/about');
  await expect(order).toBeHidden();
  await settled(page);

  asked = 0;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await settled(page);
  expect(asked).toBe(0);
  await page.unroute(address);
  await page.goBack();
  await expect(order.getByText(works[0].checkWorkCode).first()).toBeVisible();
});
