// The user's own account, from his profile to the sign-out.
import type { Page, Route } from '@playwright/test';
import { captchas } from '../gateway/api/captcha.ts';
import { smsCodes } from '../gateway/api/sms.ts';
import { signIn, tokens } from '../gateway/session.ts';
import { addresses } from '../gateway/world/addresses.ts';
import { files } from '../gateway/world/files.ts';
import { messages } from '../gateway/world/messages.ts';
import { protocols } from '../gateway/world/protocols.ts';
import { demoPassword, users } from '../gateway/world/users.ts';
import { choose, expect, goOn, leaveApp, loseAnswer, pickArea, pull, tap, test } from './app.ts';

const account = (name: string) => users.find(({ userName }) => userName === name) ?? users[0];
const row = (page: Page, text: string) =>
  page
    .locator('.ion-page:not(.ion-page-hidden) :is(ion-item, .form-row)', { hasText: text })
    .last();

test('signing out ends all that ran in the user’s name, whatever the network does', async ({
  page,
  signInAs,
}) => {
  await page.addInitScript(() => localStorage.setItem('phone', 'android'));
  await signInAs('李伟');
  await page.goto('/home/my');
  await expect(page.getByRole('heading', { name: '李伟' })).toBeVisible();
  const phone = page.locator('app-phone pre');
  await goOn(page, '/dev/phone');
  await expect(phone).toContainText('"alias": "1001"');
  await goOn(page, '/my/setting');
  // The server gets the token back, but nothing is ever answered.
  let revoked = '';
  await page.route('**/api/**', (route) => {
    if (route.request().url().includes('/remove/token')) revoked = route.request().postData() ?? '';
  });
  const token = tokens.at(-1)?.access_token;
  await tap(page, '退出登录');
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible();
  await expect.poll(() => revoked).toBe(`token=${token}`);
  expect(await page.evaluate(() => ({ ...localStorage }))).toMatchObject({
    userId: '1001',
    mobile: '13800000001',
  });
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull();

  await page.unroute('**/api/**');
  await goOn(page, '/dev/phone');
  await expect(phone).toContainText('"alias": ""');
  await page.goto('/my/setting');
  await expect(page).toHaveURL(/\/user\/login/);
});

test('who signs in after a session has ended by itself sees no message of the last user', async ({
  page,
  signInAs,
}) => {
  await page.addInitScript(() => localStorage.setItem('phone', 'android'));
  await signInAs('李伟');
  await page.goto('/home/message');
  await expect(page.getByText('账户已开通')).toBeVisible();
  tokens.splice(0);
  await goOn(page, '/my/setting');
  await expect(page.getByAltText('换一张')).toBeVisible();

  // While the app doesn't know who has signed in, it can't show his own messages.
  await page.route('**/account/info', (route) =>
    route.fulfill({ json: { code: 1, msg: '系统繁忙', data: null } }),
  );
  await page.getByLabel('账号', { exact: true }).fill(account('陈志强').mobile);
  await page.getByLabel('密码', { exact: true }).fill(demoPassword);
  await page.getByLabel('验证码', { exact: true }).fill(captchas.at(-1)?.code ?? '');
  await tap(page, '登录');
  const pulled = page.waitForResponse('**/unSend/list');
  await tap(page, '跳过');
  await pulled;
  await page.locator('ion-tab-button', { hasText: '消息' }).click();
  await expect(page.locator('app-message ion-title')).toHaveText('消息');
  await expect(page.getByText('账户已开通')).toHaveCount(0);
  expect(messages.filter(({ userId, signed }) => userId === '1002' && signed)).toEqual([]);
  await page.unroute('**/account/info');
  await pull(page);
  await expect(page.getByText('账户已开通')).toBeVisible();
});

test('the password row leads where the account needs it', async ({ page, signInAs }) => {
  await signInAs('郑凯');
  await page.goto('/my/setting');
  await row(page, '设置密码').click();
  await expect(page).toHaveURL(/\/user\/forget\?formSetting=true/);
  account('郑凯').existPassword = true;
  await page.goBack();
  await expect(row(page, '修改密码')).toBeVisible();
  await page.route('**/account/info', (route) => route.abort());
  await row(page, '修改密码').click();
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(page).toHaveURL(/\/my\/setting$/);
});

