import type { Page } from '@playwright/test';
import { positions } from '../gateway/api/positions.ts';
import { releases } from '../gateway/api/version.ts';
import { messages } from '../gateway/world/messages.ts';
import { expect, test } from './app.ts';

/** Raises a push; part of the app while it runs in a browser. */
declare function mockMessage(extras: object): void;

/** Makes the browser count as a phone. */
async function playPhone(page: Page, phone: 'android' | 'ios'): Promise<void> {
  await page.addInitScript((name) => localStorage.setItem('phone', name), phone);
}

test('a pushed message is kept once, on the phone and for its user alone', async ({
  page,
  signInAs,
}) => {
  const pulled = messages.filter(({ userId }) => userId === '1001');
  const badge = page.locator('ion-tab-bar ion-badge');
  const row = page.locator('app-message ion-item', { hasText: '备件服务' });
  // The line is for what the user opens: no more than one receipt at a time takes a part of it.
  const receipts = { open: 0, most: 0 };
  await page.route('**/signPushMsg', async (route) => {
    receipts.most = Math.max(receipts.most, ++receipts.open);
    await page.waitForTimeout(500);
    receipts.open--;
    await route.continue();
  });
  await playPhone(page, 'ios');
  await signInAs('李伟');
  await page.goto('/home/message');
  await expect(badge).toHaveText(`${pulled.length}`);
  await expect.poll(() => pulled.every(({ signed }) => signed)).toBe(true);
  expect(receipts.most).toBe(1);

  await page.evaluate(() => {
    const message = { msgid: '7', appid: '10002', title: `读卡器 "A" 已发货, it's sent` };
    mockMessage(message);
    mockMessage(message);
  });
  await expect(row).toContainText(`读卡器 "A" 已发货, it's sent`);
  await expect(badge).toHaveText(`${pulled.length + 1}`);

  // His session has ended without a sign-out.
  await signInAs('陈志强');
  await page.reload();
  await expect(page.locator('app-message ion-item', { hasText: '账户服务' })).toBeVisible();
  await expect(row).toBeHidden();

  await signInAs('李伟');
  await page.reload();
  await expect(row).toBeVisible();
  await expect(badge).toHaveText(`${pulled.length + 1}`);

  // The server sends a message again whose receipt got lost: what was deleted stays so.
  await row.locator('..').getByText('删除').dispatchEvent('click');
  await expect(row).toBeHidden();
  await page.evaluate(() => mockMessage({ msgid: '7', appid: '10002' }));
  await page.evaluate(() => mockMessage({ msgid: '8', appid: '10000' }));
  await expect(badge).toHaveText(`${pulled.length + 1}`);
  await expect(row).toBeHidden();
});

test('an old app asks for the new one until it is there', async ({ page }) => {
  await playPhone(page, 'android');
  Object.assign(releases[0], { version: '1.10.0', releaseNote: '修复若干问题' });
  await page.goto('/user/login');
  const dialog = page.getByRole('alertdialog', { name: '请更新为最新版本' });
  const store = page.waitForEvent('popup');
  await dialog.getByRole('button', { name: '确定' }).click();
  await store;
  await page.keyboard.press('Escape');
  await expect(dialog).toContainText('修复若干问题');
  await page.evaluate("document.querySelector('ion-alert').dismiss()");
  await expect(dialog).toContainText('修复若干问题');
});

test('the new app comes from a store too, but from nowhere unsafe', async ({ page }) => {
  await playPhone(page, 'ios');
  const opened: string[] = [];
  page.context().on('request', (request) => opened.push(request.url()));
  const store = 'itms-apps://apps.apple.com/app/id1';
  for (const appUrl of ['http://example.com/qorra', store]) {
    Object.assign(releases[0], { version: '1.10.0', appUrl });
    await page.goto('/user/login');
    const dialog = page.getByRole('alertdialog');
    await dialog.getByRole('button', { name: '确定' }).click();
    // Who can't get it goes on with the app that he has.
    await expect(dialog).toHaveCount(appUrl === store ? 1 : 0);
  }
  await expect.poll(() => opened.at(-1)).toBe(store);
  expect(opened).not.toContain('http://example.com/qorra');
});

test('the app starts in the oldest web view that may hold it; an older one is to be updated', async ({
  page,
}) => {
  const errors: string[] = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await page.addInitScript(() => {
    const { whenDefined } = customElements;
    Object.assign(customElements, {
      whenDefined: (name: string) => whenDefined.call(customElements, name).then(() => undefined),
    });
    for (const { prototype } of [Array, String]) Reflect.deleteProperty(prototype, 'at');
    Reflect.deleteProperty(Object, 'hasOwn');
  });
  // The shell leads here when the number of the web view is low.
  await page.goto('/update.html');
  await expect(page).toHaveURL(/tutorial/);
  await page.getByText('跳过').click();
  await expect(page.getByRole('button', { name: '登录' })).toBeVisible();
  expect(errors).toEqual([]);

  await page.addInitScript(() => {
    CSS.supports = () => false;
    const nativePromise = (plugin: string, method: string) =>
      (document.title = `${plugin} ${method}`);
    Object.assign(window, { Capacitor: { nativePromise } });
  });
  await page.goto('/update.html');
  await expect(page.getByText('请更新“Android System WebView”')).toBeVisible();
  // Only the app itself takes it away.
  await expect(page).toHaveTitle('SplashScreen hide');
});

test('a browser has a map and a scanner of its own', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.goto('/dev/phone');
  await page.getByRole('button', { name: '查看地图' }).click();
  await expect(page.locator('vek-baidu-map').getByText('签到位置')).toBeVisible();
  await page.getByRole('button', { name: '关闭' }).click();

  await page.getByRole('button', { name: '扫码' }).click();
  await page.getByRole('alertdialog').getByRole('textbox').fill('HX6820A2403917');
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.locator('pre')).toContainText('"scanned": "HX6820A2403917"');
});

test('markup that got into a page calls nobody and runs nothing', async ({ page }) => {
  await page.goto('/user/login');
  const refused = await page.evaluate(async () => {
    const picture = '<img src="https://elsewhere.example/" onerror="hit = true">';
    const directives: string[] = [];
    await new Promise<void>((resolve) => {
      document.addEventListener('securitypolicyviolation', ({ effectiveDirective }) => {
        if (directives.push(effectiveDirective) === 2) resolve();
      });
      document.body.insertAdjacentHTML('beforeend', picture);
    });
    return directives.sort();
  });
  expect(refused).toEqual(['img-src', 'script-src-attr']);
});

test.describe('on a phone', () => {
  test.use({
    userAgent: 'Mozilla/5.0 (Linux; Android 15; Pixel 9) Chrome/130.0 Mobile',
    geolocation: { longitude: 118.776, latitude: 32.072, accuracy: 12 },
    permissions: ['geolocation'],
  });

  test('the position is reported with its address', async ({ page, signInAs }) => {
    await signInAs('李伟');
    await page.goto('/home');
    const place = { userId: '1001', client: 'Android', lon: 118.776, radius: 12 };
    await expect.poll(() => positions.at(-1)).toMatchObject(place);
    expect(positions.at(-1)?.addr).toContain('江苏省南京市鼓楼区');
  });
});
