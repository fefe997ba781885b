import type { Page } from '@playwright/test';
import { signIn } from '../gateway/session.ts';
import { customers } from '../gateway/world/customers.ts';
import { customerFor } from '../gateway/world/typed-entries.ts';
import { users } from '../gateway/world/users.ts';
import { expect, test } from './app.ts';
import { openTrial } from './trials.ts';

const open = (page: Page, name: string) => openTrial(page, 'work-pickers', name);

test('a new customer stays chosen while the list is searched and loads on', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  const { button, field, row, result } = await open(page, '客户');
  const search = page.getByRole('searchbox');
  await expect(row('临江银行').locator('ion-icon')).toBeVisible();

  // A failed search has to say so, or it would seem that there is no such customer.
  await page.route('**/demander-custom/query', (route) => route.abort(), { times: 1 });
  await search.fill('大关');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await search.fill('大关银行');
  await expect(row('')).toHaveCount(0);
  await button('新客户').click();
  await field('新客户名称').fill('  ');
  await button('提交').click();
  await expect(page.getByText('请输入新客户名称！')).toBeVisible();
  await expect(button('提交')).toBeDisabled();
  await field('新客户名称').fill('大关银行');
  await button('提交').click();

  await search.fill('');
  await row('临江银行').hover();
  await page.mouse.wheel(0, 5000);
  await expect(row('瓜沥村镇银行')).toBeVisible();
  await expect(row('大关银行').locator('ion-icon')).toBeAttached();
  await expect(row('临江银行').locator('ion-icon')).toHaveCount(0);
  await expect(button('新客户')).toHaveCount(0);
  await button('确定').click();
  expect(await result()).toEqual({ demanderCorp: '1', customId: '0', id: '0', name: '大关银行' });
});

test('a demander stays chosen while the user looks through the list', async ({
  page,
  signInAs,
}) => {
  await signInAs('王芳');
  const data = Array.from({ length: 25 }, (_, index) => ({
    demanderCorp: `${index}`,
    demanderCorpName: `${index}号银行`,
  }));
  await page.route('**/demander-service/demander/list', (route) =>
    route.fulfill({ json: { code: 0, msg: 'OK', data } }),
  );
  const { button, row, result } = await open(page, '委托商');
  await row('3号银行').first().click();
  await page.mouse.wheel(0, 5000);
  // The list has been scrolled to its end.
  await expect(page.locator('ion-modal .end')).toHaveCount(0);
  await button('确定').click();
  expect(await result()).toEqual({ id: '3', name: '3号银行' });
});

test('a new branch changes only when its dialog is confirmed', async ({ page, signInAs }) => {
  await signInAs('周敏');
  const { button, field, row, result } = await open(page, '设备网点（新增过）');
  await expect(button('新网点')).toHaveCount(0);
  await page.getByText('[新增网点]').click();
  await field('网点名称').fill('');
  await button('取消').click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(row('大运河支行').locator('ion-icon')).toBeVisible();

  await page.getByText('[新增网点]').click();
  await field('联系人').fill('沈洁');
  await row('行政区划').click();
  await row('浙江省').click();
  await row('杭州市').click();
  await row('拱墅区').click();
  await button('确定').click();
  await expect(row('行政区划')).toContainText('浙江省杭州市拱墅区');
  await button('提交').click();
  expect(await result()).toMatchObject({
    branchId: '0',
    branchName: '大运河支行',
    contactName: '沈洁',
    contactPhone: '13800004999',
    district: '330105',
    areaName: '浙江省杭州市拱墅区',
  });
});

test("what is typed in a dialog outlives a tap beside it; the phone's back button leaves it", async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  // The phone's shell sends its event, and Ionic listens to it there alone.
  await page.addInitScript(() => {
    Object.assign(window, { Ionic: { config: { animated: false, hardwareBackButton: true } } });
  });
  const { button, field } = await open(page, '设备网点');
  await button('新网点').click();
  await field('联系人').fill('沈洁');
  await page.mouse.click(195, 830);
  await expect(field('联系人')).toHaveValue('沈洁');
  for (const left of [1, 0]) {
    await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
    await expect(page.locator('ion-modal')).toHaveCount(left);
  }
});

test.describe('brand and model', () => {
  test('a brand chosen alone is kept; only a new model goes with another one', async ({
    page,
    signInAs,
  }) => {
    await signInAs('周敏');
    const kept = await open(page, '品牌型号');
    await expect(kept.row('Kelvo R20')).toBeVisible();
    await kept.button('确定').click();
    expect(await kept.result()).toMatchObject({ brandId: '62', modelId: '' });

    const listed = await open(page, '品牌型号（查询）');
    await listed.row('HX-6850').click();
    await listed.button('Kelvo').click();
    await listed.button('确定').click();
    expect(await listed.result()).toMatchObject({ brandId: '62', modelId: '' });

    const typed = await open(page, '品牌型号');
    await typed.button('新型号').click();
    await typed.field('新设备型号').fill('X-9');
    await typed.button('提交').click();
    await typed.button('恒信').click();
    await typed.button('确定').click();
    expect(await typed.result()).toMatchObject({ brandId: '61', modelId: '0', modelName: 'X-9' });
  });

  test('a list that did not come leaves the choice as it was, and comes by itself', async ({
    page,
    signInAs,
  }) => {
    await signInAs('周敏');
    await page.route('**/brand/model/list', (route) => route.abort());
    const { button, result } = await open(page, '品牌型号');
    await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
    await expect(button('确定')).toBeDisabled();
    await page.unroute('**/brand/model/list');
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(button('恒信')).toBeVisible();
    await button('取消').click();
    expect(await result()).toBeNull();
  });
});

