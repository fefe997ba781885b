import type { Page, Route } from '@playwright/test';
import { momentOf } from '../gateway/world/days.ts';
import { cases, isOrvb, type Case } from '../gateway/world/kl-cases.ts';
import { repairs } from '../gateway/world/kl-repairs.ts';
import { stations } from '../gateway/world/kl-staff.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, chooseNow, expect, leaveApp, loseAnswer, tap, test } from './app.ts';

const { TO_SIGN, IN_SERVICE, CANCELED } = WorkStatus;
const engineer = '1012';
const face = new URL('../gateway/world/pictures/face.jpg', import.meta.url).pathname;

/** An open CASE of 黄志刚; the one bank asks for faces and escorts. */
function caseOf(workStatus: number, ofOrvb: boolean): Case {
  const [found] = cases.filter(
    (one) =>
      one.workStatus === workStatus &&
      one.engineers.split(',').includes(engineer) &&
      isOrvb(one.customId) === ofOrvb,
  );
  return found;
}

function open(page: Page, screen: string, query: Record<string, string> = {}) {
  return page.goto(`/kl/work/${screen}?${new URLSearchParams(query)}`);
}

/** Chooses an entry from the picker that a row opens. */
async function pick(page: Page, label: string, ...entries: string[]): Promise<void> {
  await page.locator('app-picker-row', { hasText: label }).first().click();
  const picker = page.locator('ion-modal');
  for (const entry of entries) await picker.locator('ion-item', { hasText: entry }).click();
  await expect(picker).toHaveCount(0);
}

test.beforeEach(({ signInAs }) => signInAs('黄志刚'));

test('a list of CASEs is searched and filtered, and opens one', async ({ page }) => {
  const asked: Record<string, unknown>[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/listCaseByWorkStatus')) asked.push(request.postDataJSON());
  });
  await open(page, 'case-list', { key: 'sign', title: '待签到', workStatuses: '50' });
  await expect(page.getByText(/^待签到\s\(\d+\)$/)).toBeVisible();
  expect(asked[0]).toMatchObject({ workStatuses: '50', ifUserKey: 'Y', pageNum: 1 });

  const one = caseOf(TO_SIGN, false);
  const { workCode } = one;
  // The filter begins with this day.
  one.sysCreateTime = momentOf(Date.now());
  await page.getByRole('searchbox').fill(workCode);
  await page.getByRole('searchbox').press('Enter');
  await expect(page.getByText(/^待签到\s\(1\)$/)).toBeVisible();

  // What is filtered for takes the place of what was searched for.
  await tap(page, '筛选');
  await tap(page, '展开更多查询条件');
  await tap(page, '客户名称 全部');
  await expect(page.getByText('请先选择服务站！')).toBeVisible();
  await page.getByLabel('CASE编号').fill(workCode.toLowerCase());
  await expect(page.getByLabel('CASE编号')).toHaveValue(workCode);
  await choose(page, 'CASE状态', '开启');
  await tap(page, '查询');
  await expect.poll(() => asked.at(-1)).toMatchObject({ workCode, workStatus: '开启' });

  await page.locator('vek-case-item', { hasText: workCode }).click();
  await expect(page.locator('app-case-detail')).toContainText(workCode);
});

test('an engineer signs in at the site, and only then may close the CASE', async ({ page }) => {
  const one = caseOf(TO_SIGN, true);
  const { workCode } = one;
  // At this bank it isn't enough to be there.
  one.signTime = one.reportTime;
  await open(page, 'case-detail', { workCode });
  await expect(page.getByRole('button', { name: '签到', exact: true })).toBeVisible();
  await tap(page, '关闭CASE');
  await expect(page.getByText('请先进行人脸签到！')).toBeVisible();

  const form = page.locator('app-case-sign');
  await expect(form.getByText('签到时间')).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('人脸识别图片不能为空，请上传一张！')).toBeVisible();
  // The server has the photo, but its answer gets lost.
  await loseAnswer(page, '**/uploadFaceImgBase64');
  for (const count of [1, 2]) {
    const chooser = page.waitForEvent('filechooser');
    await tap(page, '相册');
    await (await chooser).setFiles(face);
    await expect(form.getByAltText('人脸签到')).toHaveCount(count);
    expect(one.faces).toHaveLength(count);
  }
  await form.getByLabel('陪同人员统一认证号').fill('1234567890123');
  await tap(page, '提交');
  await expect(page.getByText('陪同人员统一认证号长度不能超过12！').last()).toBeVisible();
  await form.getByLabel('陪同人员统一认证号').fill('980045210');
  await tap(page, '提交');
  await expect(page.getByText('人脸识别图片只需要上传一张！')).toBeVisible();
  await loseAnswer(page, '**/delQmxCaseImg');
  await form.getByLabel('删除').first().click();
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await form.getByLabel('删除').first().click();
  await expect(form.getByAltText('人脸签到')).toHaveCount(1);

  await loseAnswer(page, '**/signSubmit');
  await tap(page, '提交');
  await expect(page.getByText('签到成功～')).toBeVisible();
  expect(one).toMatchObject({ workStatus: IN_SERVICE, escort: '980045210' });
  expect(one.traces.filter(({ type }) => type === '签到')).toHaveLength(1);

  await tap(page, '查看CASE');
  await expect(page.getByRole('button', { name: '签到', exact: true })).toHaveCount(0);
  await expect(page.locator('app-case-detail').getByAltText('人脸签到')).toBeVisible();
  await tap(page, '关闭CASE');
  await expect(page).toHaveURL(/case-finish/);
});

