import type { Page } from '@playwright/test';
import { signIn } from '../gateway/session.ts';
import { users } from '../gateway/world/users.ts';
import { works, type Work } from '../gateway/world/works.ts';
import { AuditResult, WorkStatus } from '../src/app/core/orders/work-order.ts';
import {
  choose,
  chooseNow,
  drawSignature,
  expect,
  goOn,
  leaveApp,
  loseAnswer,
  tap,
  test,
} from './app.ts';

const photo = 'gateway/world/pictures/machine.jpg';

/** An order of 李伟's for this demander. */
function workOf(demanderCorp: string, wanted: Partial<Work>): Work {
  const fits = (work: Work) =>
    Object.entries({
      engineer: '1001',
      serviceCorp: '3',
      serviceMode: 1,
      demanderCorp,
      ...wanted,
    }).every(([name, value]) => work[name as keyof Work] === value);
  const work = works.find(fits);
  if (!work) throw new Error('no such order');
  return work;
}

/** Takes the next step from the order's page. */
async function start(page: Page, { workId }: Work, step: string): Promise<void> {
  await page.goto(`/wendro/work-detail?workId=${workId}`);
  await tap(page, step);
}

/** Opens the form of an order that is being served. */
async function openFinish(page: Page): Promise<Work> {
  const work = workOf('1', { workStatus: WorkStatus.IN_SERVICE, workType: '101' });
  await start(page, work, '服务');
  return work;
}

/** A row of the form. */
function row(page: Page, label: string) {
  return page.locator('app-wendro-work-to-locale-finish').getByText(label, { exact: true });
}

async function attach(page: Page, label: string, ...files: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await row(page, label).click();
  await (await chooser).setFiles(files);
  await expect(page.getByAltText(label)).toHaveCount(files.length);
}

/** Enters what every finish asks for, but for its pictures. */
async function fillIn(page: Page): Promise<void> {
  await chooseNow(page, '服务开始时间');
  await page.clock.setFixedTime(Date.now() + 60 * 60 * 1000);
  await chooseNow(page, '服务完成时间');
  await choose(page, '是否解决', '是');
  await page.getByLabel('服务情况').fill('更换读卡模块');
  await choose(page, '客户满意度', '非常满意');
  await row(page, '客户签名').click();
  await drawSignature(page);
}

test.beforeEach(({ signInAs }) => signInAs('李伟'));

test('an engineer finishes an order on site; nothing that he entered gets lost on the way', async ({
  page,
}) => {
  const work = await openFinish(page);
  await expect(row(page, '客户签名')).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('服务开始时间:为必填项')).toBeVisible();
  await expect(row(page, '服务开始时间')).toBeInViewport();

  await fillIn(page);
  await choose(page, '处理结果', '已修复');
  await attach(page, '设备正面照', photo);

  // The phone rings, and the app is ended while nobody looks at it.
  await leaveApp(page);
  await page.reload();
  await expect(page.getByLabel('服务情况')).toHaveValue('更换读卡模块');

  await page.route('**/engineer/locale/finish', (route) => route.abort(), { times: 1 });
  await tap(page, '提交');
  await expect(page.getByText('上传附件不符合要求，是否之后补传')).toBeVisible();
  await tap(page, '取消');
  await attach(page, '服务报告单', photo);
  await tap(page, '提交');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await tap(page, '提交');

  await expect(page.getByText('恭喜您，完成工单～')).toBeVisible();
  expect(work).toMatchObject({
    workStatus: WorkStatus.TO_EVALUATE,
    finishDescription: '更换读卡模块',
    signatureStatus: AuditResult.PASS,
    filesStatus: 1,
    finishCheckStatus: 1,
    solved: 'Y',
  });
  expect(work.endTime).toBeGreaterThan(work.startTime ?? Infinity);
  expect(work.fileGroupList?.map(({ fileList }) => fileList.length)).toEqual([1, 1]);
});

