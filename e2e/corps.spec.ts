import { readFileSync } from 'node:fs';
import type { Page, Route } from '@playwright/test';
import { accountCodes } from '../gateway/api/corp-join.ts';
import { signIn } from '../gateway/session.ts';
import { joinApplies, verifications } from '../gateway/world/corp-applies.ts';
import { corps, findCorp } from '../gateway/world/corps.ts';
import { matters } from '../gateway/world/office.ts';
import { demoPassword, users } from '../gateway/world/users.ts';
import { choose, expect, leaveApp, loseAnswer, pickArea, tap, test } from './app.ts';

const photo = 'gateway/world/pictures/report.jpg';
const card = (page: Page, name: string) => page.locator('app-corp ion-card', { hasText: name });

async function choosePicture(page: Page, label: string, size: number): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await page.locator('app-picture-row', { hasText: label }).click();
  const buffer = Buffer.concat([readFileSync(photo)], size);
  await (await chooser).setFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer });
}

test('a corporation is registered, by a form that outlives the app', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const before = corps.length;
  await page.goto('/home/my');
  await page.getByText('企业', { exact: true }).click();
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/industry/list', (route) => held.then(() => route.continue()));
  await tap(page, '注册企业');
  const industry = page.locator('app-select-row', { hasText: '所属行业' });
  await expect(industry.getByRole('progressbar')).toBeVisible();
  release();
  await expect(industry).toHaveText(/请选择/);
  await page.getByLabel('公司全称').fill('杭州李伟机电维修服务部');
  await page.getByLabel('公司简称').fill('李伟机电');
  await page.getByText('注册地区').click();
  await pickArea(page, '浙江省', '杭州市');
  await page.getByLabel('详细地址').fill('新塘路 21 号');
  // The phone may end the app while the user looks something up.
  await leaveApp(page);
  await page.goto('/my/corp');
  await tap(page, '注册企业');
  await expect(page.getByLabel('详细地址')).toHaveValue('新塘路 21 号');
  await page.getByLabel('联系电话').fill('13800000001x');
  await choose(page, '所属行业', '货币金融服务');
  await tap(page, '确定');
  await page.getByLabel('主营业务').fill('机电设备维修');
  await choose(page, '人员规模', '20人以下');
  await tap(page, '确定');
  await tap(page, '提交');
  await expect(page.getByText('联系电话格式不正确！').first()).toBeVisible();
  await page.getByLabel('联系电话').fill('13800000001');
  await tap(page, '提交');

  await expect(card(page, '杭州李伟机电维修服务部')).toContainText('未认证');
  expect(corps.length).toBe(before + 1);
  expect(corps.at(-1)).toMatchObject({ city: '3301', district: '', staffQty: 1, logoImg: '0' });
});

test('choices that keep getting lost are asked for at once when the user submits, refused ones when he taps on them', async ({
  page,
  signInAs,
}) => {
  const list = '**/staff-size/list';
  const lost = () => page.waitForEvent('requestfailed', (one) => one.url().includes('staff-size'));
  await signInAs('李伟');
  await page.clock.install();
  await page.route(list, (route) => route.abort());
  const refusal = { json: { code: 1, msg: '系统繁忙', data: null } };
  await page.route('**/industry/list', (route) => route.fulfill(refusal));
  await Promise.all([lost(), page.goto('/my/corp/registry')]);
  for (const pause of [5_000, 10_000, 20_000]) {
    await Promise.all([lost(), page.clock.fastForward(pause)]);
  }
  await page.unroute(list);
  await page.unroute('**/industry/list');
  const rows = page.locator('app-select-row');
  await expect(rows.getByRole('progressbar')).not.toHaveCount(0);
  await tap(page, '提交');
  await expect(rows).toHaveText(['所属行业', /请选择/]);
  await rows.first().click();
  await expect(rows).toHaveText([/请选择/, /请选择/]);
});