test('a password is changed by who knows it, and told to nobody', async ({ page, signInAs }) => {
  const told: string[] = [];
  page.on('console', (message) => told.push(message.text()));
  page.on('request', (request) => told.push(request.url()));
  await signInAs('李伟');
  await page.goto('/my/setting');
  await row(page, '修改密码').click();
  const cases = [
    ['', '', '', '请输入旧密码！'],
    ['wrong', '', '', '请输入新密码！'],
    ['wrong', '12345', '', '新密码由6~20位字母数字或特殊字符组成！'],
    ['wrong', 'has blank', '', '新密码由6~20位字母数字或特殊字符组成！'],
    ['wrong', 'new-"pass"\\1', '', '请确认新密码！'],
    ['wrong', 'new-"pass"\\1', 'other-one', '两次输入密码不一致！'],
    ['wrong', 'new-"pass"\\1', 'new-"pass"\\1', '旧密码错误！'],
    [demoPassword, 'new-"pass"\\1', 'new-"pass"\\1', '修改成功'],
  ];
  for (const [old, next, confirmed, answer] of cases) {
    await page.getByLabel('旧密码', { exact: true }).fill(old);
    await page.getByLabel('新密码', { exact: true }).fill(next);
    await page.getByLabel('确认新密码', { exact: true }).fill(confirmed);
    await tap(page, '提交');
    const toast = page.locator('ion-toast', { hasText: answer });
    await expect(toast).toBeVisible();
    await toast.evaluate((one: HTMLElement & { dismiss(): unknown }) => one.dismiss());
  }
  await expect(page).toHaveURL(/\/my\/setting$/);
  expect(account('李伟').password).toBe('new-"pass"\\1');
  const secrets = [demoPassword, 'new-', tokens[0].access_token];
  expect(told.filter((text) => secrets.some((secret) => text.includes(secret)))).toEqual([]);
});

test('texts and sex of the account change on the profile when the server has taken them', async ({
  page,
  signInAs,
}) => {
  account('陈志强').logonId = 'taken';
  await signInAs('李伟');
  await page.goto('/home/my');
  await page.getByRole('heading', { name: '李伟' }).click();
  const change = async (label: string, text: string) => {
    await row(page, label).click();
    await page.getByRole('textbox').fill(text);
    await tap(page, '保存');
  };
  await loseAnswer(page, '**/updateNickname');
  await change('昵称', '小李');
  await expect(row(page, '昵称')).toContainText('小李');
  await change('我的邮箱', 'liwei@qorra.example');
  await expect(row(page, '我的邮箱')).toContainText('liwei@qorra.exa...');
  await change('登录名', 'taken');
  await expect(page.getByText('该登录名已被使用！')).toBeVisible();
  await expect(page.getByRole('textbox')).toHaveValue('taken');
  await page.goBack();
  await expect(row(page, '登录名')).not.toContainText('taken');

  await page.route('**/updateSex', (route) => route.abort(), { times: 2 });
  const face = page.locator('app-user-info ion-avatar img');
  const chooseSex = async (sex: string) => {
    await choose(page, '性别', sex);
    await tap(page, '确定');
  };
  await chooseSex('女');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(page.locator('app-select-row')).toContainText('男');
  await chooseSex('女');
  await expect(face).toHaveAttribute('src', /female/);
  expect(account('李伟')).toMatchObject({ nickname: '小李', sex: '2', logonId: 'liwei_hz' });

  // When the session ends, it waits for its user.
  tokens.splice(0);
  await change('个性签名', '随叫随到');
  await expect(page).toHaveURL(/\/user\/login/);
  await leaveApp(page);
  await signInAs('李伟');
  await page.goto('/my/user-info/user-sign');
  await expect(page.getByRole('textbox')).toHaveValue('随叫随到');
});

test('a new mobile number is bound once its code is there, also when the answer gets lost', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.goto('/my/user-info');
  await row(page, '手机号').click();
  await tap(page, '修改绑定手机号');
  const send = page.getByRole('button', { name: '获取短信验证码' });
  await page.getByLabel('请输入手机号').fill('2390000123');
  await expect(send).toBeDisabled();
  await page.getByLabel('请输入手机号').fill('13900001234');
  await send.click();
  await expect(page.getByText(/\d 秒后重新获取验证码/)).toBeVisible();
  await expect(page.getByLabel('验证码')).toBeFocused();
  await loseAnswer(page, '**/updateMobile');
  await page.keyboard.type(smsCodes[0].code);
  await expect(page.getByText('修改成功！')).toBeVisible();
  await expect(row(page, '手机号')).toContainText('13900001234');
  expect(account('李伟').mobile).toBe('13900001234');
});

test('region and portrait are the same on profile and card', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.goto('/my/user-info');
  await row(page, '地区').click();
  await row(page, '更改地区').click();
  await page.locator('vek-city-picker').getByText('浙江省', { exact: true }).first().click();
  await loseAnswer(page, '**/updateRegion');
  await pickArea(page, '江苏省', '南京市', '鼓楼区');
  await expect(row(page, '地区')).toContainText('江苏省南京市鼓楼区');

  await row(page, '头像').click();
  const open = async () => {
    const chooser = page.waitForEvent('filechooser');
    await tap(page, '更多');
    await tap(page, '从相册中选取');
    return chooser;
  };
  // Older phones don't tell that the user has closed the first one.
  await open();
  await (await open()).setFiles('gateway/world/pictures/face.jpg');
  await expect(page.locator('app-query-big-face-img img')).toHaveAttribute('src', /showFile/);
  const { faceImg, faceImgBig } = account('李伟');
  const nameOf = (id: string) => files.find(({ fileId }) => fileId === id)?.fileName;
  expect([nameOf(faceImg), nameOf(faceImgBig)]).toEqual(['photo_80x80.jpg', 'photo.jpg']);

  await page.goto('/my/user-info/show-qr-code');
  await expect(page.locator('app-show-qr-code')).toContainText('江苏省\u00a0\u00a0南京市');
  await expect(page.getByAltText('二维码')).toBeVisible();
});

