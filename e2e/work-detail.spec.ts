import type { Route } from '@playwright/test';
import { captchas } from '../gateway/api/captcha.ts';
import { sessionOf, signIn } from '../gateway/session.ts';
import { users } from '../gateway/world/users.ts';
import type { OperationKey } from '../gateway/world/work-operations.ts';
import { findWorks } from '../gateway/world/work-search.ts';
import { allowStep } from '../gateway/world/work-steps.ts';
import { works, type Work } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { expect, loseAnswer, pull, scrollToEnd, tap, test } from './app.ts';

const { TO_CLAIM, TO_SIGN } = WorkStatus;
const engineer = '1001';

/** A seeded order of 李伟's company. */
function orderIn(workStatus: number, fits: (work: Work) => boolean = () => true): Work {
  const found = works.find(
    (work) => work.workStatus === workStatus && work.serviceCorp === '3' && fits(work),
  );
  if (!found) throw new Error(`no order in ${workStatus}`);
  return found;
}

test('an engineer claims an order on his way from the sign-in to its new state', async ({
  page,
}) => {
  await page.goto('/');
  await tap(page, '跳过');
  await expect(page.getByAltText('换一张')).toBeVisible();
  await page.getByLabel('账号', { exact: true }).fill('13800000001');
  await page.getByLabel('密码', { exact: true }).fill('qorra123');
  await page.getByLabel('验证码', { exact: true }).fill(captchas.at(-1)?.code ?? '');
  await tap(page, '登录');

  await page.getByRole('tab', { name: '工作台' }).click();
  const count = (name: string) =>
    page
      .locator('app-wendro .tiles button', { has: page.getByText(name, { exact: true }) })
      .locator('ion-badge');
  const toClaim = Number(await count('接单').textContent());
  const toSign = Number(await count('签到').textContent());
  await tap(page, /接单/);

  const work = orderIn(
    TO_CLAIM,
    ({ assignEngineerList = [], demanderCorp }) =>
      demanderCorp === '1' && assignEngineerList.some(({ userId }) => userId === engineer),
  );
  await page.locator('app-wendro-list').getByText(work.checkWorkCode).click();
  const detail = page.locator('app-work-detail');
  await expect(detail.locator('.state')).toHaveText('待接单');

  // What is missing comes into view, from whichever tab.
  await detail.locator('ion-segment-button', { hasText: '过程' }).click();
  await tap(page, '接单');
  await tap(page, '接单');
  await expect(page.getByText('未定位接单地址，请定位！')).toHaveCount(1);
  const address = detail.locator('.tap', { hasText: '接单地址' });
  await expect(address).toBeInViewport();
  await expect(address).toContainText('为必填项');
  await address.click();
  await tap(page, '确定');
  await expect(address).toContainText('杭州市');
  let counts = 0;
  page.on('request', (request) => void (counts += +request.url().endsWith('/user/status/count')));
  await tap(page, '接单');
  await expect(page.getByText('接单成功，快快行动吧～')).toBeVisible();
  expect(counts).toBe(1);
  await tap(page, '查看工单');

  await expect(detail.locator('.state')).toHaveText('待签到');
  expect(work).toMatchObject({ workStatus: TO_SIGN, engineer });
  expect(work.acceptAddress).toContain('杭州市');
  await page.goto('/home/wendro');
  await expect(count('接单')).toHaveText(`${toClaim - 1}`);
  await expect(count('签到')).toHaveText(`${toSign + 1}`);
});

test('what the server refuses leaves the order as it was', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const work = orderIn(TO_SIGN, (one) => one.engineer === engineer && !!one.bookTimeEnd);
  const { bookTimeEnd } = work;
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  const booking = page.locator('.tap', { hasText: '预约时间' });
  const booked = await booking.locator('dd').textContent();

  await page.route('**/work-booking/**', (route) => route.abort());
  await booking.click();
  await page
    .locator('ion-datetime')
    .getByRole('button', { name: /月15日/ })
    .click();
  await tap(page, '确定');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(booking.locator('dd')).toHaveText(booked ?? '');
  expect(work.bookTimeEnd).toBe(bookTimeEnd);

  await page.route('**/work-attention/**', (route) => route.abort());
  await expect(page.getByText('网络异常，请稍后重试')).toBeHidden();
  await tap(page, '关注');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(page.getByRole('button', { name: '关注', exact: true })).toBeVisible();
});