test('who registered a corporation changes it until it is verified', async ({ page, signInAs }) => {
  await signInAs('陈建国');
  const corp = findCorp('5');
  await page.goto('/my/corp');
  await card(page, corp.corpName).getByText(corp.corpName).click();
  await tap(page, '编辑');
  await expect(page.getByLabel('公司全称')).toHaveValue(corp.corpName);
  await page.getByLabel('公司简称').fill('城东维修');
  await page.getByLabel('联系电话').fill('');

  const picture = page.locator('app-picture-row img');
  const shown = () => picture.getAttribute('src');
  // Older phones don't tell that the user has closed the chooser.
  const closed = page.waitForEvent('filechooser');
  await picture.click();
  await closed;
  await choosePicture(page, '企业LOGO', 10_485_761);
  await expect(page.getByText('上传文件不能大于10M!')).toBeVisible();
  await choosePicture(page, '企业LOGO', 100_000);
  await expect(picture).toHaveAttribute('src', /^data:/);
  const uploaded = await shown();
  // What is shown is what will be sent, whatever became of a later choice.
  await page.route('**/uploadFile', (route) => route.abort());
  await choosePicture(page, '企业LOGO', 120_000);
  await expect(page.getByText('上传失败，请稍后重试')).toBeVisible();
  await tap(page, '确定');
  expect(await shown()).toBe(uploaded);

  // Whoever doesn't wait for a picture sends it all the same, and no earlier one that arrives later.
  await page.unroute('**/uploadFile');
  const uploads: Route[] = [];
  await page.route('**/uploadFile', async (route) => {
    if (uploads.push(route) > 1) {
      await tap(page, '提交');
      await route.continue();
    } else {
      await page
        .locator('ion-loading')
        .evaluate((overlay: HTMLElement & { dismiss(): unknown }) => overlay.dismiss());
    }
  });
  await choosePicture(page, '企业LOGO', 125_000);
  const answer = page.waitForResponse('**/uploadFile');
  await choosePicture(page, '企业LOGO', 130_000);
  const { fileId: logoImg } = (await (await answer).json()).data;
  await uploads[0].continue();
  const info = page.locator('app-corp-info');
  await expect(info.getByRole('heading', { level: 2 })).toHaveText('城东维修');
  expect(corp).toMatchObject({ telephone: '', district: '330102', province: '33', logoImg });
  await expect(info.locator('img')).toHaveAttribute('src', new RegExp(`fileId=${corp.logoImg}$`));

  await tap(page, '编辑');
  await expect(page.getByLabel('公司简称')).toHaveValue('城东维修');
  corp.verify = 1;
  await tap(page, '提交');
  await expect(page.getByText('企业已认证，不能修改！')).toBeVisible();
  await page.locator('app-edit-corp ion-back-button').click();
  await expect(info.getByText('已认证')).toBeVisible();
  await expect(info.getByRole('button', { name: '编辑' })).toHaveCount(0);
});

