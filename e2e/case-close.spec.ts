import type { Locator, Page, Route } from '@playwright/test';
import { pictures } from '../gateway/world/files.ts';
import { casePhotos, hasParts, photosOf } from '../gateway/world/kl-case-photos.ts';
import { cases, isOrvb, type Case } from '../gateway/world/kl-cases.ts';
import { machinesAt } from '../gateway/world/kl-machines.ts';
import { partReplaces } from '../gateway/world/kl-part-replaces.ts';
import { repairs } from '../gateway/world/kl-repairs.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { CasePhotoType } from '../src/app/ops/case-close/photo-state.ts';
import { choose, expect, headersOf, leaveApp, loseAnswer, test } from './app.ts';

const engineer = { userId: '1012', userName: '黄志刚' };

/** A CASE at which he has arrived, of the bank with wishes of its own. */
function arrived(changes: Partial<Case>): Case {
  const [one] = cases.filter(
    ({ workStatus, customId, engineers }) =>
      workStatus === WorkStatus.IN_SERVICE && isOrvb(customId) && engineers === engineer.userId,
  );
  return Object.assign(one, changes);
}

async function shoot(page: Page, camera: Locator): Promise<void> {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), camera.click()]);
  await chooser.setFiles('gateway/world/pictures/machine.jpg');
}

async function takePhoto(page: Page, place: string): Promise<void> {
  const control = page.locator('kl-camera-file', { hasText: place });
  const photos = control.locator('figure img');
  const before = await photos.count();
  await shoot(page, control.getByLabel('拍照'));
  await expect(photos).toHaveCount(before + 1);
}

test.beforeEach(({ signInAs }) => signInAs(engineer.userName));

test('a CASE is closed once, which leads to its photos', async ({ page }) => {
  const one = arrived({ workTypeName: '维护', workSubType: 1, faultCode: '3021' });
  // No request has led to it.
  for (const repair of repairs) repair.caseId = '';
  const { workCode, deviceCode } = one;
  const [terminal] = deviceCode.split(',');
  await page.goto(`/kl/work/case-detail?workCode=${workCode}`);
  await page.getByRole('button', { name: '关闭CASE' }).click();

  const form = page.locator('app-case-finish');
  const submit = form.getByRole('button', { name: '提交' });
  await submit.click();
  await expect(page.getByText('银行是否要求上传设备照片:为必填项')).toBeVisible();
  await expect(form.locator('.missing', { hasText: '跟单分类' })).toBeVisible();
  await choose(page, '银行是否要求上传设备照片', '是');
  await takePhoto(page, `终端号${terminal}`);
  await page.locator('app-select-row', { hasText: '是否人为损坏' }).click();
  await page.getByRole('radio', { name: '人为损坏', exact: true }).click();
  await choose(page, '故障模块', '出钞模块');
  await page.getByRole('button', { name: '确定' }).click();
  await form.getByRole('button', { name: '快捷选择' }).click();
  await page.locator('ion-modal ion-item').first().click();
  await page.getByRole('button', { name: '确定' }).click();
  await form.getByLabel('未关联工单说明').fill('客户电话报修');
  await form.getByLabel('关闭说明').fill('更换传送皮带');

  await choose(page, '是否存在备件更换情况', '否');

  // The phone ends the app while nobody looks at it; meanwhile a replaced part is recorded, and what
  // the customer reported is corrected.
  await leaveApp(page);
  partReplaces.push({ ...partReplaces[0], id: '1', workCode });
  one.serviceRequest = '出钞口卡钞';
  await page.reload();
  await expect(form.getByLabel('关闭说明')).toHaveValue('更换传送皮带');
  await expect(form.getByLabel('报修内容')).toHaveValue('出钞口卡钞');
  await submit.click();
  await expect(page.getByText('请选择跟单或不跟单的分类').first()).toBeVisible();
  await choose(page, '跟单分类', '一次修复');
  await page.getByRole('button', { name: '确定' }).click();
  await form.getByLabel('报修内容').fill('卡钞');
  await submit.click();
  await expect(page.getByText('【报修内容】已修改，请填写【修改原因】').first()).toBeVisible();
  await form.getByLabel('修改原因').fill('现场情况不同');

  const sent: unknown[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/finishCaseSubmit')) sent.push(request.postDataJSON());
  });
  await page.route('**/closeCaseOtherCheck', (route) => route.fulfill({ status: 500 }));
  await loseAnswer(page, '**/finishCaseSubmit');
  await loseAnswer(page, '**/checkNeedUploadPic/*');
  const lost = page.waitForEvent('requestfailed', (one) => one.url().includes('NeedUploadPic'));
  await submit.click();
  await expect(page.getByText('确定需要关闭本CASE吗？')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('关闭成功')).toBeVisible();
  await lost;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  expect(sent).toMatchObject([{ caseFinishDto: { manMade: '1', isPartReplace: 'Y' } }]);
  expect(one).toMatchObject({ workStatus: WorkStatus.CLOSED, serviceRequest: '卡钞' });
  expect(photosOf('device', workCode)).toMatchObject([{ machine: terminal }]);
  await expect(page.locator('app-detail')).toBeVisible();
});

