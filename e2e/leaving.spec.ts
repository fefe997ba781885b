import type { Page } from '@playwright/test';
import { works, type Work } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, expect, goOn, leaveApp, tap, test } from './app.ts';

const { TO_SIGN, IN_SERVICE } = WorkStatus;

/** An order of 李伟's in this state, for whose site he has set out. */
function workIn(workStatus: number, demanderCorp: string): Work {
  const work = works.find(
    (one) =>
      one.workStatus === workStatus &&
      one.engineer === '1001' &&
      one.serviceCorp === '3' &&
      one.demanderCorp === demanderCorp,
  );
  if (!work) throw new Error('no such order');
  return Object.assign(work, { goTime: Date.now() - 60 * 60 * 1000 });
}

/** Holds the answers of an address back; gives what lets them go. */
async function hold(page: Page, address: string): Promise<() => void> {
  let release = () => undefined as void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(address, async (route) => {
    const response = await route.fetch();
    await released;
    await route.fulfill({ response });
  });
  return release;
}

test.beforeEach(({ signInAs }) => signInAs('李伟'));

test('the result of a form that was left waits there, and leaves the present form alone', async ({
  page,
}) => {
  const arrived = workIn(TO_SIGN, '2');
  const release = await hold(page, '**/engineer/sign');
  await page.goto(`/wendro/sign/to-sign?workId=${arrived.workId}`);
  await choose(page, '交通工具', '公司车');
  const sent = page.waitForRequest('**/engineer/sign');
  await tap(page, '提交');
  await tap(page, '确定');
  await sent;

  // A notification leads to what others have written about another order.
  const { workId, workCode } = workIn(IN_SERVICE, '2');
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
  const text = page.getByLabel('输入信息');
  await text.fill('我半小时后到');
  release();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(text).toHaveValue('我半小时后到');

  await page.locator('app-work-detail ion-back-button').click();
  await expect(page.getByText('签到成功～')).toBeVisible();
  expect(arrived.workStatus).toBe(IN_SERVICE);
});

test('a message that fails after its order was left is there again', async ({ page }) => {
  const { workId } = workIn(IN_SERVICE, '2');
  const order = `/wendro/work-detail?workId=${workId}&type=toChat`;
  await page.goto(order);
  const text = page.getByLabel('输入信息');
  await text.fill('我半小时后到');
  let fail = () => undefined as void;
  const failed = new Promise<void>((resolve) => (fail = resolve));
  await page.route('**/work-chat/send', async (route) => {
    await failed;
    await route.fulfill({ json: { code: 1, msg: '系统繁忙' } });
  });
  const sent = page.waitForRequest('**/work-chat/send');
  await tap(page, '发送');
  await sent;
  await goOn(page, '/home/message');
  await expect(text).toHaveCount(0);
  fail();
  await expect(page.getByText('系统繁忙')).toBeVisible();

  await page.unroute('**/work-chat/send');
  await goOn(page, order);
  await expect(text).toHaveValue('我半小时后到');
  await tap(page, '发送');
  await expect(text).toHaveValue('');
});

test('a picker and a question go with the page on which they stand', async ({ page }) => {
  const { workId } = workIn(IN_SERVICE, '1');
  await page.goto(`/wendro/finish/to-locale-finish?workId=${workId}`);
  await page.getByRole('button', { name: '服务开始时间' }).click();
  const picker = page.locator('app-date-time-picker');
  await expect(picker).toBeVisible();
  await goOn(page, '/home/message');
  await expect(picker).toHaveCount(0);
  await expect(page.getByRole('tab', { name: '消息' })).toBeVisible();
});

test('a form for which the phone has no room says so when the user is back', async ({ page }) => {
  const { workId } = workIn(IN_SERVICE, '1');
  await page.goto(`/wendro/finish/to-locale-finish?workId=${workId}`);
  await page.getByLabel('服务情况').fill('更换读卡模块');
  const browser = await page.context().newCDPSession(page);
  const { origin } = new URL(page.url());
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 });
  await leaveApp(page);
  const toast = page.getByText('手机存储空间不足，未提交的内容无法暂存');
  await expect(toast).toHaveCount(0);
  await page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: false });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await expect(toast).toBeVisible();
});