test('an administrator has his corporation verified', async ({ page, signInAs }) => {
  const [manager] = users.filter(({ userName }) => userName === '陈建国');
  const corp = findCorp('5');
  corp.district = '';
  const state = card(page, corp.corpName).locator('app-verify-state button');
  await signInAs('陈建国');
  manager.isUserReal = false;
  await page.goto('/my/corp');
  await state.click();
  await expect(page.getByText('您需要先进行个人实名认证!')).toBeVisible();
  manager.isUserReal = true;
  await page.reload();
  await state.click();

  await page.getByLabel('统一社会信用代码').fill('91330102MA28');
  await page.getByLabel('法人代表姓名').fill('陈建国');
  await page.getByLabel('法人代表身份证号').fill('33010219800101123x');
  await tap(page, '提交');
  await expect(page.getByText('统一社会信用代码格式不正确！').first()).toBeVisible();
  await page.getByLabel('统一社会信用代码').fill('911101080123456789');
  await tap(page, '提交');
  await expect(page.getByText('请上传加盖公章的营业执照！').first()).toBeVisible();
  await choosePicture(page, '营业执照', 100_000);
  await expect(page.locator('app-picture-row img')).toHaveAttribute('src', /^data:/);
  const asked = page.waitForRequest('**/corp-verify/apply');
  const refusal = { json: { code: 1, msg: '请稍后再申请' } };
  await page.route('**/corp-verify/apply', (route) => route.fulfill(refusal), { times: 1 });
  await tap(page, '提交');
  await expect(page.getByText('请稍后再申请')).toBeVisible();
  expect((await asked).postDataJSON()).toMatchObject({ city: '3301' });

  await page.getByText('注册地区').click();
  await pickArea(page, '宁波市');
  const renewed = page.waitForResponse('**/corp-user/corp/list');
  await tap(page, '提交');
  await expect(page.getByText('认证申请已提交，请等待审核！')).toBeVisible();
  await expect(page).toHaveURL('/my/corp');
  expect(verifications).toMatchObject([{ city: '3302', creditCode: '911101080123456789' }]);
  await (await renewed).finished();
  await state.click();
  await expect(page.getByText('该企业已经申请认证，请等待审核结果!')).toBeVisible();

  matters['corpVerify'].decide('5', '通过');
  await page.reload();
  await expect(card(page, corp.corpName)).toContainText('已认证');
});

test('where a corporation is registered needn’t be looked up once the user has said it', async ({
  page,
  signInAs,
}) => {
  findCorp('5').district = '';
  await signInAs('陈建国');
  await page.route('**/corp-registry/5', (route) => route.abort());
  await page.goto('/my/corp');
  await card(page, findCorp('5').corpName).locator('app-verify-state button').click();
  await page.getByLabel('统一社会信用代码').fill('911101080123456789');
  await page.getByLabel('法人代表姓名').fill('陈建国');
  await page.getByLabel('法人代表身份证号').fill('33010219800101123x');
  await choosePicture(page, '营业执照', 100_000);
  await expect(page.locator('app-picture-row img')).toHaveAttribute('src', /^data:/);
  await tap(page, '提交');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await page.getByText('注册地区').click();
  await pickArea(page, '浙江省', '宁波市');
  await tap(page, '提交');
  await expect(page.getByText('认证申请已提交，请等待审核！')).toBeVisible();
  expect(verifications).toMatchObject([{ city: '3302' }]);
});

test('one joins a corporation by its people, or at once by a staff account', async ({
  page,
  signInAs,
}) => {
  const [user] = users.filter(({ userName }) => userName === '周敏');
  const isIn = (corpId: string) => user.corps.some((one) => one.corpId === corpId);
  const search = page.locator('app-join-corp').getByRole('searchbox');
  const found = page.locator('app-join-corp ion-item');
  await signInAs('周敏');
  await page.goto('/my/corp');
  await tap(page, '更多操作');
  await tap(page, '加入企业');
  await search.fill('机电');
  await expect(found).toHaveCount(3);
  await expect(page.getByText('更多记录已隐藏')).toHaveCount(0);
  await search.fill('杭州');
  await expect(page.getByText('更多记录已隐藏')).toBeVisible();
  await found.filter({ hasText: '东海银行' }).click();
  await search.fill('安讯');
  await expect(found).toHaveCount(1);
  await found.click();

  await expect(page.getByLabel('验证信息')).toHaveValue('我是 周敏');
  await page.getByLabel('企业员工账号').waitFor();
  await tap(page, '提交');
  await expect(page.getByText('请填写企业员工账号！')).toBeVisible();
  await page.getByLabel('企业员工账号').fill('AX1');
  await loseAnswer(page, '**/join/apply');
  await tap(page, '提交');
  await expect(search).toHaveValue('安讯');
  expect(joinApplies.at(-1)).toMatchObject({ corpId: '6', account: 'AX1', userName: '周敏' });
  matters['corpJoin'].decide('6-1005', '通过');
  expect(isIn('6')).toBe(true);

  await search.fill('恒信');
  await expect(found).toHaveText(/恒信/);
  await found.click();
  await page.locator('ion-segment-button', { hasText: '自动审核' }).click();
  const submit = page.getByRole('button', { name: '提交', exact: true });
  await expect(submit).toBeDisabled();
  await page.getByLabel('企业员工账号').fill('HX2102');
  await tap(page, '获取验证码');
  await expect(page.getByText('验证码已发送至您的企业账号')).toBeVisible();
  await page.getByLabel('验证码', { exact: true }).fill(`0${accountCodes[0].code}`);
  await loseAnswer(page, '**/join/apply');
  await submit.click();
  await expect(page).toHaveURL('/my/corp/join-corp');
  expect(isIn('3')).toBe(true);
});

