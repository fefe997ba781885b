import type { Page } from '@playwright/test';
import { expect, test } from './app.ts';
import { openTrial } from './trials.ts';

const open = (page: Page, name: string) => openTrial(page, 'kl-pickers', name);

test.beforeEach(({ signInAs }) => signInAs('孙丽娟'));

test('the present station heads the list until the user searches, and stays chosen', async ({
  page,
}) => {
  const { button, row, result } = await open(page, '服务站');
  const present = row('Kelvo淮安服务站');
  await expect(row('').first()).toHaveText('Kelvo淮安服务站');
  await expect(present.locator('ion-icon')).toBeVisible();
  // The present station is on the second page too, but must not stand there twice.
  await row('Kelvo南京服务站').hover();
  await page.mouse.wheel(0, 5000);
  await expect(row('')).toHaveCount(24);
  await expect(present).toHaveCount(1);

  await page.getByRole('searchbox').fill('宁波');
  await expect(row('')).toHaveText(['Kelvo宁波服务站']);
  await button('确定').click();
  expect(await result()).toEqual({ branchId: '56', branchName: 'Kelvo淮安服务站' });
});

test('a list that got lost comes by itself, with the present choice', async ({ page }) => {
  await page.route('**/queryServiceBranch', (route) => route.abort(), { times: 1 });
  const station = await open(page, '服务站');
  await expect(station.row('Kelvo淮安服务站').locator('ion-icon')).toBeVisible();

  await page.route('**/listDevice', (route) => route.abort(), { times: 1 });
  const { row } = await open(page, '机器');
  await expect(row('KV23A100200')).toBeVisible();
});

test('whoever searches before the first list has come keeps the present choice', async ({
  page,
}) => {
  await page.route(/query(Service|Device)Branch$/, async (route) => {
    const { branchName } = route.request().postDataJSON() as { branchName?: string };
    if (branchName) await route.continue();
  });
  const station = await open(page, '服务站');
  await page.getByRole('searchbox').fill('宁波');
  await expect(station.row('')).toHaveText(['Kelvo宁波服务站']);
  await station.button('确定').click();
  expect(await station.result()).toEqual({ branchId: '56', branchName: 'Kelvo淮安服务站' });

  // One that is known by its name alone, too.
  const site = await open(page, '设备网点');
  await page.getByRole('searchbox').fill('文晖');
  await expect(site.row('')).toHaveCount(1);
  await site.button('确定').click();
  expect(await site.result()).toMatchObject({ branchName: '武林支行' });
});

test('a tap takes an engineer of the station, but only marks a manager', async ({ page }) => {
  const engineer = await open(page, '工程师');
  await expect(engineer.row('')).toHaveText(['黄志刚', '郭家明']);
  await expect(engineer.button('确定')).toBeDisabled();
  await engineer.row('黄志刚').click();
  expect(await engineer.result()).toMatchObject({ engineerId: '1012', mobile: '13800000012' });

  const manager = await open(page, '服务主管');
  await expect(manager.row('')).toHaveText(['孙丽娟']);
  await page.getByRole('searchbox').fill('磊');
  await manager.row('赵磊').click();
  await manager.button('确定').click();
  expect(await manager.result()).toEqual({ userId: '1007', userName: '赵磊' });
});

test('a site that is known by its name gets its id, a typed one has none', async ({ page }) => {
  const listed = await open(page, '设备网点');
  await expect(listed.row('武林支行').locator('ion-icon')).toBeVisible();
  await listed.button('确定').click();
  expect(await listed.result()).toMatchObject({ branchId: '7004', branchName: '武林支行' });

  // One that was typed before isn't on the list either.
  const none = { code: 0, msg: 'OK', data: { list: [], total: 0 } };
  await page.route('**/queryDeviceBranch', (route) => route.fulfill({ json: none }));
  const typed = await open(page, '设备网点');
  await expect(typed.row('武林支行').locator('ion-icon')).toBeVisible();
  await typed.button('新网点').click();
  await typed.field('新网点名称').fill('大关支行');
  await typed.button('提交').click();
  await expect(typed.button('新网点')).toHaveCount(0);
  await expect(typed.row('大关支行').locator('ion-icon')).toBeVisible();
  await expect(typed.row('武林支行').locator('ion-icon')).toHaveCount(0);
  await page.getByText('[编辑]').click();
  await typed.field('新网点名称').fill('小河支行');
  await typed.button('提交').click();
  await typed.row('小河支行').click();
  const site = { branchId: '', branchName: '小河支行', bankCode: 'AAA', bankName: '海川银行' };
  expect(await typed.result()).toMatchObject(site);
});

