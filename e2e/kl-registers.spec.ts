import type { Page } from '@playwright/test';
import { cases, isOrvb, type Case } from '../gateway/world/kl-cases.ts';
import { bankParts, media } from '../gateway/world/kl-orvb-registers.ts';
import { isRetrofit, partReplaces, replacesOf } from '../gateway/world/kl-part-replaces.ts';
import { partStock, stock } from '../gateway/world/stock.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import type { PartReplace } from '../src/app/ops/case-registers/kl-part/part-replace.ts';
import { choose, expect, goOn, headersOf, leaveApp, loseAnswer, tap, test } from './app.ts';

/** A CASE in service of 黄志刚 in 宁波, or of 周建平 in 杭州, where the stock can be looked through. */
function openCase(engineer: '黄志刚' | '周建平', isMeant: (one: Case) => boolean = () => true) {
  const serviceBranch = engineer === '黄志刚' ? '36' : '33';
  const userId = engineer === '黄志刚' ? '1012' : '1202';
  const found = cases.find(
    (one) =>
      one.workStatus === WorkStatus.IN_SERVICE &&
      one.serviceBranch === serviceBranch &&
      one.engineers.includes(userId) &&
      isMeant(one),
  );
  if (!found) throw new Error(`no CASE of ${engineer}`);
  return found;
}

const ofBank = ({ customId }: Case) => isOrvb(customId);
const usual = (one: Case) => !isRetrofit(one) && !replacesOf(one).length;
const guaranteed = (one: Case) => usual(one) && one.warrantyName === '保内';

/** Chooses from a row that has its explanation above the value. */
async function chooseBelow(page: Page, label: string, option: string): Promise<void> {
  await page.locator('app-explained-row', { hasText: label }).locator('ion-select').click();
  await page.getByRole('radio', { name: option }).click();
}

async function choosePart(page: Page, name: string): Promise<void> {
  await page.getByText('备件名称', { exact: true }).click();
  const picker = page.locator('app-kl-part-select');
  await picker.getByRole('searchbox').fill(name);
  await picker.getByRole('button', { name }).click();
  await expect(picker).toHaveCount(0);
}

test('a replaced part is recorded, corrected and deleted', async ({ page, signInAs }) => {
  const one = openCase('黄志刚', guaranteed);
  const pieces = () => partStock('KP2002').reduce((sum, { balance }) => sum + balance, 0);
  const before = pieces();
  // What the server fails to tell or to check keeps nobody from recording it.
  await page.route(/(findDeviceArchive|findPartStatus|checkUR)$/, (route) =>
    route.fulfill({ status: 500 }),
  );
  await signInAs('黄志刚');
  await page.goto(`/kl/work/case-detail?workCode=${one.workCode}`);
  await tap(page, '备件更换');
  const list = page.locator('app-kl-part-list');
  await expect(list).toContainText('备件更换(0)');
  await tap(page, '添加');

  await tap(page, '提交');
  await expect(page.locator('ion-toast', { hasText: '备件更换类型:为必填项' })).toBeVisible();
  await choose(page, '备件更换类型', '换上和换下');
  await choosePart(page, '橡胶滚轮');
  await choose(page, '换上备件更换来源', '备件库');
  await choose(page, '换上备件状态', '良品');
  await choose(page, '换上备件来源库房', 'Kelvo宁波服务站');
  await choose(page, '换下备件带回库房', 'Kelvo宁波备件库');
  await page.getByLabel('换下备件编号').fill('old-1');
  await page.getByLabel('备件更换数量').fill('2');
  await choose(page, '是否厂商备件', '否');

  await tap(page, '提交');
  await expect(page.getByText('换上备件请使用厂商备件！')).toBeVisible();
  await choose(page, '是否厂商备件', '是');
  await expect(page.locator('app-select-row', { hasText: '使用后是否需要厂商返还' })).toContainText(
    '需要',
  );

  // The record arrives, its answer doesn't.
  await loseAnswer(page, '**/addPartReplaceSubmit');
  await tap(page, '提交');
  await expect(page.getByText('添加成功。')).toBeVisible();
  expect(replacesOf(one)).toHaveLength(1);
  expect(replacesOf(one)[0]).toMatchObject({ oldPartId: 'OLD-1', quantity: 2, upDepot: '36' });
  expect(pieces()).toBe(before - 2);
  await tap(page, '确定');
  await expect(list).toContainText('备件更换(1)');

  await tap(page, '修改');
  const form = page.locator('app-kl-part-add:not(.ion-page-hidden)');
  await expect(form.getByLabel('换下备件编号')).toHaveValue('OLD-1');
  await choose(page, '备件更换类型', '只换下');
  await tap(page, '提交');
  await expect(page.getByText('修改成功。')).toBeVisible();
  expect(pieces()).toBe(before);
  await tap(page, '确定');
  await expect(list).toContainText('只换下');
  await expect(list).not.toContainText('换上备件');

  await tap(page, '删除');
  await tap(page, '确定');
  await expect(page.getByText('删除成功')).toBeVisible();
  await tap(page, '确定');
  await expect(list).toContainText('备件更换(0)');
});

