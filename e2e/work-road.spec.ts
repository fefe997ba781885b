import type { Page } from '@playwright/test';
import { evaluations } from '../gateway/world/evaluations.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, chooseNow, drawSignature, expect, tap, test } from './app.ts';

const photo = 'gateway/world/pictures/machine.jpg';
const minute = 60_000;

/** Covered pages hold the same words. */
function text(page: Page, words: string) {
  return page.getByText(words, { exact: true }).filter({ visible: true });
}

function number(page: Page, tile: string) {
  const button = page.locator('app-wendro .tiles button', {
    has: page.getByText(tile, { exact: true }),
  });
  return button.locator('ion-badge');
}

/** Opens an order from the list behind a tile. */
async function open(page: Page, tile: string, code: string): Promise<void> {
  await number(page, tile).click();
  await page.locator('app-wendro-list').getByText(code).click();
}

/** From the result of a step, page by page, back to the workbench. */
async function goHome(page: Page, result: string, below: string[]): Promise<void> {
  await expect(page.getByText(result)).toBeVisible();
  for (const shown of ['app-work-success', ...below]) {
    await page.locator(`${shown} ion-back-button`).click();
  }
  await expect(page.locator('app-wendro')).toBeVisible();
}

async function attach(page: Page, label: string): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await text(page, label).click();
  await (await chooser).setFiles(photo);
  await expect(page.getByAltText(label)).toBeVisible();
}

/** Takes the place where the phone is. */
async function locate(page: Page, label: string): Promise<void> {
  await text(page, label).click();
  const selector = page.locator('app-address-selector');
  await expect(selector).toContainText('杭州市');
  await tap(selector, '确定');
  await expect(selector).toHaveCount(0);
}