test('a photo that was still on its way when the app ended goes along, however late its row comes', async ({
  page,
}) => {
  const groups = '**/file-config/demander/list';
  const work = await openFinish(page);
  await fillIn(page);
  await choose(page, '处理结果', '已修复');
  await attach(page, '设备正面照', photo);
  await page.route('**/file/uploadFile', (route) => route.abort());
  const lost = page.waitForEvent('requestfailed');
  const chooser = page.waitForEvent('filechooser');
  await row(page, '服务报告单').click();
  await (await chooser).setFiles(photo);
  await lost;
  await leaveApp(page);
  await page.unroute('**/file/uploadFile');

  let answer = () => {};
  const asked = new Promise<void>((resolve) => {
    void page.route(groups, async (route) => {
      resolve();
      await new Promise<void>((release) => (answer = release));
      await route.continue();
    });
  });
  await page.reload();
  await asked;
  await tap(page, '提交');
  await expect(page.locator('ion-loading')).toBeVisible();
  answer();
  await expect(page.getByText('恭喜您，完成工单～')).toBeVisible();
  expect(work.fileGroupList?.map(({ fileList }) => fileList.length)).toEqual([1, 1]);
});

test.describe('on a phone', () => {
  test.use({
    userAgent: 'Mozilla/5.0 (Linux; Android 15; Pixel 9) Chrome/130.0 Mobile',
    geolocation: { longitude: 120.21, latitude: 30.25 },
    permissions: ['geolocation'],
  });

  test('a report stays as it was sent though the phone moves on before its answer', async ({
    page,
    context,
  }) => {
    await page.clock.install();
    const work = await openFinish(page);
    await fillIn(page);
    await choose(page, '处理结果', '已修复');
    const looks = '**/work-request/detail/*';
    await page.route(looks, (route) => route.abort());
    await loseAnswer(page, '**/engineer/locale/finish');
    await tap(page, '提交');
    await tap(page.locator('ion-alert'), '确定');
    await expect.poll(() => work.workStatus).toBe(WorkStatus.TO_EVALUATE);
    await context.setGeolocation({ longitude: 120.3, latitude: 30.3 });
    await page.clock.runFor(60_000);
    await page.unroute(looks);
    await page.clock.runFor(5_000);
    await expect(page.getByText('恭喜您，完成工单～')).toBeVisible();
    await expect(page.getByText('上次提交的内容已保存')).toHaveCount(0);
  });
});

test('an order is finished also while all that stands beside it is out of order', async ({
  page,
}) => {
  const broken = [
    'service-config/demander/getConfig',
    'file-config/demander/list',
    'work-fee-implement-define/listByWork',
    'custom-field/list',
  ];
  for (const path of broken) {
    await page.route(`**/api/wendro/${path}`, (route) => route.fulfill({ status: 500 }));
  }
  const work = await openFinish(page);
  await fillIn(page);
  await tap(page, '提交');
  await expect(page.getByText('恭喜您，完成工单～')).toBeVisible();
  expect(work).toMatchObject({ workStatus: WorkStatus.TO_EVALUATE, filesStatus: 1 });
});

test('parts are typed where the warehouse says nothing, but not before it was asked', async ({
  page,
}) => {
  await openFinish(page);
  const address = '**/define-demander-corp/check?*';
  const dialog = page.locator('app-wendro-finish-part-unmanaged');
  await page.route(address, (route) => route.abort(), { times: 1 });
  await row(page, '物料更换').click();
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(dialog).toHaveCount(0);
  await page.route(address, (route) => route.fulfill({ json: { code: 1, msg: '暂不支持' } }));
  await row(page, '物料更换').click();
  await tap(dialog, '新增更换');
  await expect(dialog.getByLabel('物料名称')).toBeVisible();
});

test('the form needs no second round trip: its order comes while the way there is checked', async ({
  page,
}) => {
  const work = workOf('1', { workStatus: WorkStatus.IN_SERVICE, workType: '101' });
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  const step = page.getByRole('button', { name: '服务', exact: true });
  await expect(step).toBeVisible();
  const asked = page.waitForRequest(`**/work-request/detail/${work.workId}`);
  await page.route('**/work/check', async (route) => {
    await asked;
    await route.continue();
  });
  // Nor a second tap when the first check gets lost.
  await page.route('**/work/check', (route) => route.abort(), { times: 1 });
  await step.click();
  await expect(row(page, '服务开始时间')).toBeVisible();
});

