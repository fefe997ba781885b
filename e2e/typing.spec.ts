import type { Page } from '@playwright/test';
import { cases } from '../gateway/world/kl-cases.ts';
import { isRetrofit } from '../gateway/world/kl-part-replaces.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { expect, tap, test } from './app.ts';

/** Shows texts as an input method does while the user types; `choose` then enters the one he takes. */
async function compose(page: Page, ...texts: string[]) {
  const session = await page.context().newCDPSession(page);
  for (const text of texts) {
    const end = { selectionStart: text.length, selectionEnd: text.length };
    await session.send('Input.imeSetComposition', { text, ...end });
  }
  return { choose: (text: string) => session.send('Input.insertText', { text }) };
}

/** A phone number as contacts and messages have it: with blanks and dashes, within invisible signs. */
const number = '\u202d+86 138 0013\u2006-8000\u202c';

for (const [address, label, pasted, shown] of [
  ['/user/login', '账号', number, '13800138000'],
  ['/user/register', '账号', number, '13800138000'],
  ['/user/register', '验证码', ' 123 456 ', '123456'],
  ['/user/forget', '+86', number, '13800138000'],
  ['/user/forget', '验证码', '12 34 56', '123456'],
  ['/my/user-info/update-mobile', '请输入手机号', number, '13800138000'],
  ['/my/corp/verify?corpId=5', '统一社会信用代码', '9111 0108 0123 4567 89', '911101080123456789'],
  ['/my/user-info/certify-idcard', '身份证号', '330102 19800101 123Ｘ', '33010219800101123X'],
  ['/dev/rows', '联系电话', number, '13800138000'],
  ['/dev/rows', '联系电话', '０５７１－８６５５ 3210', '0571-86553210'],
  ['/dev/controls', '验证码', '【恒信服务】验证码 765 432，5分钟内有效', '765432'],
  ['/wendro/service-add', '出厂序列号', 'A1\r\nb 2，\n\nC3\n', 'A1,B 2,C3'],
]) {
  test(`${address} takes a copied ${label}: ${shown}`, async ({ page, signInAs }) => {
    if (!address.startsWith('/user')) await signInAs('王芳');
    await page.goto(address);
    const field = page.getByLabel(label, { exact: true });
    await field.focus();
    await page.keyboard.insertText(pasted);
    await field.blur();
    await expect(field).toHaveValue(shown);
  });
}

test('a phone number is mended where the cursor stands', async ({ page }) => {
  await page.goto('/dev/rows');
  const field = page.getByLabel('联系电话');
  await field.fill('13000138000');
  for (const _ of '00138000') await field.press('ArrowLeft');
  await field.press('Backspace');
  await field.pressSequentially(' 8');
  await expect(field).toHaveValue('13800138000');
});

test('capitals leave the input method and the cursor alone', async ({ page, signInAs }) => {
  const one = cases.find(
    (found) =>
      found.workStatus === WorkStatus.IN_SERVICE &&
      found.engineers.includes('1012') &&
      isRetrofit(found),
  );
  await signInAs('黄志刚');
  for (const [address, label] of [
    ['/kl/work/case-list?key=sign&title=待签到&workStatuses=50', 'CASE编号'],
    [`/kl/work/kl-part/add?workCode=${one?.workCode}`, '专用一维码'],
  ]) {
    await page.goto(address);
    if (label === 'CASE编号') {
      await tap(page, '筛选');
      await tap(page, '展开更多查询条件');
    }
    const field = page.getByLabel(label);
    await field.fill('');
    const composed = await compose(page, 'y', 'yc');
    await expect(field).toHaveValue('yc');
    await composed.choose('yc');
    await expect(field).toHaveValue('YC');
    await field.pressSequentially('27');
    await field.press('ArrowLeft');
    await field.pressSequentially('ab');
    await expect(field).toHaveValue('YC2AB7');
  }
});

test('a search asks for what was chosen, not for its letters', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const asked: string[] = [];
  page.on('request', (request) => {
    if (!request.url().endsWith('/device-branch/custom/query')) return;
    asked.push((request.postDataJSON() as { matchFilter?: string }).matchFilter ?? '');
  });
  await page.clock.install();
  await page.goto('/device/device-branch');
  await page.getByRole('searchbox').focus();
  const composed = await compose(page, 'bin', 'binjiang');
  await page.clock.runFor(1000);
  await composed.choose('滨江');
  await expect.poll(() => asked.filter(Boolean)).toEqual(['滨江']);
});

test('a row that is tapped right after the last key stays chosen', async ({ page, signInAs }) => {
  await signInAs('周敏');
  await page.goto('/wendro/dispatch/to-dispatch?workId=1&demanderCorp=1');
  const rows = page.locator('app-pick-list ion-item');
  await expect(rows).toHaveCount(20);
  await rows.filter({ hasText: '安捷' }).evaluate((row: HTMLElement) => {
    const field = document.querySelector<HTMLInputElement>('ion-searchbar input');
    Object.assign(field ?? {}, { value: '安捷' });
    field?.dispatchEvent(new InputEvent('input', { bubbles: true }));
    row.click();
  });
  await expect(rows).toHaveCount(1);
  await expect(rows.getByLabel('已选')).toBeVisible();
});

test('a code is told once its digits are chosen', async ({ page, signInAs }) => {
  await signInAs('王芳');
  await page.goto('/dev/controls');
  await page.getByLabel('验证码').focus();
  const composed = await compose(page, '123 4', '123 45', '123 456');
  await composed.choose('123 456');
  await expect(page.getByLabel('验证码')).toHaveValue('123456');
  await expect(page.locator('output')).toHaveText('123456');
});
