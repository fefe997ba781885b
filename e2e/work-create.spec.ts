import type { Page } from '@playwright/test';
import { signIn } from '../gateway/session.ts';
import { customers, deviceBranches } from '../gateway/world/customers.ts';
import { files, pictures } from '../gateway/world/files.ts';
import { users } from '../gateway/world/users.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, expect, leaveApp, scrollToEnd, tap, test } from './app.ts';

const machine = 'gateway/world/pictures/machine.jpg';

/** Opens the picker of a row. */
function open(page: Page, label: string) {
  return page.locator('app-work-add-demander').getByText(label, { exact: true }).click();
}

/** Types what a picker's list lacks. */
async function add(page: Page, noun: string, label: string, name: string): Promise<void> {
  await tap(page, noun);
  await page.getByLabel(label).fill(name);
  await tap(page, '提交');
}

async function describe(page: Page, text: string): Promise<void> {
  await page.getByRole('textbox', { name: '服务请求' }).click();
  await page.getByLabel('详细现象').fill(text);
  await tap(page, '保存');
}

test("a bank's employee reports a machine, and finds the order in her list", async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  await page.goto('/home/wendro');
  await tap(page, '新建工单');
  await expect(page.getByLabel('委托单号')).toHaveValue(/^WT\d{6}$/);
  await page.getByLabel('委托单号').fill('WT-卡钞-1');
  await choose(page, '工单类型', 'ATM维修');
  await open(page, '设备类型');
  await page.getByText('存取款一体机').click();
  await page.getByRole('textbox', { name: '服务请求' }).click();
  await page.getByText('卡钞', { exact: true }).click();
  await tap(page, '保存');
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('附件').click();
  await (await chooser).setFiles(machine);
  await expect(page.getByAltText('附件')).toBeVisible();

  // The archive knows the rest: the order waits for its answer.
  const answers: (() => void)[] = [];
  await page.route('**/device-info/findByWhere', async (route) => {
    await new Promise<void>((answer) => answers.push(answer));
    await route.continue();
  });
  await page.getByLabel('出厂序列号').fill('hx6820a2410017');
  await tap(page, '提交');
  await expect(page.locator('ion-loading')).toBeVisible();
  for (const answer of answers) answer();
  await expect(page.getByText('工单提交成功～')).toBeVisible();
  const work = works.at(-1);
  expect(work).toMatchObject({
    workStatus: WorkStatus.TO_DISPATCH,
    creator: '1005',
    deviceId: '6001',
    model: '615111',
    contactName: '周敏',
    deviceBranch: '401',
    faultType: '卡钞',
    fileList: [{ format: 1 }],
  });
  await tap(page, '查看工单');
  await expect(page.locator('app-work-detail .state')).toHaveText('待提单');
  // Only those who may book are asked to.
  await expect(page.getByText('请选择预约时间')).toHaveCount(0);
  await page.goto('/wendro/work-list?title=全部');
  await expect(page.getByText('WT-卡钞-1')).toBeVisible();
});

test('a dispatcher enters an order of a caller whom nobody knows yet', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  await page.goto('/home/wendro');
  await tap(page, '新建工单');
  await expect(page.getByText('东海银行杭州分行')).toBeVisible();
  await expect(page.getByLabel('每台设备费用报价')).toBeVisible();

  await choose(page, '工单类型', '投诉');
  await expect(page.getByText('预约时间')).toBeHidden();
  await open(page, '客户名称');
  await add(page, '新客户', '新客户名称', '莫干山银行 ');
  await tap(page, '确定');
  await open(page, '设备网点');
  await add(page, '新网点', '网点名称', '德清支行');
  // Two dialogs have closed at once, and the form can be read out again.
  await expect(page.getByRole('textbox', { name: '联系人' })).toBeVisible();
  await open(page, '行政区划');
  for (const area of ['浙江省', '湖州市', '德清县']) await page.getByText(area).click();
  await tap(page, '确定');
  await page.getByLabel('联系人').fill('沈建');
  await page.getByLabel('联系电话').fill('13800001234');
  await describe(page, '排队太久');
  await leaveApp(page);
  await page.reload();
  await expect(page.getByLabel('联系人')).toHaveValue('沈建');
  await tap(page, '提交');
  await expect(page.getByText('工单提交成功～')).toBeVisible();
  const customer = customers.find(({ customCorpName }) => customCorpName === '莫干山银行');
  const branch = deviceBranches.find(({ branchName }) => branchName === '德清支行');
  expect(branch).toMatchObject({
    customId: customer?.customId,
    contactName: '沈建',
    district: '330521',
  });
  expect(works.at(-1)).toMatchObject({
    workStatus: WorkStatus.TO_HANDLE,
    demanderCorp: '1',
    serviceCorp: '3',
    customId: customer?.customId,
    deviceBranch: branch?.branchId,
  });
});

test('another demander brings his own fields and switches', async ({ page, signInAs }) => {
  await signInAs('王芳');
  await page.goto('/wendro/service-add');
  await expect(page.getByLabel('内部编号')).toBeVisible();
  await choose(page, '工单类型', 'ATM维修');
  await page.getByLabel('出厂序列号').fill('A1');
  await open(page, '委托商名称');
  await page.getByText('江南农商银行').click();
  await tap(page, '确定');

  await expect(page.getByLabel('资产编号')).toBeVisible();
  await expect(page.getByLabel('内部编号')).toBeHidden();
  await expect(page.getByLabel('每台设备费用报价')).toBeHidden();
  await expect(page.getByLabel('出厂序列号')).toHaveValue('A1');
  await scrollToEnd(page);
  await tap(page, '提交');
  await expect(page.getByText('工单类型:为必填项')).toBeVisible();
  await expect(page.locator('app-select-row', { hasText: '工单类型' })).toBeInViewport();
});

test('an engineer may not open the form by its address', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.goto('/wendro/service-add');
  await expect(page.getByText('没有新建工单权限，请联系管理员!')).toBeVisible();
  await expect(page).toHaveURL(/\/home\/wendro/);
});

test('twenty megabytes of photos travel in the request', async ({ request, signInAs }) => {
  await signInAs('周敏');
  const [user] = users.filter(({ userName }) => userName === '周敏');
  const photo = Buffer.alloc(5_000_000);
  photo.writeUInt32BE(0xffd8ffe0);
  const url = `data:image/jpeg;base64,${photo.toString('base64')}`;
  const reply = await request.post('/api/wendro/work-request/add', {
    headers: {
      Authorization: `Bearer ${signIn(user).access_token}`,
      'Common-Params': JSON.stringify({ corpId: '1' }),
    },
    data: {
      checkWorkCode: 'WT1',
      workType: '101',
      deviceBranch: '401',
      basicServiceFee: 0,
      customId: '201',
      customCorpName: '东海银行',
      district: '330102',
      contactName: '周敏',
      contactPhone: '13800000005',
      serviceRequest: '卡钞',
      fileList: [
        { id: pictures.machine, url },
        { id: '', url },
        { id: '', url },
      ],
    },
  });
  expect(await reply.json()).toMatchObject({ code: 0, data: works.at(-1)?.workId });
  const ids = works.at(-1)?.fileList?.map(({ fileId }) => fileId) ?? [];
  expect(ids[0]).toBe(pictures.machine);
  expect(files.filter(({ fileId }) => ids.includes(fileId))).toHaveLength(3);
});