test('what is entered stays when the order comes once more, since it was asked for twice', async ({
  page,
}) => {
  const { workId } = workOf('1', { workStatus: WorkStatus.IN_SERVICE, workType: '101' });
  const order = '**/work-request/detail/*';
  await page.route(order, (route) => route.abort());
  await page.goto(`/wendro/finish/to-locale-finish?workId=${workId}`);
  const again = page.getByRole('button', { name: '重新加载' });
  await expect(again).toBeVisible();
  await page.unroute(order);
  const asked: (() => void)[] = [];
  await page.route(order, async (route) => {
    await new Promise<void>((answer) => asked.push(answer));
    await route.continue();
  });
  // The app tries again by itself, and so does the user.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect.poll(() => asked.length).toBe(1);
  await again.click();
  await expect.poll(() => asked.length).toBe(2);
  asked[1]();
  await page.getByLabel('服务情况').fill('更换读卡模块');
  const late = page.waitForResponse(order);
  asked[0]();
  await (await late).finished();
  // Whatever follows the answer has happened by then.
  await choose(page, '是否解决', '是');
  await expect(page.getByLabel('服务情况')).toHaveValue('更换读卡模块');
});

/** Forms that a notification can open for another order, with a field of each. */
const forms = [
  ['finish/to-locale-finish', '服务情况'],
  ['finish/edit-locale-finish', '服务情况'],
  ['finish/edit-work-fee', '其他费用说明'],
  ['finish/to-remote-finish', '服务情况'],
  ['set-out/to-set-out', '单程公里数'],
  ['evaluate/make-evaluate', '评价'],
];

test('a form that is opened for another order starts afresh, and keeps what was entered for the first', async ({
  page,
}) => {
  const [one, other] = works.filter(
    ({ engineer, workFeeDto }) => engineer === '1001' && workFeeDto?.otherFeeNote,
  );
  for (const [form, label] of forms) {
    const open = ({ workId }: Work) => goOn(page, `/wendro/${form}?workId=${workId}&serviceCorp=3`);
    const field = page.locator('.ion-page:not(.ion-page-hidden)').getByLabel(label).first();
    await page.goto('/home/wendro');
    await open(one);
    await field.fill('7');
    const isRemote = form.endsWith('remote-finish');
    if (isRemote) await choose(page, '处理结果', '已修复');
    await open(other);
    await expect(field).not.toHaveValue('7');
    if (isRemote) await expect(page.getByText('已修复')).toHaveCount(0);
    await open(one);
    await expect(field).toHaveValue('7');
    if (isRemote) await expect(page.getByText('已修复')).toBeVisible();
  }
});

test('a finish that the office has refused is mended with what was entered before', async ({
  page,
}) => {
  const work = workOf('1', {
    workStatus: WorkStatus.CLOSED,
    finishCheckStatus: 3,
    workType: '101',
  });
  const { startTime, fileGroupList, signature } = work;
  await start(page, work, '编辑完成信息');
  await expect(page.getByLabel('服务情况')).toHaveValue(work.finishDescription ?? '');
  await page.getByLabel('服务情况').fill('已补充说明');
  await row(page, '工单费用').click();
  await page.getByLabel('其他费用', { exact: true }).fill('12.5');
  await tap(page, '保存');
  await expect(row(page, '¥12.5')).toBeVisible();
  await tap(page, '提交');

  await expect(page.getByText('编辑成功！')).toBeVisible();
  await expect(page).toHaveURL(/work-detail/);
  expect(work).toMatchObject({
    workStatus: WorkStatus.CLOSED,
    finishCheckStatus: 1,
    finishDescription: '已补充说明',
    workFeeDto: { otherFee: 12.5 },
    signature,
    fileGroupList,
  });
  expect(Math.floor((work.startTime ?? 0) / 1000)).toBe(Math.floor((startTime ?? 0) / 1000));
});

