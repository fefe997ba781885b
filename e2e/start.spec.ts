import { tokens } from '../gateway/session.ts';
import { works } from '../gateway/world/works.ts';
import { expect, test } from './app.ts';

test('a signed-in user lands on the home page, also after a reload', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.goto('/home');
  await expect(page).toHaveURL(/\/home/);
  await page.reload();
  await expect(page).toHaveURL(/\/home/);
});

test('without a session the home page leads to the sign-in', async ({ page }) => {
  await page.goto('/home');
  await expect(page).toHaveURL(/\/user\/login/);
});

test('the beginning of an address leads to the workbench', async ({ page, signInAs }) => {
  await page.goto('/kl/work');
  await expect(page).toHaveURL('/user/login');
  await signInAs('李伟');
  for (const beginning of ['/kl/work', '/wendro', '/my']) {
    await page.goto(beginning);
    await expect(page).toHaveURL('/home/wendro');
  }
});

test('a session that the server no longer knows leads to the sign-in', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  tokens.length = 0;
  await page.goto('/home');
  await expect(page).toHaveURL(/\/user\/login/);
});

test('without a network the app opens, says so, and goes on by itself when there is one', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.route('**/api/**', (route) => route.abort());
  await page.goto('/home/main');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  await expect(page).toHaveURL(/\/home\/main/);

  await page.unroute('**/api/**');
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.locator('vek-work-item').first()).toBeVisible();
  await expect(page.getByRole('button', { name: '重新加载' })).toHaveCount(0);
});

test('a server that never answers holds the first screen back for ten seconds only', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  // From the start the app's time goes on only as the test says.
  const time = Date.now();
  await page.clock.install({ time });
  await page.clock.pauseAt(time + 1000);
  await page.route('**/api/**', () => {});
  const asked = page.waitForRequest('**/api/**');
  await page.goto('/home/main');
  await asked;
  await page.clock.runFor(9_000);
  await expect(page.locator('ion-tab-bar')).toBeHidden();
  await page.clock.runFor(1_000);
  await expect(page.locator('ion-tab-bar')).toBeVisible();
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible();
});

test('an app that the phone has ended goes on for the same corporation, also before that has come', async ({
  page,
  signInAs,
}) => {
  // She sees the order as one of the service company's people alone.
  await signInAs('王芳');
  const [work] = works.filter((one) => one.serviceCorp === '3');
  const order = page.locator('app-work-detail').getByText(work.checkWorkCode).first();
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await expect(order).toBeVisible();
  await page.route(/oauth\/token|corp-user\/corp\/list/, (route) => route.abort());
  await page.reload();
  await expect(order).toBeVisible();
});

test("the phone's back button goes back one screen, and asks before it leaves the app", async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  // The phone's shell sends this event, and Ionic listens to it there alone.
  await page.addInitScript(() => {
    Object.assign(window, { Ionic: { config: { animated: false, hardwareBackButton: true } } });
  });
  const press = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await page.goto('/home/main');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '设置' }).click();
  await expect(page).toHaveURL(/\/my\/setting/);

  await press();
  await expect(page).toHaveURL(/\/home\/my/);
  await press();
  await expect(page.getByText('再按一次退出应用')).toBeVisible();
  await expect(page).toHaveURL(/\/home\/my/);

  // A page that was left by its own back button doesn't come again.
  await page.getByRole('tab', { name: '消息' }).click();
  await page.getByRole('button', { name: '通讯录' }).click();
  await page.getByRole('button', { name: '新的好友' }).click();
  await page.locator('app-new-friend ion-back-button').click();
  await expect(page).toHaveURL(/\/contact$/);
  await press();
  await expect(page).toHaveURL(/\/home\/message/);

  // A modal closes before its page does, even below a toast.
  await page.goto('/dev/attachments');
  await page.getByText('客户签名').click();
  await page.getByText('补签').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('请输入描述')).toBeVisible();
  await press();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page).toHaveURL(/attachments/);

  // There is no page below one that was opened by its address.
  await press();
  await expect(page).toHaveURL(/\/home\/wendro/);
});
