import { signIn } from '../gateway/session.ts';
import { evaluations } from '../gateway/world/evaluations.ts';
import { users } from '../gateway/world/users.ts';
import { nameOf, type OperationKey } from '../gateway/world/work-operations.ts';
import { works, type Work } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, expect, leaveApp, loseAnswer, scrollToEnd, tap, test } from './app.ts';

const { TO_DISPATCH, TO_HANDLE, TO_ASSIGN, TO_SIGN, TO_EVALUATE, CLOSED } = WorkStatus;
const [machine, module] = ['machine', 'module'].map((name) => `gateway/world/pictures/${name}.jpg`);

/** The bank 1 wants to know everything, the bank 2 nothing. */
function workIn(workStatus: number, demanderCorp: string, fits: (work: Work) => boolean) {
  const work = works.find(
    (one) => one.workStatus === workStatus && one.demanderCorp === demanderCorp && fits(one),
  );
  if (!work) throw new Error(`no such order in ${workStatus}`);
  return work;
}

/** Whose engineer hasn't set out yet. */
function isWaiting({ engineer, serviceCorp, goTime }: Work): boolean {
  return engineer === '1001' && serviceCorp === '3' && !goTime;
}

/** How often the step stands in the order's history. */
function times(work: Work, key: OperationKey): number {
  const { workOperateList = [] } = work;
  return workOperateList.filter(({ operateTypeName }) => operateTypeName === nameOf(key)).length;
}

test('an order goes to the company on the screen, and once, though the answer gets lost', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  const work = workIn(TO_DISPATCH, '1', () => true);
  await page.goto(`/wendro/dispatch/to-dispatch?workId=${work.workId}&demanderCorp=1`);
  const rows = page.locator('app-pick-list ion-item');
  await expect(rows).toHaveCount(20);
  await scrollToEnd(page);
  await expect(rows).toHaveCount(22);
  await page.getByText('安捷设备服务有限公司').click();
  await page.getByRole('searchbox').fill('安捷');
  await expect(rows).toHaveCount(1);
  await tap(page, '确定');
  await expect(page.getByText('请选择服务商！')).toBeVisible();

  await rows.click();
  await loseAnswer(page, '**/custom/dispatch');
  await tap(page, '确定');
  await expect(page.getByText('工单已提单成功')).toBeVisible();
  expect(work.serviceCorp).toBe('801');
  expect(times(work, 'dispatch')).toBe(1);
});

test('查看工单 shows how the order stands, also when the server failed to tell after the step', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  const { workId } = workIn(TO_HANDLE, '1', ({ serviceCorp }) => serviceCorp === '3');
  await page.goto(`/wendro/work-detail?workId=${workId}`);
  await tap(page, '分配');
  await page.locator('app-branch-cards').getByText('杭州城东服务站').click();
  const order = '**/work-request/detail/*';
  await page.route(order, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }));
  await tap(page, '确定');
  await expect(page.getByText('分配成功～')).toBeVisible();
  await page.unroute(order);
  await tap(page, '查看工单');
  await expect(page.locator('app-work-detail .state')).toHaveText('待派单');
});

test('branches near the phone come first, but never in place of what the user searches', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  const work = workIn(TO_ASSIGN, '1', ({ serviceBranch }) => serviceBranch === '31');
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '更多操作');
  let found = () => {};
  const late = new Promise<void>((resolve) => (found = resolve));
  await page.route('**/uas/area/get', (route) => late.then(() => route.continue()));
  await tap(page, '转处理');
  const cards = page.locator('app-branch-cards ion-card');
  await page.getByRole('searchbox').fill('宁波');
  await expect(cards).toHaveCount(2);
  const answer = page.waitForResponse('**/uas/area/get');
  found();
  await answer;
  await page.getByRole('searchbox').fill('');
  await expect(cards).toHaveCount(20);
  await scrollToEnd(page);
  await expect(cards).toHaveCount(23);

  await tap(page, '选择网点区域');
  const areas = page.locator('vek-city-picker-two');
  await areas.getByText('浙江省').click();
  await areas.getByText('宁波市').click();
  await tap(areas, '确定');
  await expect(cards).toHaveCount(2);
  await expect(page.getByText('浙江省宁波市', { exact: true })).toBeVisible();
  await cards.first().click();
  await expect(page.getByText('所属区域')).toBeVisible();
  await tap(page, '确定');
  await expect(page.getByText('分配成功～')).toBeVisible();
  expect(work).toMatchObject({ workStatus: TO_ASSIGN, serviceBranch: '50' });
  expect(times(work, 'turnHandle')).toBe(1);
});

