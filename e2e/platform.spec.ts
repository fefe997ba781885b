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
  const [message] = messages.filter(({ userId }) => userId === '1001');
  const state = page.locator('pre');
  await playPhone(page, 'ios');
  await signInAs('李伟');
  await page.goto('/dev/phone');
  await expect(state).toContainText('"alias": "1001"');
  await page.evaluate((extras) => {
    mockMessage({ ...extras, title: 'It\'s "new"' });
    mockMessage(extras);
  }, message);
  await expect(state).toContainText('It\'s \\"new\\"');
  await expect(state).toContainText('"unread": 1');
  expect(message.signed).toBe(true);

  // His session has ended without a sign-out.
  await signInAs('陈志强');
  await page.reload();
  await expect(state).toContainText('"alias": "1002"');
  await expect(state).toContainText('"unread": 0');

  await signInAs('李伟');
  await page.reload();
  await expect(state).toContainText('"unread": 1');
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

test.describe('on a phone', () => {
  test.use({
    userAgent: 'Mozilla/5.0 (Linux; Android 15; Pixel 9) Chrome/130.0 Mobile',
    geolocation: { longitude: 118.776, latitude: 32.072, accuracy: 12 },
    permissions: ['geolocation'],
  });

  test('the position is reported with its address', async ({ page, signInAs }) => {
    await signInAs('李伟');
    await page.goto('/dev/phone');
    const place = { userId: '1001', client: 'Android', lon: 118.776, radius: 12 };
    await expect.poll(() => positions).toMatchObject([place]);
    expect(positions[0].addr).toContain('江苏省南京市鼓楼区');
  });
});