test('"其他" stands alone and needs words', async ({ page, signInAs }) => {
  await signInAs('周敏');
  const { button, result } = await open(page, '服务请求');
  const save = button('保存');
  await button('卡钞').click();
  await button('吞卡').click();
  await expect(save).toBeEnabled();
  await button('其他').click();
  await expect(save).toBeDisabled();
  await page.getByRole('textbox').fill('有异响');
  await save.click();
  expect(await result()).toEqual({
    demanderCorp: '1',
    serviceRequest: '有异响',
    faultType: [{ id: 0, name: '其他' }],
  });
});

test.describe('an address', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 15; Pixel 9) Chrome/130.0 Mobile' });

  test.beforeEach(async ({ page, signInAs }) => {
    await signInAs('李伟');
    await page.addInitScript(() => {
      const asked: Parameters<Geolocation['getCurrentPosition']>[] = [];
      navigator.geolocation.getCurrentPosition = (...question) => asked.push(question);
      Object.assign(window, { asked });
    });
  });

  /** Lets the phone find its place, or says why it can't. */
  async function answer(page: Page, code?: number): Promise<void> {
    await expect(page.locator('ion-loading')).toBeVisible();
    // On a busy machine the message stands there before the phone has been asked.
    await page.waitForFunction(() => (window as unknown as { asked: unknown[] }).asked.length);
    await page.evaluate((failure) => {
      const { asked } = window as unknown as { asked: ((answer: object) => void)[][] };
      const coords = { longitude: 118.776, latitude: 32.072, accuracy: 12 };
      for (const [found, failed] of asked.splice(0)) {
        if (failure) failed({ code: failure });
        else found({ coords });
      }
    }, code);
    await expect(page.locator('ion-loading')).toHaveCount(0);
  }

  const [refused, late] = [1, 3];
  const failures: [why: string, steps: [code: number, status: string, advice: string][]][] = [
    ['refused', [[refused, '获取失败，请打开定位', '获取定位失败，请检查GPS是否正常开启。']]],
    [
      'not found',
      [
        [late, '获取失败，请重新定位', '获取定位失败，请点击[重新定位]重试。'],
        [late, '获取失败，请重新定位', '第1次重试失败，请再次重试，最多3次。'],
        [late, '获取失败，请重新定位', '第2次重试失败，请再次重试，最多3次。'],
        [late, '获取失败，请填写详细地址', '第3次重试失败，请填写详细地址。'],
      ],
    ],
  ];
  for (const [why, steps] of failures) {
    test(`is typed where the position is ${why}`, async ({ page }) => {
      const { button, field, row, result } = await open(page, '地址');
      for (const [index, [code, status, advice]] of steps.entries()) {
        if (index) await button('重新定位').click();
        await expect(button('修改地址')).toHaveCount(0);
        await answer(page, code);
        await expect(page.locator('ion-toast', { hasText: advice })).toBeVisible();
        await expect(row(status)).toBeVisible();
        await expect(button('确定')).toBeDisabled();
      }
      await button('修改地址').click();
      await field('修改地址').fill('庆春东路 66 号');
      await button('确认').click();
      await button('确定').click();
      expect(await result()).toEqual({ address: '庆春东路 66 号', longitude: '', latitude: '' });
    });
  }

  test('typed or chosen while the phone is located stays', async ({ page }) => {
    const { button, field, row, result } = await open(page, '地址（可修改）');
    await expect(page.locator('ion-loading')).toBeVisible();
    // A quick finger taps this before the loading overlay is up.
    await page.locator('app-address-selector section ion-button').first().dispatchEvent('click');
    await field('修改地址').fill('庆春东路 66 号');
    // The overlay stops fingers, but no keyboard.
    await page.locator('app-address-edit ion-button').last().dispatchEvent('click');
    await expect(page.locator('app-address-edit')).toHaveCount(0);
    await answer(page);
    await expect(row('庆春东路 66 号')).toBeVisible();

    const place = page.locator('app-address-selector app-pick-list ion-item').first();
    const [address, title] = (await place.innerText()).split('-');
    await button('重新定位').click();
    await place.dispatchEvent('click');
    await answer(page);
    await button('确定').click();
    expect(await result()).toMatchObject({
      address: address + title,
      longitude: expect.stringMatching(/^118\.78/),
      latitude: expect.stringMatching(/^32\.07/),
    });
  });
});

test('customers are shown to their demander and his service company alone', async ({
  gateway,
  request,
}) => {
  const ask = async (userName: string, path: string, data: object) => {
    const user = users.find((one) => one.userName === userName) ?? users[0];
    const headers = {
      Authorization: `Bearer ${signIn(user).access_token}`,
      'Common-Params': JSON.stringify(user.corps[0]),
    };
    const reply = await request.post(`${gateway.url}/api/wendro/${path}`, { headers, data });
    return reply.json();
  };
  const ofBank = { demanderCorp: '1' };
  for (const [userName, code] of [
    ['周敏', 0],
    ['王芳', 0],
    ['徐丽', 1],
  ] as const) {
    expect(await ask(userName, 'demander-custom/query', ofBank)).toMatchObject({ code });
    expect(await ask(userName, 'fault-type/list', ofBank)).toMatchObject({ code });
    const branches = await ask(userName, 'device-branch/custom/query', { customId: '201' });
    expect(branches.data.total > 20).toBe(code === 0);
  }
});

test('a typed customer is made once, and none can be taken from another demander', ({}) => {
  const made = customerFor('1', '0', '大关银行 ');
  expect(customerFor('1', '0', '大关银行')).toBe(made);
  expect(customers.filter(({ customCorpName }) => customCorpName === '大关银行')).toEqual([made]);
  expect(() => customerFor('2', made.customId, '')).toThrow();
});
