import type { Page } from '@playwright/test';
import { cases, type Case } from '../gateway/world/kl-cases.ts';
import { machines } from '../gateway/world/kl-machines.ts';
import { partReplaces } from '../gateway/world/kl-part-replaces.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { expect, scrollToEnd, tap, test } from './app.ts';

/** The page in front: covered ones stay in the document. */
function cards(page: Page) {
  return page.locator('ion-card').filter({ visible: true });
}

function record(page: Page) {
  return page.locator('app-device-archive').filter({ visible: true });
}

/** The serial number of the machine with the most CASEs. */
const serial = 'KV22A100725';
const isOfMachine = (one: Case) => one.serial.split(',').includes(serial);

test('a machine is found by its numbers, and one can call where it stands', async ({
  page,
  signInAs,
}) => {
  await signInAs('黄志刚');
  await page.goto('/home/wendro');
  await tap(page, 'ATM查询');
  await tap(page, '不可安装');
  await tap(page, '查询');
  await expect(page.getByText('【制造号】和【终端号】至少输入一项才能查询。')).toBeVisible();
  await page.getByLabel('终端号').fill('a5701085');
  await tap(page, '重置');
  await expect(page.getByLabel('终端号')).toHaveValue('');
  await expect(page.locator('ion-chip.on')).toHaveCount(0);

  await tap(page, '不可安装');
  await page.getByLabel('制造号').fill('kv22');
  await page.getByLabel('制造号').press('Enter');
  const found = machines.filter(
    (one) => one.serial.startsWith('KV22') && one.lightingLamp === 'N',
  ).length;
  await expect(page.getByText(`设备信息(${found})`)).toBeVisible();
  await cards(page).filter({ hasText: serial }).click();

  const calls = page.waitForEvent('console', (message) => message.text().startsWith('拨打电话'));
  await page.getByText('联系电话').click();
  expect((await calls).text()).toMatch(/ 1395710\d{4}$/);
  await page.locator('ion-segment-button', { hasText: '预警信息' }).click();
  await expect(page.getByText('最新版本V3.3.2')).toBeVisible();
});

test('the history of a machine is that of its CASEs', async ({ page, signInAs }) => {
  const machine = machines.find((one) => one.serial === serial);
  const own = cases.filter(isOfMachine);
  const replaced = partReplaces.filter((one) => one.serial === serial);
  const repaired = own.filter(
    ({ workTypeName, workStatus }) => workTypeName === '维护' && workStatus === WorkStatus.CLOSED,
  );
  await signInAs('黄志刚');
  await page.goto(`/kl/device/device-detail?serial=${serial}&deviceModel=${machine?.deviceModel}`);

  await tap(page, '最近CASE情况');
  await expect(page.getByText(`最近CASE列表(${own.length})`)).toBeVisible();
  await expect(cards(page)).toHaveCount(20);
  await scrollToEnd(page);
  await expect(cards(page)).toHaveCount(own.length);
  // Without a pointer: the end of the list still moves when its last page has come.
  await cards(page).last().dispatchEvent('click');
  await expect(page.locator('app-case-detail')).toContainText(own.at(-1)?.workCode ?? '');
  await page.goBack();
  await page.goBack();

  await tap(page, '最近更换备件情况');
  await expect(page.getByText(`最近备件更换列表(${replaced.length})`)).toBeVisible();
  await cards(page).filter({ hasText: '只换上' }).first().click();
  await expect(record(page)).toContainText('换上备件编号');
  await expect(record(page)).not.toContainText('换下备件编号');
  await page.goBack();
  await page.goBack();

  await tap(page, '维护和PM记录');
  await cards(page).filter({ hasText: '维护' }).first().click();
  await expect(record(page)).toContainText(repaired[0].workCode);
});

test('who taps before the machine has come gets its history all the same', async ({
  page,
  signInAs,
}) => {
  const answers: (() => Promise<void>)[] = [];
  await page.route('**/findDevice', (route) => void answers.push(() => route.continue()));
  await signInAs('黄志刚');
  const machine = machines.find((one) => one.serial === serial);
  await page.goto(`/kl/device/device-detail?serial=${serial}&deviceModel=${machine?.deviceModel}`);
  await tap(page, '升级记录');
  await expect.poll(() => answers.length).toBe(1);
  await answers[0]();
  await expect(page.getByText(/^升级记录 ?\(\d+\)$/)).toBeVisible();
});

test('a machine has its history also while the server fails to show it', async ({
  page,
  signInAs,
}) => {
  await page.route('**/findDevice', (route) => route.fulfill({ status: 500 }));
  await signInAs('黄志刚');
  const machine = machines.find((one) => one.serial === serial);
  await page.goto(`/kl/device/device-detail?serial=${serial}&deviceModel=${machine?.deviceModel}`);
  await expect(page.getByText('加载失败')).toBeVisible();
  await tap(page, '升级记录');
  await expect(page.getByText(/^升级记录 ?\(\d+\)$/)).toBeVisible();
});

test('without a machine there is no history', async ({ page, signInAs }) => {
  await signInAs('黄志刚');
  await page.goto('/kl/device/device-detail?serial=X1&deviceModel=1');
  await expect(page.getByText('设备不存在！')).toBeVisible();
  await tap(page, '安装记录');
  await expect(page.getByText('加载失败').filter({ visible: true })).toBeVisible();
  await page.goto('/kl/device/device-list?serial=%20&deviceCode=');
  await expect(page.getByText('至少输入一项才能查询')).toBeVisible();
});