test('a part from the own stock brings its numbers along', async ({ page, signInAs }) => {
  const one = openCase('周建平', usual);
  const [piece] = partStock('KP1001').filter(({ keeper }) => keeper === '浙A3K207');
  await signInAs('周建平');
  await page.goto('/home/wendro');
  await tap(page, /签到$/);
  await expect(page).toHaveURL(/menu-group/);
  await goOn(page, `/kl/work/kl-part/add?workCode=${one.workCode}`);
  await choose(page, '备件更换类型', '换上和换下');
  await choosePart(page, '读卡器');
  await choose(page, '换上备件更换来源', '备件库');
  await choose(page, '换上备件存放状态', '随车存放');
  await choose(page, '车牌号', '浙A3K207');
  await chooseBelow(page, '选择换上备件序列号', piece.sn);
  await expect(page.getByLabel('换上备件编号')).toHaveValue(piece.sn);
  await tap(page, '提交');
  await expect(page.getByText('添加成功。')).toBeVisible();
  expect(stock.find(({ bookId }) => bookId === piece.bookId)?.balance).toBe(0);

  // The number of the part that was just fitted is typed once more, from memory.
  await tap(page, '继续添加');
  await choose(page, '备件更换类型', '只换上');
  await choosePart(page, '读卡器');
  await choose(page, '换上备件更换来源', '厂商现场提供');
  await page.getByLabel('换上备件编号').fill(piece.sn);
  await choose(page, '换上备件状态', '良品');
  await tap(page, '提交');
  await expect(page.getByText('换上备件已被使用，请核对备件编号')).toBeVisible();
  await tap(page, '取消');
  expect(replacesOf(one)).toHaveLength(1);
  await tap(page, '提交');
  await tap(page, '确定');
  await tap(page, '服务中CASE');
  // The list that he has chosen last.
  await expect(page.locator('app-kl-case-list')).toContainText('待签到');
});

test('a part that was only taken out goes without the numbers that are hidden, at the present time', async ({
  page,
  signInAs,
}) => {
  const one = openCase('黄志刚', usual);
  await page.route('**/addPartReplaceSubmit', (route) => {
    return route.fulfill({ json: { code: 0, data: { returnCode: 1, message: '请稍后再试' } } });
  });
  await signInAs('黄志刚');
  await page.goto(`/kl/work/kl-part/add?workCode=${one.workCode}`);
  await choose(page, '备件更换类型', '换上和换下');
  await choosePart(page, '读卡器');
  await choose(page, '换下备件带回库房', 'Kelvo宁波备件库');
  await page.getByLabel('换上备件编号').fill('fj1');
  await choose(page, '备件更换类型', '只换下');
  const hour = 60 * 60 * 1000;
  await page.clock.setSystemTime(Date.now() + hour);
  const sending = page.waitForRequest('**/addPartReplaceSubmit');
  await tap(page, '提交');
  const sent = (await sending).postDataJSON() as PartReplace;
  expect(sent.newPartId).toBe('');
  expect(Date.parse(sent.serverTime) - Date.parse(sent.replaceTime)).toBeGreaterThanOrEqual(hour);

  // The type was wrong.
  await tap(page, '确定');
  await choose(page, '备件更换类型', '换上和换下');
  await expect(page.getByLabel('换上备件编号')).toHaveValue('FJ1');
});