test("a report that is sent at once waits for the corporation's own fields", async ({ page }) => {
  const refused = { workStatus: WorkStatus.CLOSED, finishCheckStatus: 3 };
  const work = workOf('1', { ...refused, workType: '101' });
  const { customFieldDataList } = work;
  await page.route('**/custom-field/list', async (route) => {
    await expect(page.locator('ion-loading')).toBeVisible();
    await route.continue();
  });
  const send = async () => {
    await page.goto(`/wendro/finish/edit-locale-finish?workId=${work.workId}`);
    await tap(page, '提交');
  };
  await send();
  await expect(page.getByText('编辑成功！')).toBeVisible();
  expect(work.customFieldDataList).toEqual(customFieldDataList);

  Object.assign(work, refused, { customFieldDataList: [] });
  await send();
  await expect(page.getByText('处理结果为必填项')).toBeVisible();
});

test('what was kept of a report that has gone out does not cover the stored one', async ({
  page,
}) => {
  const work = await openFinish(page);
  await page.getByLabel('服务情况').fill('更换读卡模块');
  await leaveApp(page);
  // The report had been sent, and the office has refused it.
  const finishDescription = '已更换读卡模块';
  Object.assign(work, { workStatus: WorkStatus.CLOSED, finishCheckStatus: 3, finishDescription });
  await page.goto(`/wendro/finish/edit-locale-finish?workId=${work.workId}`);
  await expect(page.getByLabel('服务情况')).toHaveValue(finishDescription);
});

test('a report starts afresh for an order that was handed back and has come again', async ({
  page,
}) => {
  const work = await openFinish(page);
  await page.getByLabel('服务情况').fill('钥匙不在网点');
  await leaveApp(page);
  await page.reload();
  await expect(page.getByLabel('服务情况')).toHaveValue('钥匙不在网点');
  await leaveApp(page);
  work.acceptTime = Date.now();
  await page.reload();
  await expect(page.getByLabel('服务情况')).toHaveValue('');
});

test('a missing signature is brought later', async ({ page }) => {
  const work = workOf('1', {
    workStatus: WorkStatus.CLOSED,
    signatureStatus: AuditResult.SUPPLEMENT,
  });
  const others = { groupName: '其他照片', minNum: 0, maxNum: 3, description: '' };
  work.fileGroupList?.push({ configId: '909', ...others, fileList: [] });
  // A group without pictures may come without their list.
  await page.route('**/work-request/detail/*', async (route) => {
    const response = await route.fetch();
    const text = await response.text();
    await route.fulfill({ response, body: text.replaceAll('"fileList":[]', '"fileList":null') });
  });
  await start(page, work, '补传附件');
  const screen = page.locator('app-work-supplement-files');
  await screen.getByText('客户签名').click();
  await drawSignature(page);
  await expect(screen.getByAltText('客户签名')).toBeVisible();
  await loseAnswer(page, '**/supplementFiles');
  await tap(page, '提交');
  await expect(page.getByText('编辑成功！')).toBeVisible();
  expect(work).toMatchObject({ signatureStatus: AuditResult.PASS, workStatus: WorkStatus.CLOSED });
  expect(work.signature).not.toBe('0');
});

test('an engineer settles an order from afar', async ({ page }) => {
  const work = workOf('1', { workStatus: WorkStatus.TO_SERVICE, serviceMode: 2 });
  await start(page, work, '远程服务完成');
  const screen = page.locator('app-wendro-work-to-remote-finish');
  await expect(screen.getByText('远程服务', { exact: true })).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('远程处理方式:为必填项')).toBeVisible();
  await choose(page, '远程处理方式', '电话指导');
  await tap(page, '确定');
  await page.getByLabel('服务情况').fill('指导客户重启');
  await tap(page, '提交');
  await expect(page.getByText('恭喜您，完成工单～')).toBeVisible();
  expect(work).toMatchObject({
    workStatus: WorkStatus.TO_EVALUATE,
    finishDescription: '指导客户重启',
  });
});