test('administrators name others, and change the password, which nobody can read on its way', async ({
  page,
  signInAs,
}) => {
  const corp = findCorp('3');
  await signInAs('陈建国');
  await page.goto('/my/corp/add-admin?corpId=3');
  await tap(page, '添加');
  const members = page.locator('app-choose-admin ion-item');
  await page.locator('app-choose-admin').getByRole('searchbox').fill('王芳');
  await expect(members).toHaveCount(1);
  await loseAnswer(page, '**/corp-admin/add');
  await members.click();
  await expect(page.locator('app-add-admin ion-item')).toHaveText(['王芳', '陈建国']);

  await page.goto('/my/corp/change-password?corpId=3');
  const change = async (passwd: string, newPasswd: string, confirm: string) => {
    await page.getByLabel('旧密码').fill(passwd);
    await page.getByLabel('新密码', { exact: true }).fill(newPasswd);
    await page.getByLabel('确认新密码').fill(confirm);
    await tap(page, '提交');
  };
  for (const [passwd, newPasswd, confirm, told] of [
    ['x', '123', '', '请确认新密码！'],
    ['x', '123 456', '1', '新密码由6~20位字母数字或特殊字符组成！'],
    ['x', 'new-1234', 'new-123', '两次输入密码不一致！'],
    ['wrong', 'new-1234', 'new-1234', '旧密码错误！'],
  ]) {
    await change(passwd, newPasswd, confirm);
    await expect(page.getByText(told).first()).toBeVisible();
  }
  expect(corp.password).toBe(demoPassword);
  const sent = page.waitForRequest('**/password/change');
  await change(demoPassword, 'new-1234', 'new-1234');
  await expect(page.getByText('修改成功')).toBeVisible();
  expect((await sent).postData()).not.toMatch(/new-1234|qorra/);
  expect(corp.password).toBe('new-1234');
});

test('members alone see a corporation, and its administrators alone change who runs it', async ({
  request,
}) => {
  const as = (userName: string, path: string, data?: object) => {
    const [user] = users.filter((one) => one.userName === userName);
    const headers = { Authorization: `Bearer ${signIn(user).access_token}` };
    return data ? request.post(path, { headers, data }) : request.get(path, { headers });
  };
  const root = '/api/uas';
  const update = { corpId: '5', corpName: 'x', shortName: 'x' };
  for (const [userName, path, data] of [
    ['周敏', 'corp-registry/3'],
    ['周敏', 'corp-admin/list/3'],
    ['周敏', 'corp-user/user/list', { corpId: '3' }],
    ['李伟', 'corp-admin/add', { corpId: '3', userId: '1001' }],
    ['陈建国', 'corp-admin/add', { corpId: '3', userId: '1005' }],
    ['李伟', 'corp-verify/apply', { corpId: '3' }],
    ['李伟', 'corp-registry/update', update],
    ['李伟', 'corp-registry/updateMy', update],
    ['陈建国', 'corp-registry/update', { ...update, corpId: '3' }],
    ['李伟', 'corp-registry/password/change', { corpId: '3' }],
  ] as const) {
    const reply = await (await as(userName, `${root}/${path}`, data)).json();
    expect([path, reply.code, reply.data]).toEqual([path, 1, null]);
  }
});