test('a replaced part that a colleague has deleted leaves the list', async ({ page, signInAs }) => {
  const one = openCase('黄志刚', (found) => replacesOf(found).some(({ audited }) => !audited));
  const count = replacesOf(one).length;
  await signInAs('黄志刚');
  await page.goto(`/kl/work/kl-part/list?workCode=${one.workCode}`);
  const list = page.locator('app-kl-part-list');
  await expect(list).toContainText(`备件更换(${count})`);
  const gone = partReplaces.findIndex((row) => row.workCode === one.workCode && !row.audited);
  partReplaces.splice(gone, 1);
  await list.getByRole('button', { name: '修改' }).first().click();
  await expect(page.getByText('备件更换记录不存在！')).toBeVisible();
  await expect(list).toContainText(`备件更换(${count - 1})`);
});

test('whose part it is that was fitted is known before it is recorded', async ({
  page,
  signInAs,
}) => {
  const one = openCase('黄志刚', usual);
  let isOnline = false;
  const known = { json: { code: 0, msg: 'OK', data: { isNeedReturn: 'Y' } } };
  await page.route('**/isVendorPart', (route) => (isOnline ? route.fulfill(known) : route.abort()));
  await signInAs('黄志刚');
  await page.goto(`/kl/work/kl-part/add?workCode=${one.workCode}`);
  await choose(page, '备件更换类型', '换上和换下');
  await choosePart(page, '读卡器');
  await choose(page, '换上备件更换来源', '备件库');
  await choose(page, '换上备件来源库房', 'Kelvo宁波服务站');
  await choose(page, '换下备件带回库房', 'Kelvo宁波备件库');
  await page.getByLabel('换上备件编号').fill('fj1');
  await page.getByLabel('换上备件编号').blur();
  await choose(page, '换上备件状态', '良品');
  await tap(page, '提交');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  expect(replacesOf(one)).toEqual([]);
  isOnline = true;
  await tap(page, '提交');
  await expect(page.getByText('添加成功。')).toBeVisible();
  expect(replacesOf(one)).toMatchObject([{ newPartId: 'FJ1', isVendorPart: 'Y' }]);

  // Whom a notification has led elsewhere stays there; the form won't send the part again.
  await goOn(page, '/home/message');
  await expect(page.getByRole('tab', { name: '消息', includeHidden: true })).toBeVisible();
  await tap(page, '确定');
  await page.goBack();
  const type = page.locator('app-select-row', { hasText: '备件更换类型' });
  await expect(type).toBeVisible();
  await expect(type).not.toContainText('换上和换下');
});

test('a number that another CASE has used is named with it', async ({ page, signInAs }) => {
  const one = openCase('黄志刚', isRetrofit);
  const used = partReplaces.find(
    ({ newPartId, workCode }) => newPartId && workCode !== one.workCode,
  );
  await signInAs('黄志刚');
  await page.goto(`/kl/work/kl-part/add?workCode=${one.workCode}`);
  await choose(page, '备件更换类型', '只换上');
  await choosePart(page, '冠字号');
  await choose(page, '换上备件更换来源', '厂商现场提供');
  await leaveApp(page);
  await page.reload();
  await expect(page.locator('app-kl-part-add')).toContainText('冠字号识别模块');
  await choose(page, '换上备件状态', '良品');
  await page.getByLabel('换上备件编号').fill(used?.newPartId ?? '');
  await tap(page, '提交');
  await expect(page.getByText(`换上备件已在CASE【${used?.workCode}】中被使用`)).toBeVisible();
  await tap(page, '确定');
  await tap(page, '确定');
  const list = page.locator('app-kl-part-list');
  await expect(list).toContainText(`换上备件已在CASE【${used?.workCode}】中使用`);
  await expect(list).toContainText('专用一维码');
});

test('who has not arrived signs in first, and comes back to the list', async ({
  page,
  signInAs,
}) => {
  const one = cases.find(
    ({ workStatus, engineers, customId }) =>
      workStatus === WorkStatus.TO_SIGN && engineers.includes('1012') && isOrvb(customId),
  );
  if (!one) throw new Error('no CASE to sign in for');
  one.faces = ['1'];
  await signInAs('黄志刚');
  await page.goto(`/kl/work/orvb-media/list?workCode=${one.workCode}`);
  await tap(page, '添加');
  await expect(
    page.locator('ion-toast', { hasText: '请先点到达再登记Orvb存储介质。' }),
  ).toBeVisible();
  await expect(page.locator('app-case-sign')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: '添加' })).toBeVisible();
});