test('an engineer enters a job that he has done without an order', async ({ page }) => {
  await page.goto('/home/wendro');
  await page.getByText('补建工单').click();
  await expect(page.getByText('东海银行杭州分行')).toBeVisible();
  await expect(page.getByText('杭州城东服务站')).toBeVisible();
  await choose(page, '工单类型', 'ATM维修');
  await page.getByLabel('委托单号').fill('WT-补-1');
  await page.getByLabel('出厂序列号').fill('hx6820a2410017');
  const form = page.locator('ion-content').filter({ hasText: '提单日期' });
  await form.getByText('设备类型', { exact: true }).click();
  await page.getByText('存取款一体机').click();
  await expect(page.getByLabel('联系人')).toHaveValue('周敏');
  await page.getByLabel('每台设备费用报价').fill('20');
  await page.getByRole('textbox', { name: '服务请求' }).click();
  await page.getByText('卡钞', { exact: true }).click();
  await tap(page, '保存');
  await leaveApp(page);
  await page.reload();
  await expect(page.getByLabel('委托单号')).toHaveValue('WT-补-1');
  await expect(page.getByText('每台设备费用报价')).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('提单日期:为必填项')).toBeVisible();
  await chooseNow(page, '提单日期');
  await tap(page, '提交');

  await expect(page.getByText('补单成功，请签到～')).toBeVisible();
  expect(works.at(-1)).toMatchObject({
    checkWorkCode: 'WT-补-1',
    isSupplement: 'Y',
    workStatus: WorkStatus.TO_EVALUATE,
    engineer: '1001',
    serviceBranch: '31',
    deviceId: '6001',
  });
});

test('a finish that lacks what its demander asks for is refused, whoever sends it', async ({
  request,
}) => {
  const work = workOf('1', { workStatus: WorkStatus.IN_SERVICE, workType: '101' });
  const { workId, smallClass, brand, model, specification, customId, district } = work;
  const whole = {
    workId,
    smallClass,
    brand,
    model,
    modelName: 'HX-6820',
    specification,
    specificationName: '大堂式',
    customId,
    district,
    finishAddress: '天城路 1 号',
    startTime: '2027-01-02T02:30:00.000Z',
    endTime: '2027-01-02T03:30:00.000Z',
    solved: 'Y',
    satisfaction: 5,
    description: '已更换',
    signatureStatus: AuditResult.SUPPLEMENT,
  };
  const send = async (userName: string, changes: object) => {
    const user = users.find((one) => one.userName === userName);
    const reply = await request.post('/api/wendro/work-finish/engineer/locale/finish', {
      headers: {
        Authorization: `Bearer ${user && signIn(user).access_token}`,
        'Common-Params': '{"corpId":"3"}',
      },
      data: { ...whole, ...changes },
    });
    const { code, msg } = (await reply.json()) as { code: number; msg: string };
    return code ? msg : 'finished';
  };
  const cases: [userName: string, changes: object, answer: string][] = [
    ['刘洋', {}, '只有该工单的工程师才能进行此操作！'],
    ['王芳', {}, '您在当前企业没有“服务完成”的权限！'],
    ['李伟', { brand: '' }, '设备品牌:为必填项'],
    ['李伟', { finishAddress: '' }, '完成地址:为必填项'],
    ['李伟', { signatureStatus: AuditResult.REFUSE }, '客户签名:为必填项'],
    ['李伟', { endTime: whole.startTime }, '服务完成时间不能早于或等于服务开始时间'],
    ['李伟', { fileConfigListMap: { group901: ['1'] } }, '附件不存在，请重新上传！'],
    ['李伟', {}, 'finished'],
    ['李伟', {}, '工单现在是“待评价”，不能“服务完成”！'],
  ];
  for (const [userName, changes, answer] of cases) {
    expect(await send(userName, changes)).toBe(answer);
  }
});