test('a photo that arrives after its form was opened anew stands in it', async ({ page }) => {
  const { workCode } = caseOf(TO_SIGN, true);
  const uploads: Route[] = [];
  await page.route('**/uploadFaceImgBase64', (route) => void uploads.push(route));
  await open(page, 'case-detail', { workCode });
  await tap(page, '签到');
  const chooser = page.waitForEvent('filechooser');
  await tap(page, '相册');
  await (await chooser).setFiles(face);
  await expect.poll(() => uploads.length).toBe(1);
  const form = page.locator('app-case-sign');
  await form.locator('ion-back-button').click();
  await tap(page, '签到');
  await expect(form.getByText('签到时间')).toBeVisible();
  await uploads[0].continue();
  await expect(form.getByAltText('人脸签到')).toHaveCount(1);
});

test('the menu puts a CASE under monitoring, and leads to its cancellation', async ({ page }) => {
  const one = caseOf(TO_SIGN, false);
  const { workCode } = one;
  await open(page, 'case-detail', { workCode });
  await tap(page, '更多操作');
  await tap(page, '设置监控');
  await expect(page.getByText('设置监控成功！')).toBeVisible();
  await tap(page, '确定');
  await tap(page, '更多操作');
  await expect(page.getByRole('button', { name: '撤消监控' })).toBeVisible();
  await tap(page, '取消CASE');

  await page.getByLabel('取消原因').fill('设备已恢复正常');
  await tap(page, '快捷选择');
  await page.locator('ion-modal ion-item').first().click();
  await tap(page, '确定');
  await expect(page.getByLabel('行方陪同人员联系方式')).toHaveValue(/^1\d{10}$/);
  // The monitoring stands in the history as well: it doesn't tell that this has arrived.
  await page.route('**/cancelCaseSubmit', (route) => route.abort(), { times: 1 });
  await tap(page, '提交');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  // Meanwhile a colleague has taken a step. The form shows nothing of the CASE: the user has to go and see.
  Object.assign(one, { modTime: 'another', serviceRequest: '同事已到现场' });
  for (const _ of ['refused', 'and again']) {
    const refused = page.waitForResponse('**/cancelCaseSubmit');
    await tap(page, '提交');
    await (await refused).finished();
  }
  await expect(page.getByText('CASE已有变化，请核对后重新提交！')).toBeVisible();
  await page.locator('app-case-cancel ion-back-button').click();
  await expect(page.getByText('同事已到现场')).toBeVisible();
  await tap(page, '更多操作');
  await tap(page, '取消CASE');
  await expect(page.getByLabel('取消原因')).toHaveValue('设备已恢复正常');
  await tap(page, '提交');
  await expect(page.getByText('取消成功')).toBeVisible();
  await expect(page.locator('app-case-detail ion-badge')).toHaveText('取消');
  expect(one.workStatus).toBe(CANCELED);
  await tap(page, '更多操作');
  await expect(page.locator('app-fast-option')).toHaveText('功能直达');
});