test('nobody is called back to a form that took too long to open', async ({ page, signInAs }) => {
  const one = openCase('黄志刚');
  const answers: (() => Promise<void>)[] = [];
  await page.route('**/checkCaseStatus', (route) => void answers.push(() => route.continue()));
  await signInAs('黄志刚');
  await page.goto(`/kl/work/case-detail?workCode=${one.workCode}`);
  await tap(page, '备件更换');
  await tap(page, '添加');
  await expect.poll(() => answers.length).toBe(1);
  await page.goBack();
  await expect(page).toHaveURL(/case-detail/);
  const answered = page.waitForResponse('**/checkCaseStatus');
  await answers[0]();
  await (await answered).finished();
  await page.locator('ion-segment-button', { hasText: '处理过程' }).click();
  await expect(page.locator('app-timeline').filter({ visible: true })).toBeVisible();
  await expect(page).toHaveURL(/case-detail/);
});

test('a replaced disk has to be handed over before the CASE closes', async ({ page, signInAs }) => {
  const one = openCase('黄志刚', ofBank);
  const ofCase = ({ caseId }: { caseId: string }) => caseId === one.workCode;
  media.splice(0, media.length, ...media.filter((row) => !ofCase(row)));
  bankParts.splice(0, bankParts.length, ...bankParts.filter((row) => !ofCase(row)));
  await signInAs('黄志刚');

  await page.goto(`/kl/work/orvb-part/list?workCode=${one.workCode}`);
  await tap(page, '添加');
  await choose(page, '更换类型', '更换');
  await choose(page, '备件名称', '硬盘');
  await leaveApp(page);
  await page.reload();
  await expect(page.locator('app-select-row', { hasText: '备件名称' })).toContainText('硬盘');
  await loseAnswer(page, '**/addReplaceSubmit');
  await tap(page, '提交');
  const parts = page.locator('app-kl-part-list', { hasText: 'Orvb维修登记' });
  await expect(parts).toContainText('硬盘');
  expect(bankParts.filter(ofCase)).toHaveLength(1);
  await tap(page, '修改');
  await page.getByLabel('备注').fill('坏道');
  await tap(page, '提交');
  await expect(parts).toContainText('坏道');

  await page.goto(`/kl/work/case-detail?workCode=${one.workCode}`);
  await tap(page, '关闭CASE');
  await expect(page.getByText('请先登记Orvb介质交接')).toBeVisible();
  await tap(page, '添加');
  await page.getByLabel('存储介质名称').fill('1TB 硬盘');
  await tap(page, '提交');
  await expect(page.locator('ion-toast', { hasText: '存储介质序列号:为必填项' })).toBeVisible();
  await page.getByLabel('存储介质序列号').fill('ZN1');
  await page.getByLabel('交接人员认证号').fill('980045210');
  await tap(page, '提交');
  const handOvers = page.locator('app-kl-part-list', { hasText: 'Orvb介质交接' });
  await expect(handOvers).toContainText('ZN1');

  await tap(page, '修改');
  await choose(page, '是否更换存储介质', '否');
  await tap(page, '提交');
  await expect(handOvers).not.toContainText('ZN1');
  await tap(page, '删除');
  await expect(
    page.getByText(`是否删除机器制造号为【${one.serial}】的介质交接记录吗？`),
  ).toBeVisible();
  await tap(page, '确定');
  await expect(handOvers.locator('ion-card')).toHaveCount(0);
});

test('an address that names no CASE deletes nothing', async ({ page, signInAs }) => {
  const before = bankParts.length;
  const [{ replaceId }] = bankParts;
  await signInAs('黄志刚');
  await page.goto(`/kl/work/orvb-part/list-view?workCode=../delete/${replaceId}`);
  await expect(page.getByText('加载失败')).toBeVisible();
  expect(bankParts).toHaveLength(before);
});

