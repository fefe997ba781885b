import { deviceBranches } from '../gateway/world/customers.ts';
import { devices } from '../gateway/world/devices.ts';
import { works } from '../gateway/world/works.ts';
import { expect, tap, test } from './app.ts';

test('a machine is found by its criteria, and leads to its work orders', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/home/wendro');
  await tap(page, '设备查询');
  await tap(page, /^客户名称/);
  await expect(page.getByText('请先选择委托商！')).toBeVisible();
  await tap(page, /^委托商/);
  await page.locator('app-demander-selector').getByText('东海银行杭州分行').click();
  await tap(page, '确定');

  // A large class alone will do, but brands are offered for a small one only.
  await tap(page, /^设备类型/);
  await tap(page, '柜面设备');
  await tap(page, '确定');
  await tap(page, /^品牌型号/);
  await expect(page.getByText('请先选择设备小类！')).toBeVisible();
  await tap(page, /^设备类型/);
  await tap(page, '自助设备');
  await tap(page, '存取款一体机');
  await tap(page, /^品牌型号/);
  await tap(page, '确定');
  await expect(page.getByRole('button', { name: /^品牌型号/ })).toContainText('恒信');
  await tap(page, '清除设备类型');
  await expect(page.getByRole('button', { name: /^品牌型号/ })).toContainText('全部');
  await expect(page.getByRole('button', { name: /^委托商/ })).toContainText('东海银行');

  const [device] = devices;
  await page.getByLabel('出厂序列号').fill(device.serial.toLowerCase());
  await tap(page, '查询');
  const cards = page.locator('app-device-info-list app-info-card');
  await expect(cards).toHaveCount(1);
  await cards.click();
  const detail = page.locator('app-device-info-detail');
  await expect(detail).toContainText(device.serial);
  await tap(page, '工单信息');
  const count = works.filter(
    ({ deviceId, serviceCorp }) => deviceId === device.deviceId && serviceCorp === '3',
  ).length;
  await expect(page.locator('app-wendro-list')).toContainText(`工单信息 (${count})`);
});

test('branches open level by level, are searched, and lead to their machines', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/device/device-branch');
  const tree = page.locator('app-device-device-branch');
  const branches = tree.locator('.branch');
  await tap(page, '东海银行');
  await tap(page, '城东支行自助网点');
  await tap(page, '彭埠支行');
  await expect(branches).toHaveText(['九堡支行']);
  await tap(page, '九堡支行');
  await expect(page.getByText('无下级网点')).toBeVisible();
  await tap(page, '彭埠支行');
  await expect(branches).toHaveText(['彭埠支行', '笕桥支行']);

  // From what a search has found the way up leads to the customers.
  await page.getByRole('searchbox').fill('支行');
  await expect(branches).toContainText(['城东支行自助网点', '彭埠支行']);
  await tap(page, '彭埠支行');
  await expect(branches).toHaveText(['九堡支行']);
  await tap(page, '彭埠支行');
  await expect(tree.getByText('东海银行')).toBeVisible();
  await expect(branches).toHaveCount(0);

  // Whoever goes on before a branch has opened stays where he is.
  await tap(page, '东海银行');
  let open = () => {};
  const opened = new Promise<void>((resolve) => (open = resolve));
  await page.route('**/device-branch/count/*', async (route) => {
    await opened;
    await route.continue();
  });
  await tap(page, '城东支行自助网点');
  await expect(page.locator('ion-loading')).toBeVisible();
  await tree.locator('input').fill('笕桥');
  await expect(branches).toHaveText(['笕桥支行']);
  open();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(tree.locator('.node')).toHaveCount(0);

  // The answer to what was typed first comes last.
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/device-branch/custom/query', async (route) => {
    const { matchFilter } = route.request().postDataJSON() as { matchFilter: string };
    if (matchFilter === '滨江') await held;
    await route.continue();
  });
  const late = page.waitForResponse(
    (response) => !!response.request().postData()?.includes('"滨江"'),
  );
  const asked = page.waitForRequest((request) => !!request.postData()?.includes('"滨江"'));
  await page.getByRole('searchbox').fill('滨江');
  await asked;
  await page.getByRole('searchbox').fill('临平');
  await expect(branches.first()).toContainText('临平');
  release();
  await late;
  await expect(branches.first()).toContainText('临平');

  await tap(page, '临平支行详情');
  await tap(page, '查看全部设备');
  await expect(page.getByRole('button', { name: /^设备网点/ })).toContainText('临平支行');
  await tap(page, '查询');
  const branch = deviceBranches.find(({ branchName }) => branchName === '临平支行');
  const there = devices.filter(({ deviceBranch }) => deviceBranch === branch?.branchId);
  await expect(page.locator('app-device-info-list app-info-card')).toHaveCount(there.length);
});

test('a bank sees its own branches at once, and no machine of another one', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  // The bank sees them even when the server doesn't tell what the bank is called.
  const corps = '**/corp-user/corp/list';
  await page.route(corps, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }));
  await page.goto('/device/device-branch');
  await expect(page.locator('.branch').first()).toHaveText('城东支行自助网点');
  const others = deviceBranches.find(({ customId }) => customId === '202');
  const device = devices.find(({ deviceBranch }) => deviceBranch === others?.branchId);
  await page.goto(`/device/device-detail?deviceId=${device?.deviceId}`);
  await expect(page.getByText('设备不存在！')).toBeVisible();
  await expect(page.getByText('加载失败')).toBeVisible();
});

test('the archive has pickers of its own, which give back what was chosen', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  await page.goto('/dev/device-pickers');
  const result = page.locator('app-trials pre');
  const open = (name: string) =>
    page.locator('app-trials').getByText(name, { exact: true }).click();

  await open('客户');
  await page.getByRole('searchbox').fill('临江');
  await page.locator('app-select-custom').getByText('临江银行').click();
  await tap(page, '确定');
  await expect(result).toContainText('临江银行');

  await open('网点');
  await tap(page, '确定');
  await expect(result).toContainText('滨江支行');

  await open('品牌');
  await tap(page, 'Kelvo');
  await expect(result).toContainText('Kelvo');

  await open('设备小类');
  await page.getByRole('searchbox').fill('查询');
  await tap(page, '自助查询终端');
  await tap(page, '确定');
  await expect(result).toContainText('自助查询终端');

  await open('品牌型号');
  await expect(page.getByText('选择品牌型号')).toBeVisible();
  await tap(page, 'HX-6850');
  await tap(page, '确定');
  await expect(result).toContainText('HX-6850');

  await page.goto('/device/select-brand');
  await tap(page, 'Kelvo');
  await expect(page).toHaveURL(/home\/wendro$/);
});