test('the engineer books, follows, and chooses who helps him', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const work = orderIn(TO_SIGN, (one) => one.engineer === engineer && !one.bookTimeEnd);
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, /出/);
  await expect(page.getByText(/请先电话确认！|预约时间不得为空！/)).toBeVisible();

  await page.locator('.tap', { hasText: '请选择预约时间' }).click();
  await tap(page, '确定');
  await expect(page.getByText('预约时间修改成功！')).toBeVisible();
  expect(Math.abs((work.bookTimeEnd ?? 0) - Date.now())).toBeLessThan(120_000);

  await page.locator('.tap', { hasText: '请选择协同工程师' }).click();
  await page.locator('app-wendro-work-select-engineer').getByText('陈志强').click();
  await tap(page, '确定');
  await expect(page.locator('.tap', { hasText: '协同工程师' })).toContainText('陈志强');
  expect(work.togetherEngineerList).toEqual([{ engineerId: '1002', engineerName: '陈志强' }]);
  const [helper] = users.filter(({ userId }) => userId === '1002');
  const session = sessionOf(`Bearer ${signIn(helper).access_token}`, '{"corpId":"3"}');
  expect(session && findWorks(session, 'user', { workStatuses: `${TO_SIGN}` })).toContain(work);

  await tap(page, '关注');
  await expect(page.getByText('工单关注成功')).toBeVisible();
  expect(work.followers).toContain(engineer);
});

test('a helper who is there first waits for the engineer', async ({ page, signInAs }) => {
  await signInAs('陈志强');
  const work = orderIn(TO_SIGN, (one) => one.engineer === engineer && !one.goTime);
  const helper = { engineerId: '1002', engineerName: '陈志强' };
  Object.assign(work, { workType: '101', bookTimeEnd: 0, togetherEngineerList: [helper] });
  await page.clock.install();
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '签到');
  const told = page.getByText('工程师出发后才能签到！');
  await expect(told).toBeVisible();
  await page.clock.runFor(10_000);
  await expect(told).toBeHidden();

  // On a slow line the first answer counts, however often he has asked since.
  work.goTime = Date.now();
  const asked = new Promise<Route>((resolve) => {
    void page.route('**/work-request/detail/*', resolve);
  });
  await tap(page, '签到');
  const first = await asked;
  await page.clock.runFor(5000);
  await expect(told).toBeVisible();
  await tap(page, '签到');
  await first.continue();
  await expect(page).toHaveURL(/to-sign/);
});

test('an engineer goes on while the server tells no more of him than his rights', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/home/wendro');
  await expect(page.getByText('补建工单')).toBeVisible();
  await page.route('**/api/uas/**', (route) => route.fulfill({ status: 500 }));
  const work = orderIn(TO_SIGN, (one) => one.engineer === engineer && !one.goTime);
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  const step = page.locator('ion-footer').getByRole('button', { name: /出.*发/ });
  await expect(page.getByText(work.workCode)).toBeVisible();
  await expect(step).toHaveCount(0);
  await page.route('**/user-right/list', (route) => route.continue());
  await pull(page);
  await expect(step).toBeVisible();
  // His company's own fields stand in the report.
  await page.goto(`/wendro/finish/to-locale-finish?workId=${work.workId}`);
  await expect(page.getByText('处理结果', { exact: true })).toBeVisible();
});

test('a step is open only while the order still stands where the page shows it', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  const work = orderIn(WorkStatus.TO_HANDLE);
  const loads: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/work-request/detail/')) loads.push(request.url());
  });
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '分配');
  await expect(page).toHaveURL(new RegExp(`/wendro/handle/to-handle\\?.*workId=${work.workId}`));
  // Mere return doesn't load it again.
  await page.goBack();
  await expect(page.getByRole('button', { name: '分配' })).toBeVisible();
  expect(loads).toHaveLength(1);

  work.workStatus = WorkStatus.TO_ASSIGN;
  await tap(page, '分配');
  await expect(page.getByText('工单现在是“待派单”，不能进行此操作！')).toBeVisible();
  await expect(page.locator('app-work-detail .state')).toHaveText('待派单');
});

