import type { Page } from '@playwright/test';
import { choose, expect, leaveApp, test } from './app.ts';
import { visits } from './visits.ts';

/** Chooses entries, one after the other, from the picker that a row opens, in place of what it holds. */
async function pick(page: Page, row: string, ...entries: string[]): Promise<void> {
  const before = await valueIn(page, row);
  await page.locator('app-picker-row', { hasText: row }).first().click();
  const picker = page.locator('ion-modal');
  if (!before?.startsWith('请选择')) await picker.locator('ion-chip').click();
  for (const entry of entries) await picker.getByText(entry, { exact: true }).first().click();
  await expect(picker).toHaveCount(0);
}

/** What a row holds. */
function valueIn(page: Page, row: string): Promise<string | undefined> {
  return page
    .locator('.form-row', { hasText: row })
    .first()
    .evaluate((item) => {
      const typed = item.querySelector<HTMLInputElement>('input, textarea');
      return typed ? typed.value : item.querySelector('.value')?.textContent.trim();
    });
}

type Choice = [
  screen: string,
  choose: (page: Page) => Promise<void>,
  then: Record<string, string | RegExp>,
];

const choices: Choice[] = [
  [
    'turn-handle',
    (page) => pick(page, '报修客户', '钱江银行', '钱江银行宁波分行', '确定'),
    { 报修客户: '钱江银行宁波分行', 网点名称: /^$/, 服务站: 'Kelvo宁波服务站' },
  ],
  ['work-add', (page) => pick(page, '工程师', '黄志刚'), { 工程师: '黄志刚' }],
  [
    'work-associate',
    (page) => page.getByRole('radio').first().click(),
    { 关联的CASE号: /^YC\d+$/ },
  ],
  [
    'case-cancel',
    async (page) => {
      await page.getByRole('button', { name: '快捷选择' }).click();
      await page.locator('ion-modal ion-item').first().click();
      await page.getByRole('button', { name: '确定' }).click();
    },
    { 行方陪同人员: /./, 行方陪同人员联系方式: /^1\d{10}$/ },
  ],
  [
    'case-add',
    async (page) => {
      await pick(page, '服务站', 'Kelvo宁波服务站');
      await pick(page, '客户名称', '甬江银行', '甬江银行宁波分行');
      await choose(page, 'CASE类型', '查账');
    },
    { 服务站: 'Kelvo宁波服务站', 客户名称: '甬江银行宁波分行', 报修内容: '查账' },
  ],
  [
    'case-mod',
    async (page) => {
      await pick(page, '客户名称', '甬江银行', '甬江银行宁波分行');
      await choose(page, 'CASE类型', '查账');
    },
    { 客户名称: '甬江银行宁波分行', 设备网点: '请选择', 报修内容: '查账' },
  ],
];

for (const [screen, make, then] of choices) {
  test(`what was chosen in ${screen} outlives an app that the phone ends`, async ({
    page,
    signInAs,
  }) => {
    const visit = visits.find(([, address]) => address === `/kl/work/${screen}`);
    if (!visit) throw new Error(`nobody opens ${screen}`);
    const [userName, address, query] = visit;
    const stands = async () => {
      for (const [row, value] of Object.entries(then)) {
        await expect.poll(() => valueIn(page, row), row).toMatch(value);
      }
    };
    await signInAs(userName);
    await page.goto(`${address}?${new URLSearchParams(query)}`);
    await make(page);
    await stands();
    await leaveApp(page);
    await page.reload();
    await stands();
  });
}