test('a call is confirmed with the proposed time, also when that got lost at first', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const work = workIn(TO_SIGN, '1', isWaiting);
  await page.route('**/work-deal/*', (route) => route.abort(), { times: 1 });
  const lost = page.waitForEvent('requestfailed');
  await page.goto(`/wendro/confirm-call?workId=${work.workId}`);
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('通话记录截图').click();
  await (await chooser).setFiles(machine);
  await lost;
  await tap(page, '提交');
  await expect(page.getByText('电话确认成功').first()).toBeVisible();
  expect(work.phoneConfirmTime).toBeGreaterThan(0);
});

test('a picture that the phone has ended on its way goes out when the user is back', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const work = workIn(TO_SIGN, '1', isWaiting);
  await page.route('**/uploadFile', () => {});
  await page.goto(`/wendro/confirm-call?workId=${work.workId}`);
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('通话记录截图').click();
  await (await chooser).setFiles(machine);
  await expect(page.getByRole('img', { name: '正在上传' })).toBeVisible();
  await leaveApp(page);
  await page.unroute('**/uploadFile');
  await page.reload();
  await tap(page, '提交');
  await expect(page.getByText('电话确认成功').first()).toBeVisible();
});

test('what a demander wants to know of the way is asked for one by one', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const work = workIn(TO_SIGN, '1', isWaiting);
  Object.assign(work, { phoneConfirmTime: Date.now() });
  await page.goto(`/wendro/set-out/to-set-out?workId=${work.workId}`);
  const refused = async (text: string) => {
    await tap(page, '提交');
    await expect(page.locator('ion-toast').getByText(text)).toBeVisible();
  };
  await refused('未定位到出发地址！');
  await expect(page.locator('.frame.missing')).toBeVisible();
  await page.getByText('出发地址', { exact: true }).click();
  const selector = page.locator('app-address-selector');
  await expect(selector).toContainText('杭州市');
  await tap(selector, '确定');
  await page.getByLabel('单程公里数').fill('0.04');
  await refused('请填写单程公里数！');
  await expect(page.getByLabel('单程公里数')).toHaveValue('0');
  await page.getByLabel('单程公里数').fill('-2.55');
  await refused('请上传导航路线截图！');
  const attach = async (photo: string) => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByText('公里数图').click();
    await (await chooser).setFiles(photo);
  };
  const pictures = page.getByAltText('公里数图');
  await attach(machine);
  const first = await pictures.getAttribute('src');
  await attach(module);
  await expect(pictures).not.toHaveAttribute('src', first ?? '');
  await expect(pictures).toHaveCount(1);

  // The phone may end the app while its camera is open.
  await leaveApp(page);
  await page.reload();
  await expect(pictures).toHaveCount(1);
  await expect(page.getByLabel('单程公里数')).toHaveValue('2.5');
  await tap(page, '提交');
  await expect(page.getByText('提交成功，请尽快到达现场签到！')).toBeVisible();
  expect(work).toMatchObject({ kilometers: 2.5, goAddress: expect.stringContaining('杭州市') });
});