test('a new appointment proposes when the CASE is finished, unless the user says so', async ({
  page,
}) => {
  const one = caseOf(TO_SIGN, false);
  const row = (label: string) => page.locator('app-date-time-row', { hasText: label });
  const bookAgain = async () => {
    await open(page, 'case-delay', { workCode: one.workCode });
    await choose(page, '延期情况', '延期至次日');
    await chooseNow(page, '重新预约时间');
  };
  const asked: Route[] = [];
  await page.route('**/calcExpectCompletionTime', (route) => void asked.push(route));
  one.signTime = '2027-01-01 08:30';
  await bookAgain();
  await tap(page, '提交');
  // The form waits for it, and asks once more.
  await expect.poll(() => asked.length).toBe(2);
  for (const route of asked.splice(0)) await route.continue();
  await expect(page.getByText('具体内容:为必填项')).toBeVisible();
  await expect(row('预计完成时间')).toContainText(/\d:\d/);
  // Whoever comes again tomorrow hasn't arrived; otherwise he has.
  await expect(row('实际到达时间')).not.toContainText('08:30');
  await choose(page, '延期情况', '当天内延期');
  await expect(row('实际到达时间')).toContainText('08:30');

  await bookAgain();
  await chooseNow(page, '预计完成时间');
  await expect.poll(() => asked.length).toBe(1);
  const reply = page.waitForResponse('**/calcExpectCompletionTime');
  await asked[0].fulfill({ json: { code: 0, msg: '2031-01-01 10:00', data: null } });
  await (await reply).finished();
  await page.getByLabel('具体内容').fill('等待备件');
  await expect(row('预计完成时间')).not.toContainText('2031');

  await tap(page, '提交');
  await expect(page.getByText('延期成功～')).toBeVisible();
  expect(one.traces[0]).toMatchObject({ type: 'CASE延期' });
  expect(one.signTime).toBe('');
});

test('a delay that was begun before midnight counts by the new day', async ({ page }) => {
  const { workCode } = caseOf(TO_SIGN, false);
  await page.route(
    '**/atmcase/delay/*',
    async (route) => {
      const { data, ...reply } = await (await route.fetch()).json();
      await route.fulfill({ json: { ...reply, data: { ...data, today: '2026-01-01' } } });
    },
    { times: 1 },
  );
  await open(page, 'case-delay', { workCode });
  await choose(page, '延期情况', '当天内延期');
  await chooseNow(page, '预计完成时间');
  await page.getByLabel('具体内容').fill('等待备件');
  const renewed = page.waitForResponse('**/atmcase/delay/*');
  await tap(page, '提交');
  await expect(page.getByText('【预计完成时间】只能选择当天')).toBeVisible();
  await (await renewed).finished();
  await tap(page, '提交');
  await expect(page.getByText('延期成功～')).toBeVisible();
});

test.describe('on a phone abroad', () => {
  test.use({ timezoneId: 'Europe/London' });

  test("times are proposed by the server's clock", async ({ page }) => {
    await page.clock.setFixedTime(new Date().setUTCHours(4, 5));
    await open(page, 'case-delay', { workCode: caseOf(TO_SIGN, false).workCode });
    await chooseNow(page, '预计完成时间');
    const row = page.locator('app-date-time-row', { hasText: '预计完成时间' });
    await expect(row).toContainText(' 12:05');
  });
});

test('a CASE is opened for a machine once', async ({ page }) => {
  const before = cases.length;
  // Types that the server didn't tell are asked for again by a tap.
  await page.route('**/listCaseType', (route) => route.fulfill({ status: 500 }), { times: 2 });
  await open(page, 'case-add');
  const types = page.locator('app-select-row', { hasText: 'CASE类型' });
  await types.click();
  await expect(types).toContainText('请选择');
  const fill = async () => {
    await open(page, 'case-add');
    await page.locator('app-picker-row', { hasText: '客户名称' }).click();
    await expect(page.getByText('请先选择服务站！')).toBeVisible();
    await pick(page, '服务站', 'Kelvo宁波服务站');
    await pick(page, '客户名称', '甬江银行', '甬江银行宁波分行');
    await pick(page, '设备网点', '人民路');
    await choose(page, 'CASE类型', '查账');
    await expect(page.getByLabel('报修内容')).toHaveValue('查账');
    await page.locator('app-picker-row', { hasText: '机器型号' }).click();
    await page.locator('ion-modal ion-checkbox').first().click();
    await tap(page, '确定');
    await choose(page, '是否预约', '否');
    await choose(page, '交通工具', '已在现场');
  };
  await fill();
  await loseAnswer(page, '**/addCaseSubmit');
  await tap(page, '提交');
  await expect(page.getByText('新建CASE成功！')).toBeVisible();
  await expect(page).toHaveURL(/home\/wendro/);
  expect(cases).toHaveLength(before + 1);
  expect(cases.at(-1)).toMatchObject({ engineers: engineer, workStatus: IN_SERVICE });

  await fill();
  await tap(page, '提交');
  await expect(page.getByText('已经存在同一类型的开启状态的CASE')).toBeVisible();
  expect(cases).toHaveLength(before + 1);
});

