import type { Page, Route } from '@playwright/test';
import { cases } from '../gateway/world/kl-cases.ts';
import { isRetrofit } from '../gateway/world/kl-part-replaces.ts';
import { wareApplies } from '../gateway/world/ware-applies.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, expect, loseAnswer, tap, test } from './app.ts';
import { layLine, settled } from './checks/line.ts';

const { TO_SIGN, IN_SERVICE } = WorkStatus;
const lost = '网络异常，请稍后重试';

/** Holds up the calls to an address, each until it is told how to go on. */
async function hold(page: Page, address: string): Promise<Route[]> {
  const held: Route[] = [];
  await page.route(address, (route) => void held.push(route));
  return held;
}

/** A bank's employee reports a machine that stands in the archive with its site. */
async function fillOrder(page: Page, fault = '卡钞'): Promise<void> {
  await choose(page, '工单类型', 'ATM维修');
  await page.getByText('设备类型', { exact: true }).click();
  await page.getByText('存取款一体机').click();
  await page.getByRole('textbox', { name: '服务请求' }).click();
  await page.getByText(fault, { exact: true }).click();
  await tap(page, '保存');
  await page.getByLabel('出厂序列号').fill('HX6820A2410017');
  await page.getByLabel('出厂序列号').blur();
  await expect(page.getByLabel('联系人')).toHaveValue('周敏');
}

/** An order of the engineer 李伟; the bank 2 asks for nothing. */
function workOf(wanted: object) {
  const all = Object.entries({ engineer: '1001', serviceCorp: '3', ...wanted });
  const work = works.find((one) => all.every(([name, value]) => one[name as never] === value));
  if (!work) throw new Error('no such order');
  return work;
}

/** A CASE of the engineer 黄志刚. */
function caseIn(workStatus: number) {
  const one = cases.find(
    (found) =>
      found.workStatus === workStatus &&
      found.engineers.split(',').includes('1012') &&
      !isRetrofit(found),
  );
  if (!one) throw new Error('no such CASE');
  return one;
}

test('an order that has arrived in spite of an error is not sent again unasked', async ({
  page,
  signInAs,
}) => {
  await signInAs('周敏');
  await page.goto('/wendro/demander-add');
  await fillOrder(page);
  const before = works.length;
  // Nor does the server tell then which orders it has.
  const found = '**/work-request/query';
  await page.route('**/work-request/add', async (route) => {
    await route.fetch();
    await page.route(found, (look) => look.fulfill({ json: { code: 1, msg: '系统繁忙' } }));
    await route.fulfill({ status: 500 });
  });
  await tap(page, '提交');
  await expect(page.getByText(lost)).toBeVisible();
  await tap(page, '提交');
  await expect(page.getByText('无法确认上次提交是否成功')).toBeVisible();
  await tap(page, '稍后再说');
  await page.unroute(found);
  await tap(page, '提交');
  await expect(page.getByText('工单提交成功～')).toBeVisible();
  expect(works).toHaveLength(before + 1);
});

test('an order on its way does not come back as the next new one', async ({ page, signInAs }) => {
  test.slow();
  await signInAs('周敏');
  await page.goto('/home/wendro');
  const before = works.length;
  const sent = await hold(page, '**/work-request/add');
  // Whenever the line is slow, the user turns to something else.
  await page.addLocatorHandler(page.getByText('网络较慢，轻点屏幕可先进行其他操作'), () =>
    page.mouse.click(200, 5),
  );
  await tap(page, '新建工单');
  await fillOrder(page, '卡钞');
  await tap(page, '提交');
  await expect.poll(() => sent.length).toBe(1);
  await page.goBack();
  await tap(page, '新建工单');
  await fillOrder(page, '吞卡');
  await tap(page, '提交');
  await sent[0].continue();
  await expect.poll(() => sent.length).toBe(2);
  await page.goBack();

  await tap(page, '新建工单');
  await tap(page, '提交');
  await expect(page.getByText('工单类型:为必填项')).toBeVisible();
  await sent[1].continue();
  await expect.poll(() => works.length).toBe(before + 2);
});