test('a late answer to an earlier try empties no form', async ({ page }) => {
  const { workCode } = arrived({ workTypeName: '维护' });
  await page.route('**/atmcase/finish/*', (route) => route.abort(), { times: 1 });
  await page.goto(`/kl/work/case-finish?workCode=${workCode}`);
  await page.getByRole('button', { name: '重新加载' }).click();
  const note = page.getByLabel('关闭说明');
  await note.fill('更换传送皮带');
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await page.getByRole('button', { name: '提交' }).click();
  await expect(page.locator('ion-toast').first()).toBeVisible();
  await expect(note).toHaveValue('更换传送皮带');
});

test('the photos of a closed CASE complete it for the audit', async ({ page }) => {
  const one = arrived({
    workStatus: WorkStatus.CLOSED,
    workTypeName: '维护',
    hasAudit: 10,
    photosMissing: true,
  });
  await page.goto(`/kl/work/case-pic/detail?workCode=${one.workCode}`);
  const photos = page.locator('app-detail');
  const home = photos.locator('ion-button', { hasText: '返回主页' });
  await expect(home).toHaveJSProperty('fill', 'outline');
  // Where a photo is missing, a tap leads to the camera.
  await photos.locator('.frame').first().click();
  const upload = page.locator('app-upload');
  await shoot(page, upload.locator('.frame').first());
  await expect(upload.locator('figure img')).toHaveCount(1);
  await upload.getByRole('button', { name: '提交' }).click();
  await expect(page.getByText('设备照片还需上传1张！')).toBeVisible();
  await takePhoto(page, '设备照片');
  await upload.getByRole('button', { name: '提交' }).click();
  await expect(upload).toHaveCount(0);
  await expect(photos.locator('section img')).toHaveCount(2);
  expect(one.photosMissing).toBe(false);
  await expect(home).toHaveJSProperty('fill', 'solid');

  await page.goto('/kl/work/case-not-audit-list');
  await page.getByText(one.workCode).click();
  await expect(page.locator('app-case-detail').getByText('关闭', { exact: true })).toBeVisible();
});

test('a form that was opened by its address closes nothing too early', async ({ gateway }) => {
  const { workCode, modTime } = arrived({ faces: [] });
  const reply = await fetch(`${gateway.url}/api/wendro/kl/atmcase/finishCaseSubmit`, {
    method: 'POST',
    headers: headersOf(engineer.userName),
    body: JSON.stringify({ caseFinishDto: { workCode, modTime } }),
  });
  expect(await reply.json()).toMatchObject({ code: 1, msg: '请先进行人脸签到！' });
});

test('an installation needs an answer about the card reader of each machine', async ({ page }) => {
  const { deviceBranch } = arrived({});
  const machines = machinesAt(deviceBranch).slice(0, 2);
  const serials = machines.map(({ serial }) => serial);
  const { workCode } = arrived({ workTypeName: '安装', workSubType: 1, serial: serials.join() });
  await page.goto(`/kl/work/case-finish?workCode=${workCode}`);
  await page.getByText('安装非接触式读卡器').click();
  const save = page.getByRole('button', { name: '保存' });
  await save.click();
  for (const serial of serials) {
    const told = `机器制造号为【${serial}】的【是否安装非接触式读卡器】不能为空`;
    await expect(page.getByText(told)).toBeVisible();
  }
  const modal = page.locator('app-contactless-ic');
  const answer = async (row: number, text: string) => {
    await modal.locator('app-select-row').nth(row).click();
    await page.getByRole('radio', { name: text }).click();
    await page.getByRole('button', { name: '确定' }).click();
  };
  await answer(1, '否');
  await answer(0, '是');
  await expect(modal.getByLabel('非接触式读卡器备件编号')).toBeVisible();
  await save.click();
  await expect(page.getByText('【非接触式IC卡读卡器模块】不能为空')).toBeVisible();
  await answer(1, 'IC-M2');
  await modal.getByLabel('非接触式读卡器备件编号').fill('P-7714-03');
  await save.click();
  await expect(modal).toHaveCount(0);
  await page.getByText('安装非接触式读卡器', { exact: true }).click();
  await expect(modal.getByLabel('非接触式读卡器备件编号')).toHaveValue('P-7714-03');
});

