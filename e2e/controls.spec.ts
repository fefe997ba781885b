import type { Page } from '@playwright/test';
import { choose, expect, test } from './app.ts';

test.beforeEach(({ signInAs }) => signInAs('王芳'));

/** What the controls have told their screen so far. */
function told(page: Page) {
  return page.locator('output');
}

test.describe('custom fields', () => {
  const result = async (page: Page) => {
    await page.getByRole('button', { name: '提交' }).click();
    return JSON.parse(await page.locator('pre').innerText()) as unknown;
  };

  test('ask for what is required and are handed over as they are stored', async ({ page }) => {
    await page.goto('/dev/custom-fields');
    await page.locator('ion-segment-button', { hasText: '完工' }).click();
    await expect(page.getByText('请选择处理结果')).toBeVisible();
    await expect.poll(() => result(page)).toBe('处理结果为必填项');

    await choose(page, '处理结果', '已修复');
    await page.locator('ion-select', { hasText: '涉及模块' }).click();
    for (const module of ['读卡器', '存款模块']) {
      await page.getByRole('checkbox', { name: module }).click();
    }
    await page.getByRole('button', { name: '确定' }).click();
    await page.getByLabel('清点钞箱数').fill('4');
    await page.getByLabel('客户邮箱').fill('a@b.cn');
    await page.getByLabel('客户邮箱').fill('');
    await expect
      .poll(() => result(page))
      .toEqual([
        { fieldId: '421', fieldValue: '已修复' },
        { fieldId: '422', fieldValue: '存款模块,读卡器' },
        { fieldId: '424', fieldValue: '4' },
      ]);
  });

  test('take in what was stored, but not over what was just typed', async ({ page }) => {
    await page.goto('/dev/custom-fields');
    await page.getByLabel('内部编号').fill('新编号');
    await page.getByRole('button', { name: '填入已存数据' }).click();
    await expect(page.getByRole('checkbox', { name: '转账' })).toBeChecked();
    await page.getByRole('checkbox', { name: '取款' }).click();
    await expect
      .poll(() => result(page))
      .toEqual([
        { fieldId: '401', fieldValue: '新编号' },
        { fieldId: '402', fieldValue: '暂停营业' },
        { fieldId: '403', fieldValue: '转账' },
        { fieldId: '404', fieldValue: '2026-7-5' },
      ]);
    await page.locator('ion-segment-button', { hasText: '完工' }).click();
    await expect(page.getByText('09:05')).toBeVisible();
    await expect.poll(() => result(page)).toContainEqual({ fieldId: '423', fieldValue: '9: 5: 0' });
  });

  test('of another corporation never keep those before, and can be asked for again', async ({
    page,
  }) => {
    await page.goto('/dev/custom-fields');
    await expect(page.getByLabel('内部编号')).toBeVisible();
    await page.route('**/custom-field/list', (route) => route.abort());
    await page.locator('ion-segment-button', { hasText: '完工' }).click();
    await expect(page.getByText('重新加载')).toBeVisible();
    await expect(page.getByLabel('内部编号')).toBeHidden();
    await page.unroute('**/custom-field/list');
    await page.getByText('重新加载').click();
    await expect(page.getByText('请选择处理结果')).toBeVisible();
  });

  test('are those of the corporation chosen last', async ({ page }) => {
    let answerFirst = () => {};
    const first = new Promise<void>((resolve) => (answerFirst = resolve));
    await page.route('**/custom-field/list', async (route) => {
      if (route.request().postDataJSON().corpId === '1') await first;
      await route.continue();
    });
    await page.goto('/dev/custom-fields');
    await page.locator('ion-segment-button', { hasText: '完工' }).click();
    await expect(page.getByText('请选择处理结果')).toBeVisible();
    const late = page.waitForResponse('**/custom-field/list');
    answerFirst();
    await (await late).finished();
    await page.evaluate(async () => {
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
    });
    await expect(page.getByText('请选择处理结果')).toBeVisible();
  });
});

test('the stepper keeps to its bounds, yet lets the field be emptied first', async ({ page }) => {
  await page.goto('/dev/controls');
  const field = page.getByLabel('数量');
  await field.press('Backspace');
  await field.pressSequentially('5');
  await expect(field).toHaveValue('5');
  for (let time = 0; time < 2; time++) {
    await field.press('0');
    await field.press('0');
    await expect(field).toHaveValue('100');
  }
  await field.fill('');
  await field.blur();
  await expect(field).toHaveValue('1');
  await page.getByRole('button', { name: '减少' }).click();
  await page.getByRole('button', { name: '增加' }).click();
  await expect(told(page)).toHaveText('5 50 100 100 100 1 1 2');

  await field.press('Backspace');
  await field.pressSequentially('2.57');
  await field.blur();
  await expect(field).toHaveValue('2');
});

test('a code is told once, and again only after a change', async ({ page }) => {
  await page.goto('/dev/controls');
  await page.getByRole('button', { name: '输入验证码' }).click();
  await page.keyboard.type('12x3456');
  // Phones that fill in the code of a message may do so twice.
  await page.getByLabel('验证码').fill('123456');
  await expect(told(page)).toHaveText('123456');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('7');
  await expect(told(page)).toHaveText('123456 123457');
});

test('a long press begins after half a second and ends with the finger', async ({ page }) => {
  await page.clock.install();
  await page.goto('/dev/controls');
  await page.getByText('长按这里').hover();
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.mouse.down();
  await page.clock.runFor(400);
  await page.mouse.up();
  await page.clock.runFor(1000);
  await expect(told(page)).toHaveText('');
  await page.mouse.down();
  await page.clock.runFor(700);
  await page.mouse.move(0, 0);
  await page.clock.runFor(1000);
  await expect(told(page)).toHaveText('长按 … … … …');
});

test('stars and tags tell what was chosen, and those to be seen let the tap through', async ({
  page,
}) => {
  await page.goto('/dev/controls');
  await page.getByRole('button', { name: '满意', exact: true }).first().click();
  await page.getByText('12', { exact: true }).click();
  await page.locator('vek-item-img-star').nth(1).locator('ion-icon').first().click({ force: true });
  const tags = page.locator('vek-tags-button').first();
  for (const tag of ['态度友好', '准时到达', '态度友好']) await tags.getByText(tag).click();
  await expect(told(page)).toHaveText('4 行 行 态度友好 准时到达,态度友好 准时到达');
});

test('a tap on a card gives its record alone', async ({ page }) => {
  await page.goto('/dev/cards');
  await page.getByText('硬件改造').click();
  await expect(page.locator('ion-title')).toHaveText('列表卡片 YC260714000286');
});