test('a new CASE that comes back keeps the only station, on which the rest depends', async ({
  page,
}) => {
  const list = stations.filter(({ branchName }) => branchName === 'Kelvo宁波服务站');
  await page.route('**/queryServiceBranch', (route) =>
    route.fulfill({ json: { code: 0, msg: 'OK', data: { list } } }),
  );
  await open(page, 'case-add');
  const station = page.locator('app-picker-row', { hasText: '服务站' });
  await expect(station).toContainText('Kelvo宁波服务站');
  await pick(page, '客户名称', '甬江银行', '甬江银行宁波分行');
  await leaveApp(page);
  await page.route('**/queryServiceBranch', (route) => route.abort());
  await page.reload();
  await expect(page.locator('app-picker-row', { hasText: '客户名称' })).toContainText('宁波分行');
  await expect(station).toContainText('Kelvo宁波服务站');
});

test('a work order becomes a CASE, and keeps what was reported', async ({ page }) => {
  const [repair] = repairs.filter(
    ({ workStatus, orders, caseId }) =>
      workStatus === TO_SIGN && !caseId && orders.at(-1)?.executor === engineer,
  );
  // Whose CASE it is, the user's own account tells too.
  await page.route('**/findEngineer', (route) => route.fulfill({ status: 500 }));
  await page.route('**/findWorkOrderById', (route) => route.abort());
  await open(page, 'case-add', { workOrderId: repair.orders[0].workOrderId });
  await tap(page, '提交');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await page.unroute('**/findWorkOrderById');
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.getByLabel('报修内容')).toHaveValue(`${repair.content}`);
  await expect(page.locator('app-picker-row', { hasText: '制造号' })).toContainText(
    repair.deviceCode,
  );
  await choose(page, 'CASE类型', '其他');
  await choose(page, '交通工具', '已在现场');
  await tap(page, '提交');
  await expect(page.getByText('新建CASE成功！')).toBeVisible();
  expect(repair.caseId).toBe(cases.at(-1)?.workCode);
});

test('whoever says that he travels is not taken for being at the site', async ({ page }) => {
  const [repair] = repairs.filter(
    ({ workStatus, orders, caseId }) =>
      workStatus === TO_SIGN && !caseId && orders.at(-1)?.executor === engineer,
  );
  await page.route('**/ifExistCase', async (route) => {
    await expect(page.locator('ion-loading')).toBeVisible();
    await route.fulfill({ json: { code: 0, msg: 'OK', data: true } });
  });
  await open(page, 'case-add', { workOrderId: repair.orders[0].workOrderId });
  await choose(page, 'CASE类型', '其他');
  // The app has proposed this already, and the user chooses it all the same.
  await choose(page, '交通工具', '自行前往');
  await tap(page, '提交');
  await expect(page.getByText('不是现场CASE，【预计到达时间】不能等于').first()).toBeVisible();
  await expect(page.locator('app-select-row', { hasText: '交通工具' })).toContainText('自行前往');
});

test('the warranty of the machines is asked for until it is known', async ({ page }) => {
  const repair = repairs.find(
    ({ workStatus, caseId, orders }) =>
      workStatus === TO_SIGN && !caseId && orders.at(-1)?.executor === engineer,
  );
  await loseAnswer(page, '**/findDevice');
  const lost = page.waitForEvent('requestfailed');
  await open(page, 'case-add', { workOrderId: `${repair?.orders[0].workOrderId}` });
  await lost;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.locator('app-read-row', { hasText: '保修情况' })).toContainText('保内');
});

test('a change that others plan by needs a reason', async ({ page }) => {
  const one = caseOf(TO_SIGN, false);
  await open(page, 'case-detail', { workCode: one.workCode });
  await tap(page, '修改CASE');
  await expect(page.getByLabel('修改原因')).toHaveCount(0);
  await page.getByLabel('报修内容').fill('读卡器吞卡');
  await tap(page, '提交');
  await expect(page.getByText('报修内容已修改，请输入修改原因').first()).toBeVisible();
  // What he has written doesn't follow the type.
  await choose(page, 'CASE类型', '巡检');
  await page.getByLabel('修改原因').fill('客户补充');
  await loseAnswer(page, '**/modCaseSubmit');
  await tap(page, '提交');
  await expect(page.getByText('CASE修改成功～')).toBeVisible();
  expect(one).toMatchObject({ serviceRequest: '读卡器吞卡', signTime: '', workStatus: TO_SIGN });
  expect(one.traces.filter(({ type }) => type === '修改CASE')).toHaveLength(1);
  // The CASE behind it has changed, whichever way the user goes on.
  await page.goBack();
  await expect(page.locator('app-case-detail')).toContainText('读卡器吞卡');
});