test('whoever supplies no photos says why, and those that were there go', async ({ page }) => {
  const one = cases.find(
    (one) => one.photosMissing && !hasParts(one) && photosOf('evidence', one.workCode).length,
  );
  if (!one) throw new Error('no CASE lacks photos');
  Object.assign(one, { engineers: engineer.userId, workTypeName: '维护' });
  await page.goto('/kl/work/case-pic/list');
  await page.getByText(one.workCode).click();
  const submit = page.getByRole('button', { name: '不上传照片提交' });
  await submit.click();
  await expect(page.getByText('没选择不上传照片，不能点击【不上传照片提交】')).toBeVisible();
  await choose(page, '本次是否上传设备照片', '否');
  await page.getByLabel('不上传设备照片原因').fill('机房禁止拍照');
  await leaveApp(page);
  await page.reload();
  await expect(page.getByLabel('不上传设备照片原因')).toHaveValue('机房禁止拍照');
  await submit.click();
  await expect(page.getByText('后提交将删掉已上传设备照片，确定提交？')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(page.locator('app-detail')).toHaveCount(0);
  await expect(page.getByText(one.workCode)).toHaveCount(0);
  expect(photosOf('evidence', one.workCode)).toEqual([]);
});

test('a photo that is on its way when its screen is left still arrives', async ({ page }) => {
  const { workCode } = arrived({ workTypeName: '维护' });
  const uploads: (() => Promise<void>)[] = [];
  await page.route('**/uploadCasePic', (route) => void uploads.push(() => route.continue()));
  // The server doesn't tell how many photos this CASE needs.
  await page.route('**/listCasePhoto/*', async (route) => {
    const { data, ...reply } = await (await route.fetch()).json();
    await route.fulfill({ json: { ...reply, data: { ...data, casePicDefineDto: null } } });
  });
  await page.goto(`/kl/work/case-pic/detail?workCode=${workCode}`);
  const photos = page.locator('app-detail');
  await photos.getByRole('button', { name: '上传', exact: true }).click();
  await takePhoto(page, '设备照片');
  await expect(page.getByRole('img', { name: '正在上传' })).toBeVisible();
  await page.locator('app-upload').getByRole('button', { name: '取消' }).click();
  await expect(page.locator('app-upload')).toHaveCount(0);
  await expect(photos.locator('section img')).toHaveCount(0);
  await expect.poll(() => uploads.length).toBe(1);
  await uploads[0]();
  await expect(photos.locator('section img')).toHaveCount(1);
});

test('photos that the server has show also when their list got lost at first', async ({ page }) => {
  const one = cases.find(
    (one) => one.photosMissing && photosOf('evidence', one.workCode).length === 1,
  );
  if (!one) throw new Error('no CASE lacks photos');
  Object.assign(one, { engineers: engineer.userId, workTypeName: '维护' });
  await page.goto(`/kl/work/case-pic/detail?workCode=${one.workCode}`);
  await page.route('**/listCasePhotoIdByMachineCode', (route) => route.abort(), { times: 1 });
  const lost = page.waitForEvent('requestfailed');
  await page.getByRole('button', { name: '上传', exact: true }).first().click();
  await lost;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.locator('app-upload figure img')).toHaveCount(1);
});

for (const arrives of [true, false]) {
  const name = arrives ? 'has arrived without an answer' : 'got lost';
  test(`a photo that ${name} is in its CASE once, beside that of a colleague`, async ({ page }) => {
    const { workCode, serial } = arrived({ workTypeName: '维护' });
    await page.goto(`/kl/work/case-pic/detail?workCode=${workCode}`);
    await page.getByRole('button', { name: '上传', exact: true }).click();
    const lose = async (route: Route) => {
      if (arrives) await route.fetch();
      const { DEVICE: photoType } = CasePhotoType;
      const kind = 'evidence';
      casePhotos.push({ fileId: pictures.part, workCode, kind, machine: serial, photoType });
      await route.abort();
    };
    await page.route('**/uploadCasePic', lose, { times: 1 });
    // The first look at a photo that may be the lost one fails, too.
    let isLost = true;
    await page.route('**/viewCasePic/**', (route) => {
      if (!isLost || route.request().resourceType() !== 'fetch') return route.fallback();
      isLost = false;
      return arrives ? route.fulfill({ status: 502 }) : route.abort();
    });
    const upload = page.locator('app-upload');
    await shoot(page, upload.getByLabel('拍照'));
    await expect(upload.getByAltText('设备照片')).toHaveCount(2);
    expect(photosOf('evidence', workCode)).toHaveLength(2);
  });
}