test('a refused CASE does not flow into the next one, and comes back', async ({
  page,
  signInAs,
}) => {
  test.slow();
  await signInAs('黄志刚');
  await layLine(page);
  await page.goto('/home/wendro');
  const row = (label: string) => page.locator('app-picker-row', { hasText: label });
  const pick = async (label: string, ...entries: string[]) => {
    await row(label).click();
    const picker = page.locator('ion-modal');
    for (const entry of entries) await picker.locator('ion-item', { hasText: entry }).click();
    await expect(picker).toHaveCount(0);
  };
  const sent = await hold(page, '**/addCaseSubmit');
  await tap(page, '新建工单');
  await pick('服务站', 'Kelvo宁波服务站');
  await pick('客户名称', '甬江银行', '甬江银行宁波分行');
  await pick('设备网点', '人民路');
  await choose(page, 'CASE类型', '查账');
  await choose(page, '是否预约', '否');
  await choose(page, '交通工具', '已在现场');
  await tap(page, '提交');
  await expect.poll(() => sent.length).toBe(1);
  await page.goBack();

  await tap(page, '新建工单');
  await page.getByLabel('报修内容').fill('读卡器吞卡');
  await sent[0].fulfill({ json: { code: 1, msg: '系统繁忙' } });
  await expect(page.getByText('系统繁忙')).toBeVisible();
  await settled(page);
  await expect(row('设备网点')).not.toContainText('人民路');
  await page.goBack();
  await tap(page, '新建工单');
  await expect(row('设备网点')).toContainText('人民路');
});

const requestParts = () =>
  `/wms/ware-apply-add?workId=${workOf({ workStatus: IN_SERVICE, demanderCorp: '1' }).workId}`;

for (const [name, user, address, record, field] of [
  [
    'the fees of an order',
    '李伟',
    () => `/wendro/finish/edit-work-fee?workId=${workOf({ workFeeStatus: 1 }).workId}`,
    '**/work-request/detail/*',
    '其他费用说明',
  ],
  ['a request for parts', '李伟', requestParts, '**/ware-apply/addInit/*', '申请原因'],
  [
    'a replaced part',
    '黄志刚',
    () => `/kl/work/kl-part/add?workCode=${caseIn(IN_SERVICE).workCode}`,
    '**/addPartReplace',
    '备件更换数量',
  ],
] as const) {
  test(`what was typed into ${name} stays when its record comes twice`, async ({
    page,
    signInAs,
  }) => {
    await signInAs(user);
    await layLine(page);
    await page.route(record, (route) => route.abort());
    await page.goto(address());
    await expect(page.getByText('加载失败')).toBeVisible();
    // The app asks again by itself, and the user doesn't wait for it.
    const asked = await hold(page, record);
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect.poll(() => asked.length).toBe(1);
    await tap(page, '重新加载');
    await expect.poll(() => asked.length).toBe(2);
    await asked[0].continue();
    await page.getByLabel(field).fill('3');
    await asked[1].continue();
    await settled(page);
    await expect(page.getByLabel(field)).toHaveValue('3');
  });
}

test.describe('when the account no longer loads', () => {
  for (const [name, user, sent, says, fill] of [
    [
      'an order',
      '周敏',
      '**/work-request/add',
      '工单提交成功～',
      async (page: Page) => {
        await page.goto('/wendro/demander-add');
        await fillOrder(page);
        return () => works.length;
      },
    ],
    [
      'a request for parts',
      '李伟',
      '**/ware-apply/add',
      '物料申请成功！',
      async (page: Page) => {
        await page.goto(requestParts());
        await page.getByRole('button', { name: '增加' }).first().click();
        return () => wareApplies.length;
      },
    ],
    [
      'a change of a CASE',
      '黄志刚',
      '**/modCaseSubmit',
      'CASE修改成功～',
      async (page: Page) => {
        const one = caseIn(TO_SIGN);
        await page.goto(`/kl/work/case-mod?workCode=${one.workCode}`);
        await page.getByLabel('报修内容').fill('读卡器吞卡');
        await page.getByLabel('修改原因').fill('客户补充');
        return () => one.traces.filter(({ type }) => type === '修改CASE').length;
      },
    ],
  ] as const) {
    const loseSent = async (page: Page) => {
      await page.route('**/account/info', (route) => route.fulfill({ status: 500 }));
      const count = await fill(page);
      const before = count();
      await loseAnswer(page, sent);
      await tap(page, '提交');
      return () => count() - before;
    };

    test(`${name} whose answer got lost is there once`, async ({ page, signInAs }) => {
      await signInAs(user);
      await page.goto('/home/my');
      await expect(page.getByText(user)).toBeVisible();
      const count = await loseSent(page);
      await expect(page.getByText(says)).toBeVisible();
      expect(count()).toBe(1);
    });

    test(`${name} is not sent again unasked by a user whom nobody knows yet`, async ({
      page,
      signInAs,
    }) => {
      await signInAs(user);
      const count = await loseSent(page);
      await expect(page.getByText(lost)).toBeVisible();
      await tap(page, '提交');
      await expect(page.getByText('无法确认上次提交是否成功')).toBeVisible();
      expect(count()).toBe(1);
    });
  }
});