test('an arrival is later than the departure, and its place is left out knowingly', async ({
  page,
  signInAs,
}) => {
  await signInAs('陈志强');
  const work = workIn(TO_SIGN, '2', isWaiting);
  const goTime = Math.floor(Date.now() / 60_000) * 60_000;
  const helper = { engineerId: '1002', engineerName: '陈志强' };
  Object.assign(work, { goTime, togetherEngineerList: [helper], workSignList: [] });
  await page.clock.setFixedTime(goTime);
  await page.route('**/work-request/detail/**', async (route) => {
    const response = await route.fetch();
    const { data, ...reply } = await response.json();
    await route.fulfill({ json: { ...reply, data: { ...data, currentTime: goTime + 20_000 } } });
  });
  await page.goto(`/wendro/sign/to-sign?workId=${work.workId}`);
  const refused = async (text: string) => {
    await tap(page, '提交');
    await expect(page.locator('ion-toast').getByText(text)).toBeVisible();
  };
  await refused('请选择交通工具！');
  await choose(page, '交通工具', '出租车');
  await page.getByLabel('交通说明').fill('  ');
  await refused('交通工具为[出租车]时，交通说明必填！');
  await expect(page.getByLabel('交通说明')).toHaveValue('');
  await page.getByLabel('交通说明').fill('从地铁口打车');
  await refused('到达时间不能早于或等于出发时间');
  await choose(page, '交通工具', '现场');
  await tap(page, '提交');
  await expect(page.getByText('未定位签到地点，确定提交吗？')).toBeVisible();
  await tap(page, '取消');
  expect(work.workSignList).toEqual([]);
  await tap(page, '提交');
  const sent = page.waitForRequest('**/engineer/sign');
  await tap(page, '确定');
  await expect(page.getByText('签到成功～')).toBeVisible();
  expect((await sent).postDataJSON()).toMatchObject({ trafficNote: '从地铁口打车' });
  // The order's own engineer is still on his way.
  expect(work).toMatchObject({ workStatus: TO_SIGN, workSignList: [{ operator: '1002' }] });
});

test('an order that was sent back shows it also when the dialog was left meanwhile', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const { workId } = workIn(TO_SIGN, '1', isWaiting);
  await page.goto(`/wendro/work-detail?workId=${workId}`);
  await tap(page, '更多操作');
  await tap(page, '退回派工');
  const dialog = page.locator('app-wendro-work-reason');
  await dialog.getByText('客户要求改期').click();
  await page.route('**/assign/return', async (route) => {
    // The phone's back button closes a dialog like this.
    await dialog.evaluate((one) =>
      one.closest<HTMLElement & { dismiss(): Promise<boolean> }>('ion-modal')?.dismiss(),
    );
    await expect(dialog).toHaveCount(0);
    await route.continue();
  });
  await tap(page, '确定');
  await expect(page.locator('app-work-detail .state')).toHaveText('待派单');
});

test('nobody rates what he has not seen, and the company finds what was said', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  const work = workIn(
    TO_EVALUATE,
    '1',
    ({ serviceCorp, creator }) => serviceCorp === '3' && creator === '1005',
  );
  await page.route('**/service-evaluate/list', (route) => route.abort());
  await page.goto(`/wendro/evaluate/make-evaluate?workId=${work.workId}&serviceCorp=3`);
  await expect(page.getByText('加载失败')).toBeVisible();
  await expect(page.getByRole('button', { name: '提交' })).toBeDisabled();
  await page.unroute('**/service-evaluate/list');
  await tap(page, '重新加载');
  await tap(page, '慢');
  const tag = page.getByRole('checkbox', { name: '准时到达' });
  await tag.click();
  await tag.click();
  await leaveApp(page);
  await page.reload();
  await expect(page.getByText('慢', { exact: true })).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('感谢您的评价')).toBeVisible();
  expect(work.workStatus).toBe(CLOSED);
  expect(evaluations.at(-1)).toMatchObject({
    remark: null,
    workEvaluateIndexDtoList: [{ score: '5' }, { score: '5' }, { score: '1' }],
    workEvaluateTagDtoList: [],
  });

  await signInAs('王芳');
  await page.goto('/wendro/evaluate');
  const period = page.locator('ion-select').first();
  await page.locator('ion-select').last().click();
  await page.getByRole('radio', { name: '响应速度' }).click();
  await tap(page, '确定');
  await page.locator('app-evaluate ion-item').first().click();
  await expect(page.locator('app-select-evaluate ion-card').nth(1)).toContainText(work.workId);
  await tap(page.locator('app-select-evaluate'), '返回');

  await page.route('**/work-evaluate/list', (route) => route.abort());
  await period.click();
  await page.getByRole('radio', { name: '近一年' }).click();
  await tap(page, '确定');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(period).toContainText('本月');
});