test('addresses are added, changed and deleted', async ({ page, signInAs }) => {
  const own = () => addresses.filter(({ userId }) => userId === '1001');
  await signInAs('李伟');
  await page.goto('/my/user-info');
  await row(page, '我的地址').click();
  await tap(page, '添加新地址');
  await page.getByLabel('详细地址').fill('文晖路1号');
  await tap(page, '保存');
  await expect(page.getByText('所在地区不能为空！').first()).toBeVisible();
  // Whoever goes on typing while he is being located keeps what he types.
  const type = async (route: Route) => {
    await page.getByLabel('详细地址').fill('文晖路');
    await route.continue();
  };
  await page.route('**/area/get', type, { times: 1 });
  const located = page.waitForResponse('**/area/get');
  await tap(page, '定位');
  await (await located).finished();
  await expect(page.getByLabel('详细地址')).toHaveValue('文晖路');
  await tap(page, '定位');
  await expect(row(page, '选择地区')).toContainText('浙江省杭州市上城区');
  await expect(page.getByLabel('详细地址')).toHaveValue(/^上城区.+号$/);
  await page.getByLabel('详细地址').fill('文晖路1号');
  await page.getByRole('switch').click();
  await tap(page, '保存');
  await expect(row(page, '文晖路1号')).toContainText('[默认]');
  expect(own().map(({ detail, isDefault }) => [detail, isDefault])).toEqual([
    ['庆春东路66号恒信大厦12楼', ''],
    ['江南大道588号3幢1单元602室', ''],
    ['文晖路1号', '1'],
  ]);

  await row(page, '文晖路1号').getByText('编辑').click();
  await expect(page.getByRole('switch')).toBeChecked();
  await page.getByLabel('详细地址').fill('文晖路2号');
  await tap(page, '保存');
  await row(page, '文晖路2号').getByText('编辑').click();
  await tap(page, '删除地址');
  await tap(page, '确定');
  await expect(row(page, '江南大道')).toBeVisible();
  await expect(row(page, '文晖路')).toHaveCount(0);
  expect(own()).toHaveLength(2);
});

test('a certified identity counts at once, and shows without its number', async ({
  page,
  signInAs,
}) => {
  const seen: string[] = [];
  page.on('framenavigated', (frame) => seen.push(frame.url()));
  // Else the home leads him to them.
  for (const protocol of protocols) protocol.unsignedBy = [];
  await signInAs('郑凯');
  await page.goto('/my/user-info/list-realname');
  await row(page, '身份证实名').click();
  await page.getByLabel('姓名').fill('郑凯');
  await page.getByLabel('身份证号').fill('33010219900307451X');
  await tap(page, '提交');
  await expect(page.getByText('身份证认证成功！')).toBeVisible();
  await expect(row(page, '身份证实名')).toContainText('已认证');
  await row(page, '身份证实名').click();
  await expect(page.locator('app-show-realname')).toContainText('3301**********451X');
  expect(seen.filter((address) => address.includes('19900307'))).toEqual([]);

  // Only who is certified may have his corporation verified: he needn't start the app anew for that.
  await goOn(page, '/home/my');
  await expect(page.locator('app-my').getByText('已实名')).toBeVisible();
});

test('a colleague’s way is on the map, that of others is nobody’s business', async ({
  page,
  signInAs,
  gateway,
}) => {
  await signInAs('李伟');
  await page.goto('/more/user-list');
  await page.getByRole('searchbox').fill('陈志');
  await expect(page.locator('app-more-user-list ion-item')).toHaveText(['陈志强']);
  await row(page, '陈志强').click();
  const map = page.locator('app-track-map');
  await expect(map.getByRole('button')).toHaveText(
    ['0', '1', '2', '3', '4', '5'].map((i) => `定位${i}`),
  );
  await map.getByRole('button', { name: '定位3' }).click();
  await expect(map.getByText(/^地址：浙江省杭州市/)).toBeVisible();

  await tap(page, '历史轨迹');
  await expect(row(page, '定位结束时间')).toContainText('23:59');
  await tap(page, '查询');
  await expect(page).toHaveURL(/list-pos-track\?userId=1002/);
  await expect(page.locator('ion-title').last()).toHaveText('陈志强');

  const answer = await page.request.post(`${gateway.url}/api/pos/position/listPosTrack`, {
    headers: { Authorization: `Bearer ${signIn(account('周敏')).access_token}` },
    data: { userId: '1002' },
  });
  expect(await answer.json()).toMatchObject({ code: 1, data: null });
});