test('a head office leads to its branches, and its chip back', async ({ page }) => {
  const any = await open(page, '客户');
  await any.row('钱江银行').click();
  await expect(page.getByText('选择分行')).toBeVisible();
  await expect(any.row('')).toHaveText(['钱江银行杭州分行']);
  await any.button('确定').click();
  expect(await any.result()).toMatchObject({ bankCode: 'B01', bankLevel: 1 });

  const branch = await open(page, '客户分行');
  await expect(branch.row('海川银行').locator('ion-icon')).toBeVisible();
  await expect(branch.button('确定')).toBeDisabled();
  // A list that didn't come can be asked for again.
  await page.route('**/querySubBank', (route) => route.abort(), { times: 1 });
  await branch.row('钱江银行').click();
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await page.getByRole('searchbox').fill('宁波');
  await expect(branch.row('')).toHaveText(['钱江银行宁波分行']);
  const heads = page.waitForRequest('**/queryHeadBank');
  await page.locator('ion-modal ion-chip').click();
  expect((await heads).postDataJSON()).toMatchObject({ headBankCode: 'B01', bankName: '' });
  await expect(page.getByRole('searchbox')).toHaveValue('');
  await branch.row('越州银行').click();
  await branch.row('越州银行宁波分行').click();
  expect(await branch.result()).toMatchObject({ bankCode: 'B02330200', serviceBranch: '36' });
});

test('the bank of a repair request is found by its head office', async ({ page }) => {
  const { button, row, result } = await open(page, '报修客户');
  await row('越州银行').click();
  await expect(row('')).toHaveText([
    '越州银行',
    '越州银行杭州分行',
    '越州银行湖州分行',
    '越州银行宁波分行',
  ]);
  await row('越州银行宁波分行').click();
  await button('确定').click();
  expect(await result()).toEqual({ bankCode: 'B02330200', bankName: '越州银行宁波分行' });
});

test('ticked machines are of one model, and typed numbers find their pair', async ({ page }) => {
  const { button, field, row, result } = await open(page, '机器');
  const boxes = page.locator('ion-modal ion-checkbox');
  const [first, second, third] = [boxes.nth(0), boxes.nth(1), boxes.nth(2)];
  await second.click();
  await expect(field('制造号')).not.toHaveValue('');
  await expect(field('终端号')).toHaveValue('无');
  await expect(first).toHaveClass(/checkbox-disabled/);
  await third.click();
  await expect(field('终端号')).toHaveValue(/^无,A\d+$/);
  await second.click();
  await third.click();
  await expect(field('制造号')).toHaveValue('');
  await expect(first).not.toHaveClass(/checkbox-disabled/);

  const [, serial = '', code = ''] = /\[(\S+) \| (\S+)\]/.exec(await first.innerText()) ?? [];
  await field('终端号').fill(`${code.toLowerCase()}，A0`);
  await field('制造号').focus();
  await expect(field('制造号')).toHaveValue(`${serial},无`);
  await field('终端号').fill(code);
  // "确定" asks for its pair and waits, also on a phone whose taps don't leave the field.
  await button('确定').dispatchEvent('click');
  expect(await result()).toMatchObject({ serials: serial, deviceCodes: code });
  await expect(row('')).toHaveCount(0);
});

test('what was typed while the other numbers were looked up stays', async ({ page }) => {
  const { button, field } = await open(page, '机器');
  let answer = () => {};
  const held = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/findSerialsByDeviceCodes', async (route) => {
    await held;
    await route.continue();
  });
  await field('终端号').fill('A5701010');
  await field('制造号').fill('X1,X2');
  const reply = page.waitForResponse('**/findSerialsByDeviceCodes');
  answer();
  await reply;
  await button('确定').click();
  await expect(page.getByText('制造号和终端号数量不一致！')).toBeVisible();
  await expect(field('制造号')).toHaveValue('X1,X2');
});

test('engineers stay ticked while others are searched', async ({ page }) => {
  const { button, row, result } = await open(page, '多个工程师');
  await row('李伟').locator('ion-checkbox').click();
  await page.getByRole('searchbox').fill('郭');
  await row('郭家明').locator('ion-checkbox').click();
  await page.locator('ion-modal ion-chip', { hasText: '黄志刚' }).click();
  await button('确定').click();
  expect(await result()).toMatchObject([{ engineerId: '1001' }, { engineerName: '郭家明' }]);
});