test('the server keeps what others, or earlier days, have recorded', async ({ gateway }) => {
  const one = openCase('黄志刚', (found) => replacesOf(found).length > 0);
  const [open, audited] = replacesOf(one);
  const medium = media.find(({ confirmed }) => confirmed);
  const part = { ...open, partReplaceId: open.id, replaceTime: '2026-12-25 08:00' };
  const root = '/api/wendro/kl/atmcase-part';
  const refusal = (message: string) => ({ code: 0, data: { returnCode: 1, message } });
  const calls: [userName: string, path: string, body: object, answer: Record<string, unknown>][] = [
    ['周建平', `${root}/delPartReplace`, { id: open.id }, { code: 1 }],
    ['孙丽娟', `${root}/modPartReplaceSubmit`, part, { code: 1 }],
    ['周敏', `${root}/listPartReplace`, { workCode: one.workCode }, { code: 1 }],
    [
      '黄志刚',
      `${root}/delPartReplace`,
      { id: audited.id },
      refusal('该备件信息已通过审核，不能修改或删除！'),
    ],
    [
      '黄志刚',
      `${root}/modPartReplaceSubmit`,
      { ...part, replaceTime: '2099-01-01 08:00' },
      refusal('备件更换时间不能超过当前时间！'),
    ],
    [
      '黄志刚',
      `${root}/modPartReplaceSubmit`,
      { ...part, serial: 'another' },
      refusal('机器制造号不属于该CASE！'),
    ],
    [
      '黄志刚',
      '/api/wendro/kl/orvb/media/delOrvbReplaceSubmit',
      { replaceId: medium?.replaceId },
      { code: 1 },
    ],
  ];
  const before = JSON.stringify([partReplaces, media]);
  for (const [userName, path, body, answer] of calls) {
    const reply = await fetch(gateway.url + path, {
      method: 'POST',
      headers: headersOf(userName),
      body: JSON.stringify(body),
    });
    expect(await reply.json(), `${userName} ${path}`).toMatchObject(answer);
  }
  expect(JSON.stringify([partReplaces, media])).toBe(before);
});

test('who has gone back before a record got lost finds it in the form again', async ({
  page,
  signInAs,
}) => {
  const one = openCase('黄志刚', ofBank);
  const held: (() => Promise<void>)[] = [];
  await page.route('**/addReplaceSubmit', (route) => void held.push(() => route.abort()));
  await signInAs('黄志刚');
  await page.goto(`/kl/work/orvb-part/list?workCode=${one.workCode}`);
  await tap(page, '添加');
  await choose(page, '更换类型', '维修');
  await choose(page, '备件名称', '触摸屏');
  await tap(page, '提交');
  await expect.poll(() => held.length).toBe(1);
  await page.goBack();
  await expect(page).toHaveURL(/orvb-part\/list/);
  await held[0]();
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await tap(page, '添加');
  await expect(page.locator('app-select-row', { hasText: '备件名称' })).toContainText('触摸屏');
});

test('a list is shown neither without what was just saved nor with what is gone', async ({
  page,
  signInAs,
}) => {
  const one = openCase('黄志刚', ofBank);
  await signInAs('黄志刚');
  await page.goto(`/kl/work/orvb-part/list?workCode=${one.workCode}`);
  await tap(page, '添加');
  await choose(page, '更换类型', '维修');
  await choose(page, '备件名称', '触摸屏');
  await page.getByLabel('备注').fill('花屏');
  const list = '**/orvb/replace/list/*';
  await page.route('**/addReplaceSubmit', async (route) => {
    await page.route(list, (look) => look.abort());
    await route.continue();
  });
  await tap(page, '提交');
  await expect(page).toHaveURL(/orvb-part\/list/);
  const again = page.getByRole('button', { name: '重新加载' });
  await expect(again).toBeVisible();
  await page.unroute(list);
  await again.click();
  const parts = page.locator('app-kl-part-list');
  await expect(parts).toContainText('花屏');

  // Nor with what a colleague has deleted.
  bankParts.splice(
    bankParts.findIndex(({ replaceNote }) => replaceNote === '花屏'),
    1,
  );
  const card = parts.locator('ion-card', { hasText: '花屏' });
  await tap(card, '删除');
  await tap(page, '确定');
  await expect(card).toHaveCount(0);
});
