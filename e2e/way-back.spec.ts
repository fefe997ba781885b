import type { Locator, Page } from '@playwright/test';
import { devices } from '../gateway/world/devices.ts';
import { repairs } from '../gateway/world/kl-repairs.ts';
import { wareApplies } from '../gateway/world/ware-applies.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { expect, tap, test } from './app.ts';

const front = 'ion-router-outlet > .ion-page:not(.ion-page-hidden)';

async function goBack(page: Page): Promise<void> {
  // The one that goes may still be there.
  await expect(page.locator(front)).toHaveCount(1);
  await page.locator(`${front} > ion-header ion-back-button`).click();
}

/** The user taps the notification of a new message about an order. */
async function notify(page: Page, { workId, workCode }: { workId: string; workCode: string }) {
  await page.evaluate(
    ([id, code]) => {
      const { mockMessage, mockNotification } = window as unknown as Record<
        string,
        (message: unknown) => void
      >;
      mockMessage({ type: 'CHAT', workId: id, workCode: code });
      mockNotification(`您的工单：${code}沟通记录有更新`);
    },
    [workId, workCode],
  );
}

/** From the chat of an order. */
async function openReport(page: Page): Promise<Locator> {
  await page.locator(front).locator('ion-segment-button', { hasText: '属性' }).click();
  await tap(page.locator(front), '服务');
  return page.locator(front).getByLabel('服务情况');
}

/** The orders that 李伟 has in service. */
const inService = works.filter(
  ({ workStatus, engineer, serviceCorp }) =>
    workStatus === WorkStatus.IN_SERVICE && engineer === '1001' && serviceCorp === '3',
);
const work = works.find(({ deviceId, serviceCorp }) => serviceCorp === '3' && deviceId);
const device = devices.find(({ deviceId }) => deviceId === work?.deviceId);
const apply = wareApplies.find(
  ({ requester, approverName }) => requester === '1001' && approverName,
);
const asking = works.find(({ workId }) => workId === apply?.workId);
const repair = repairs.find(({ orders, serviceId }) => serviceId === '2' && orders.length);

/** Where a round begins, and the links and tabs that lead through it. */
const rounds: [userName: string, start: string, ...links: string[]][] = [
  [
    '李伟',
    `/device/device-detail?deviceId=${device?.deviceId}`,
    'role=button[name="工单信息"]',
    'vek-work-item',
    `role=button[name="${device?.serial}"]`,
  ],
  [
    '李伟',
    `/wms/ware-apply-view?id=${apply?.id}`,
    'ion-segment-button:has-text("审核信息")',
    `role=button[name="${asking?.workCode}"]`,
    '.facts > div:has-text("物料申请") >> role=button',
    'vek-ware-apply-item',
  ],
  [
    '黄志刚',
    `/kl/work/repair-view/vrl?repairId=${repair?.id}&serviceId=2`,
    'ion-segment-button:has-text("派工记录")',
    'role=button[name="查看工单"]',
    'ion-segment-button:has-text("关联的故障报修")',
    `role=button[name="${repair?.id}"]`,
  ],
];

for (const [userName, start, ...links] of rounds) {
  // Without the ids, of which some hold the day: a name has to stay the same over midnight.
  const [screen] = start.split('?');
  test(`"back" leads to where the user came from, also after a round: ${screen}`, async ({
    page,
    signInAs,
  }) => {
    await signInAs(userName);
    // After a reload on such a way, the app starts at an address that counts the rounds.
    await page.goto(start.replace('?', ';nth=1?'));
    const way: string[] = [];
    for (const link of [...links, ...links]) {
      const inFront = page.locator(front).locator(link).first();
      await expect(inFront).toBeVisible();
      if (way.at(-1) !== page.url()) way.push(page.url());
      await inFront.click();
    }
    await expect(page).not.toHaveURL(way.at(-1) ?? '');
    for (const address of way.reverse()) {
      await goBack(page);
      await expect(page).toHaveURL(address);
    }
  });
}

test('what is open twice changes on both pages', async ({ page, signInAs }) => {
  const [userName, start, ...links] = rounds[1];
  await signInAs(userName);
  await page.goto(start);
  for (const link of links) await page.locator(front).locator(link).first().click();
  await tap(page, '取消申请');
  await tap(page, '确定');
  await expect(page.getByText('取消申请成功！')).toBeVisible();
  for (const below of ['/wms/ware-apply-list', '/wendro/work-detail', '/wms/ware-apply-view']) {
    await goBack(page);
    await expect(page).toHaveURL(({ pathname }) => pathname === below);
  }
  await expect(page.locator(front).locator('.state')).toHaveText('取消申请');
});

test('a notification covers an order and its form, and leaves them as they are', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const [one, other] = inService;
  await page.goto(`/wendro/work-detail?workId=${one.workId}`);
  await tap(page, '服务');
  await page.getByLabel('服务情况').fill('更换读卡模块');
  await notify(page, other);
  const text = page.locator(front).getByLabel('输入信息');
  await text.fill('我半小时后到');
  // One about the order in front opens nothing.
  await notify(page, other);
  await expect(text).toHaveValue('我半小时后到');

  const report = await openReport(page);
  await report.fill('清洁传感器');
  await goBack(page);
  await expect(page.locator(front)).toContainText(other.workCode);
  await goBack(page);
  await expect(report).toHaveValue('更换读卡模块');
  await goBack(page);
  await expect(page.locator(front)).toContainText(one.workCode);
});

test('forms between which notifications lead to and fro keep what was entered', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/home/message');
  await expect(page.getByRole('tab', { name: '消息' })).toBeVisible();
  const reports = inService.slice(0, 2).map((one, index) => [one, `已修复${index}`] as const);
  for (const [one, text] of reports) {
    await notify(page, one);
    await (await openReport(page)).fill(text);
  }
  for (const [one, text] of [...reports, ...reports]) {
    await notify(page, one);
    await expect(await openReport(page)).toHaveValue(text);
  }
});