test('the office sends a finish back to its engineer', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const work = workIn(
    CLOSED,
    '1',
    (one) => one.engineer === '1001' && one.finishCheckStatus === 1 && one.serviceMode === 1,
  );
  await page.goto('/dev/office');
  const row = page.locator('app-office ion-item', { hasText: work.checkWorkCode });
  await row.getByRole('button', { name: '不通过' }).click();
  await expect(row).toHaveCount(0);
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await expect(page.locator('app-work-detail .state')).toHaveText('审核不通过');
  await expect(page.getByRole('button', { name: '编辑完成信息' })).toBeVisible();
});

/** Whoever calls the server by himself gets no further than by the app. */
const refusals: [userName: string, state: number, address: string, body: object, answer: string][] =
  [
    ['周敏', TO_DISPATCH, 'work-transfer/custom/dispatch', { serviceCorp: '9' }, '请选择服务商！'],
    ['王芳', TO_ASSIGN, 'work-transfer/service/turn/handle', { serviceBranch: '33' }, '本企业'],
    ['王芳', TO_ASSIGN, 'work-assign/assign', {}, '请先选择工程师！'],
    [
      '王芳',
      TO_ASSIGN,
      'work-assign/assign',
      { assignEngineerList: [{ userId: '1005' }] },
      '本企业',
    ],
    ['李伟', TO_ASSIGN, 'work-assign/assign', {}, '没有“派单”的权限'],
    [
      '李伟',
      TO_SIGN,
      'work-deal/engineer/phoneConfirm',
      { phoneConfirmTime: '2027-01-01' },
      '截图',
    ],
    ['陈志强', TO_SIGN, 'work-engineer-go/engineer/go', {}, '只有该工单的工程师'],
    ['李伟', TO_SIGN, 'work-sign/engineer/sign', { traffic: 13 }, '请选择交通工具！'],
    ['王芳', TO_EVALUATE, 'work-evaluate/add', {}, '只有建单人'],
    ['周敏', TO_EVALUATE, 'work-evaluate/add', {}, '请评价“服务态度”！'],
    ['周敏', CLOSED, 'work-evaluate/add', {}, '不能“评价”'],
  ];

test('the server takes no step that is incomplete or not the caller’s', async ({
  request,
  signInAs: _seeded,
}) => {
  for (const [userName, state, address, body, answer] of refusals) {
    const user = users.find((one) => one.userName === userName) ?? users[0];
    const { workId } = workIn(
      state,
      '1',
      ({ serviceCorp = '3', creator, engineer = '1001' }) =>
        serviceCorp === '3' && creator === '1005' && engineer === '1001',
    );
    const reply = await request.post(`/api/wendro/${address}`, {
      headers: {
        Authorization: `Bearer ${signIn(user).access_token}`,
        'Common-Params': JSON.stringify({ corpId: user.corps[0].corpId }),
      },
      data: { ...body, workId },
    });
    expect(await reply.json(), `${userName} ${address}`).toMatchObject({
      code: 1,
      msg: expect.stringContaining(answer),
    });
  }
});