test('on a weak network an order is claimed once, and an address located once', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const work = orderIn(
    TO_CLAIM,
    ({ assignEngineerList = [] }) => assignEngineerList[0].userId === engineer,
  );
  // What his demander asks for isn't known, but never taken for nothing.
  await page.route('**/demander/getConfig', (route) => route.abort(), { times: 1 });
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '接单');
  await expect(page.getByText('未定位接单地址，请定位！')).toBeVisible();
  const address = page.locator('.tap', { hasText: '接单地址' });
  await address.click();
  await tap(page, '确定');
  await expect(address).toContainText('杭州市');

  const reloaded = page.waitForResponse('**/work-request/detail/**');
  await page.route('**/engineer/claim', (route) => route.abort(), { times: 1 });
  await tap(page, '接单');
  await reloaded;
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(address).toContainText('杭州市');

  // The second try arrives, and only its answer is lost.
  await loseAnswer(page, '**/engineer/claim');
  await tap(page, '接单');
  await expect(page.getByText('接单成功，快快行动吧～')).toBeVisible();
  await tap(page, '查看工单');
  await expect(page.locator('app-work-detail .state')).toHaveText('待签到');
  expect(work).toMatchObject({ workStatus: TO_SIGN, engineer });
});

test.describe('under a finger', () => {
  test.use({ hasTouch: true });

  test('scrolling may begin on a tab, which is not chosen by that', async ({ page, signInAs }) => {
    await signInAs('李伟');
    await page.goto(`/wendro/work-detail?workId=${orderIn(WorkStatus.IN_SERVICE).workId}`);
    const tab = page.locator('ion-segment-button', { hasText: '过程' });
    await expect(tab).toBeVisible();
    const { x = 0, y = 0 } = (await tab.boundingBox()) ?? {};
    const finger = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove', up: number) =>
      finger.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: [{ x: x + 20, y: y + 20 - up }],
      });
    await touch('touchStart', 0);
    for (let up = 10; up <= 100; up += 10) await touch('touchMove', up);
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await expect.poll(async () => (await tab.boundingBox())?.y).toBeLessThan(y - 50);
    await expect(tab).not.toContainClass('segment-button-checked');
    // A finger would only stop the page, which may still be moving.
    await tab.click();
    await expect(tab).toContainClass('segment-button-checked');
  });
});

test.describe('in a low window', () => {
  test.use({ viewport: { width: 320, height: 200 } });

  test("an order's pictures pass below its tabs", async ({ page, signInAs }) => {
    await signInAs('李伟');
    const { workId } = orderIn(WorkStatus.IN_SERVICE, ({ fileList }) => !!fileList?.length);
    await page.goto(`/wendro/work-detail?workId=${workId}`);
    const picture = page.getByAltText('报修附件').first();
    const tab = page.locator('ion-segment-button', { hasText: '过程' });
    await expect(picture).toBeVisible();
    await scrollToEnd(page);
    const { y = 0 } = (await tab.boundingBox()) ?? {};
    expect((await picture.boundingBox())?.y).toBeLessThan(y + 44);
    await tab.click();
    await expect(page.locator('app-progress-tab')).toBeVisible();
  });
});

/** Whoever calls the server by himself gets no further than by the app. */
const refusals: [userName: string, corpId: string, key: OperationKey, answer: string][] = [
  ['周敏', '2', 'claim', '工单不存在，或您无权查看该工单！'],
  ['王芳', '3', 'claim', '您在当前企业没有“接单”的权限！'],
  ['刘洋', '3', 'claim', '该工单没有派给您！'],
  ['李伟', '4', 'claim', '该工单不由您当前的企业处理，请切换企业后重试！'],
  ['李伟', '3', 'delay', '工单现在是“待接单”，不能“工单延期”！'],
  ['李伟', '3', 'recallAssignment', '您在当前企业没有“撤回派工”的权限！'],
];

test('right, role, corporation and state decide about every step', () => {
  const { workId } = orderIn(
    TO_CLAIM,
    ({ assignEngineerList = [] }) => assignEngineerList[0].userId === engineer,
  );
  for (const [userName, corpId, key, answer] of refusals) {
    const user = users.find((one) => one.userName === userName);
    const session =
      user && sessionOf(`Bearer ${signIn(user).access_token}`, `{"corpId":"${corpId}"}`);
    expect(() => session && allowStep(session, workId, key), userName).toThrow(answer);
  }
});