test('an order goes from its report to its evaluation, and everybody finds it where it is', async ({
  page,
  signInAs,
}) => {
  test.slow();
  const code = 'WT-2701-一路';
  const list = ['app-work-detail', 'app-wendro-list'];
  const detail = page.locator('app-work-detail');

  await signInAs('周敏');
  await page.goto('/home/wendro');
  const toDispatch = Number(await number(page, '提单').textContent());
  await tap(page, '新建工单');
  await page.getByLabel('委托单号').fill(code);
  await choose(page, '工单类型', 'ATM维修');
  await page.getByLabel('出厂序列号').fill('hx6820a2410017');
  await text(page, '设备类型').click();
  await page.getByText('存取款一体机').click();
  await expect(page.getByLabel('联系人')).toHaveValue('周敏');
  await page.getByRole('textbox', { name: '服务请求' }).click();
  await text(page, '卡钞').click();
  await tap(page, '保存');
  await tap(page, '提交');
  await goHome(page, '工单提交成功～', []);
  await expect(number(page, '提单')).toHaveText(`${toDispatch + 1}`);

  await open(page, '提单', code);
  await tap(detail, '提单');
  await tap(page, '确定');
  await expect(page.getByText('请选择服务商！')).toBeVisible();
  await page.getByRole('searchbox').fill('恒信');
  await expect(page.locator('app-pick-list ion-item')).toHaveCount(1);
  await page.getByText('恒信金融设备服务有限公司').click();
  await tap(page, '确定');
  await goHome(page, '工单已提单成功', list);
  await expect(number(page, '提单')).toHaveText(`${toDispatch}`);

  await signInAs('王芳');
  await page.goto('/home/wendro');
  const toHandle = Number(await number(page, '分配').textContent());
  const toAssign = Number(await number(page, '派单').textContent());
  await open(page, '分配', code);
  await tap(detail, '分配');
  await page.locator('app-branch-cards').getByText('杭州城东服务站').click();
  await expect(page.getByText('浙江省杭州市上城区', { exact: true })).toBeVisible();
  await tap(page, '确定');
  await goHome(page, '分配成功～', list);
  await expect(number(page, '分配')).toHaveText(`${toHandle - 1}`);
  await expect(number(page, '派单')).toHaveText(`${toAssign + 1}`);

  await open(page, '派单', code);
  // Before the order is there, nobody can choose an engineer.
  const order = '**/work-request/detail/**';
  await page.route(order, async (route) => {
    await expect(page.getByRole('button', { name: '确定派单' })).toBeDisabled();
    await route.fallback();
  });
  await tap(detail, /派/);
  await tap(page, '确定派单');
  await expect(page.locator('ion-toast', { hasText: '请先选择工程师！' })).toBeVisible();
  await page.unroute(order);
  await page.getByText('指派工程师').click();
  const engineers = page.locator('app-wendro-work-select-engineer');
  await engineers.getByText('李伟').click();
  await tap(engineers, '确定');
  await tap(page, '确定派单');
  await goHome(page, '派单成功～', list);
  await expect(number(page, '派单')).toHaveText(`${toAssign}`);

  await signInAs('李伟');
  await page.goto('/home/wendro');
  const toClaim = Number(await number(page, '接单').textContent());
  const toSign = Number(await number(page, '签到').textContent());
  const inService = Number(await number(page, '服务中').textContent());
  await open(page, '接单', code);
  await locate(page, '接单地址');
  await tap(detail, '接单');
  await goHome(page, '接单成功，快快行动吧～', list);
  await expect(number(page, '接单')).toHaveText(`${toClaim - 1}`);
  await expect(number(page, '签到')).toHaveText(`${toSign + 1}`);

  await open(page, '签到', code);
  await chooseNow(page, '预约时间');
  await tap(detail, '电话确认');
  await attach(page, '通话记录截图');
  await tap(page, '提交');
  await expect(page.getByText('电话确认成功～')).toBeVisible();
  await tap(page, '查看工单');

  await tap(detail, /出/);
  await locate(page, '出发地址');
  await page.getByLabel('单程公里数').fill('12.38');
  await attach(page, '公里数图');
  await tap(page, '提交');
  await expect(page.getByText('提交成功，请尽快到达现场签到！')).toBeVisible();
  await tap(page, '查看工单');

  await tap(detail, /签/);
  await choose(page, '交通工具', '现场');
  await locate(page, '定位');
  await tap(page, '提交');
  await goHome(page, '签到成功～', list);
  await expect(number(page, '签到')).toHaveText(`${toSign}`);
  await expect(number(page, '服务中')).toHaveText(`${inService + 1}`);

  await open(page, '服务中', code);
  await tap(detail, '服务');
  await expect(page.getByLabel('服务情况')).toBeVisible();
  await text(page, '设备规格').click();
  await page.locator('app-pick-list ion-item').first().click();
  await chooseNow(page, '服务开始时间');
  await page.clock.setFixedTime(Date.now() + 5 * minute);
  await chooseNow(page, '服务完成时间');
  await page.locator('ion-select', { hasText: '服务项目' }).click();
  await page.getByRole('checkbox').first().click();
  await tap(page, '确定');
  await choose(page, '是否解决', '是');
  await page.getByLabel('服务情况').fill('更换存款模块');
  await choose(page, '客户满意度', '非常满意');
  await choose(page, '处理结果', '已修复');
  await attach(page, '设备正面照');
  await attach(page, '服务报告单');
  await text(page, '客户签名').click();
  await drawSignature(page);
  await tap(page, '提交');
  await goHome(page, '恭喜您，完成工单～', list);
  await expect(number(page, '服务中')).toHaveText(`${inService}`);

  await signInAs('周敏');
  await page.goto('/home/wendro');
  await tap(page, '服务完成');
  await page.locator('app-wendro-list').getByText(code).click();
  await tap(detail, '评价');
  await page.getByRole('button', { name: '满意', exact: true }).last().click();
  await page.getByText('准时到达').click();
  await page.getByRole('textbox', { name: '评价' }).fill('修得很快');
  await tap(page, '提交');
  await expect(page.getByText('感谢您的评价')).toBeVisible();
  await tap(page, '查看工单');
  await expect(detail.locator('.state')).toHaveText('已关闭');

  const { workId, ...work } = works.at(-1) ?? works[0];
  expect(work).toMatchObject({ workStatus: WorkStatus.CLOSED, kilometers: 12.3, traffic: 5 });
  expect(evaluations.at(-1)).toMatchObject({
    workId,
    remark: '修得很快',
    workEvaluateIndexDtoList: [{ score: '5' }, { score: '4' }, { score: '5' }],
    workEvaluateTagDtoList: [{ tagName: '准时到达' }],
  });
});
