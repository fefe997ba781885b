import { choose, expect, test } from './app.ts';

test('the rows of a form say what is wrong, and hold what was chosen', async ({ page }) => {
  await page.goto('/dev/rows');
  const value = (label: string) => page.locator('.form-row', { hasText: label }).locator('.value');

  await page.getByLabel('联系电话').fill('1380000');
  await expect(page.getByText('无效固话或手机')).toBeHidden();
  // A tap reaches the field from the card's edge too.
  await page.locator('.form-row', { hasText: '联系人' }).click({ position: { x: 4, y: 24 } });
  await expect(page.getByLabel('联系人')).toBeFocused();
  await page.getByLabel('联系人').fill('李伟');
  await expect(page.getByText('无效固话或手机')).toBeVisible();
  await page.getByLabel('联系电话').fill('13800000001');
  await expect(page.getByText('无效固话或手机')).toBeHidden();

  await choose(page, '紧急程度', '一般');
  await expect(page.locator('app-select-row', { hasText: '紧急程度' })).toContainText('一般');

  await expect(value('要求完成时间')).toHaveText('2026-07-14 14:00');
  await page.getByRole('button', { name: '要求完成时间' }).click();
  await page.getByRole('button', { name: '7月16日' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(value('要求完成时间')).toHaveText('2026-07-16 14:00');

  await page.getByRole('button', { name: '到货日期' }).click();
  await page.getByRole('button', { name: /^今天，/ }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(value('到货日期')).toHaveText(/\d{4}-\d\d-\d\d$/);

  await page.getByRole('button', { name: '提交' }).click();
  await expect(page.getByText('设备网点:为必填项')).toBeVisible();
});
