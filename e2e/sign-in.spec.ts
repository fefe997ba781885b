import type { Locator, Page } from '@playwright/test';
import { captchas } from '../gateway/api/captcha.ts';
import { smsCodes } from '../gateway/api/sms.ts';
import { tokens } from '../gateway/session.ts';
import { users } from '../gateway/world/users.ts';
import settings from '../src/environments/settings.json' with { type: 'json' };
import { expect, loseAnswer, tap, test } from './app.ts';

const password = 'qorra123';

/** What the picture in front shows. */
const shownCaptcha = () => captchas.at(-1)?.code ?? '';
const sentCode = (mobile: string) => smsCodes.find(({ to }) => to === mobile)?.code ?? '';

async function fill(page: Page | Locator, fields: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(fields)) {
    await page.getByLabel(label, { exact: true }).fill(value);
  }
}

async function skipTutorial(page: Page): Promise<void> {
  await page.goto('/');
  await tap(page, '跳过');
  await expect(page.getByAltText('换一张')).toBeVisible();
}

test('after the tutorial a number signs in with password and captcha', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: '跳过' })).toBeVisible();
  await page
    .locator('app-tutorial app-slides > div')
    .evaluate((slider) => slider.scrollTo(9999, 0));
  await expect(page.getByRole('button', { name: '跳过' })).toBeHidden();
  await tap(page, '继续');

  await expect(page).toHaveURL(/\/user\/login/);
  await expect(page.locator('app-tutorial')).toHaveCount(0);
  await expect(page.getByAltText('换一张')).toBeVisible();
  await fill(page, { 账号: '13800000001', 密码: password, 验证码: shownCaptcha() });
  await tap(page, '登录');
  await expect(page).toHaveURL(/\/home/);

  await page.goto('/');
  await expect(page).toHaveURL(/\/home/);
});

test('no secret is logged, stands in an address, or stays on the phone beside the session', async ({
  page,
}) => {
  const left: string[] = [];
  page.on('console', (message) => left.push(message.text()));
  page.on('request', (request) => left.push(request.url()));
  await skipTutorial(page);
  await fill(page, { 账号: '13800000001', 密码: password, 验证码: shownCaptcha() });
  await tap(page, '登录');
  await expect(page.locator('ion-tab-bar')).toBeVisible();
  await page.reload();
  await expect(page.locator('ion-tab-bar')).toBeVisible();

  const { token, ...stored } = await page.evaluate((): Record<string, string> => ({
    ...localStorage,
    ...sessionStorage,
  }));
  const secrets = [password, ...tokens.flatMap((one) => [one.access_token, one.refresh_token])];
  expect(secrets.some((secret) => token.includes(secret))).toBe(true);
  const told = [...left, ...Object.values(stored)];
  expect(told.filter((text) => secrets.some((secret) => text.includes(secret)))).toEqual([]);
});

test('a full storage keeps nobody from his work', async ({ page }) => {
  await skipTutorial(page);
  await page.evaluate(() => {
    for (let size = 2 ** 23; size >= 1; size /= 2) {
      try {
        localStorage.setItem(`${size}`, 'x'.repeat(size));
      } catch {
        // Half as much may still fit.
      }
    }
  });
  await fill(page, { 账号: '13800000001', 密码: password, 验证码: shownCaptcha() });
  await tap(page, '登录');
  await expect(page.getByText('手机存储空间不足，退出应用后需重新登录')).toBeVisible();
  await expect(page.locator('app-main vek-work-item')).not.toHaveCount(0);
});

test('a sign-in that fails keeps what was typed and brings a new captcha', async ({ page }) => {
  await page.route('**/imageCaptcha', (route) => route.abort(), { times: 1 });
  await skipTutorial(page);
  const captcha = page.getByAltText('换一张');
  const tryOnce = async (密码: string, 验证码: string, answer: string) => {
    const picture = await captcha.getAttribute('src');
    await fill(page, { 密码, 验证码 });
    await tap(page, '登录');
    await expect(page.getByText(answer)).toBeVisible();
    await expect(captcha).not.toHaveAttribute('src', picture ?? '');
    await expect(page.getByLabel('账号')).toHaveValue('13800000001');
    await expect(page.getByLabel('密码', { exact: true })).toHaveValue(密码);
  };
  await fill(page, { 账号: '13800000001' });
  await tryOnce('wrong-one', shownCaptcha(), '账号或密码错误！');
  await tryOnce(password, 'zzzz', '图片验证码错误或已过期！');
  await page.route('**/oauth/mobile/token', (route) => route.abort());
  await tryOnce(password, shownCaptcha(), '网络异常，请稍后重试');
  await page.unroute('**/oauth/mobile/token');

  // The server has used up the one in front, and no new one comes.
  await page.route('**/imageCaptcha', (route) => route.abort());
  await loseAnswer(page, '**/oauth/mobile/token');
  await fill(page, { 验证码: shownCaptcha() });
  await tap(page, '登录');
  await expect(captcha).toHaveCount(0);
  await tap(page, '登录');
  await expect(page).toHaveURL(/\/home/);
});

test('a double tap sends one SMS code, which signs in once', async ({ page }) => {
  const mobile = '13800000003';
  const calls: string[] = [];
  page.on('request', (request) => calls.push(new URL(request.url()).pathname));
  await skipTutorial(page);
  await page.locator('ion-segment-button', { hasText: '短信快捷登录' }).click();
  await fill(page, { 账号: '138' });
  await tap(page, '获取验证码');
  await expect(page.getByText('请输入正确手机号码')).toBeVisible();

  await fill(page, { 账号: mobile });
  await page.getByRole('button', { name: '获取验证码' }).dblclick();
  await expect(page.getByText(/s后重试/)).toBeVisible();
  await fill(page, { 验证码: '000000' });
  await tap(page, '登录');
  await expect(page.getByText('短信验证码错误！')).toBeVisible();

  await fill(page, { 验证码: sentCode(mobile) });
  await page.getByRole('button', { name: '登录', exact: true }).dblclick();
  await expect(page).toHaveURL(/\/home/);
  expect(calls.filter((path) => path.endsWith('/sms-code'))).toHaveLength(1);
  expect(calls.filter((path) => path.endsWith('/sms/token'))).toHaveLength(2);
});

test('the code page sends a code at once, and again when asked', async ({ page }) => {
  const mobile = '13800000003';
  await skipTutorial(page);
  await page.clock.install();
  await page.goto(`/user/sms-login?mobile=${mobile}`);
  await expect(page.getByText(/\d 秒后重新获取验证码/)).toBeVisible();
  await page.clock.runFor(60_000);
  smsCodes[0].expires -= 60_000;
  const lastCode = sentCode(mobile);
  await tap(page, '收不到验证码点这里');
  await tap(page, '重新获取验证码');
  await expect(page.getByText(/\d 秒后重新获取验证码/)).toBeVisible();
  expect(sentCode(mobile)).not.toBe(lastCode);
  await expect(page.getByLabel('验证码')).toBeFocused();
  await page.keyboard.type(sentCode(mobile));
  await expect(page).toHaveURL(/\/home/);
});

test('a new number registers and arrives signed in', async ({ page }) => {
  const mobile = '13900002618';
  await skipTutorial(page);
  await tap(page, '注册用户');
  const form = page.locator('app-register');
  // A field that is merely passed isn't found fault with.
  await form.getByLabel('密码', { exact: true }).focus();
  await fill(form, { 账号: '13800000001' });
  await expect(page.getByText('该账号已被注册!')).toBeVisible();
  await expect(form).not.toContainText('请输入密码！');
  await tap(page, '获取验证码');
  await expect(page.getByText('请输入正确手机号码')).toBeVisible();

  await fill(form, { 账号: mobile });
  await expect(page.getByText('该账号已被注册!')).toBeHidden();
  await tap(page, '获取验证码');
  await expect(page.getByText(/s后重试/)).toBeVisible();
  await fill(form, { 验证码: sentCode(mobile).slice(1), 密码: 'secret' });
  await expect(page.getByText('验证码为需6位！')).toBeVisible();
  await fill(form, { 验证码: sentCode(mobile) });
  await expect(page.getByRole('button', { name: '注册' })).toBeDisabled();
  // To open the protocol is to agree to it.
  await page.getByRole('link', { name: '《用户服务协议》' }).click();
  await page.locator('app-privacy ion-back-button').click();
  // The account is there, but signing in gets lost.
  await page.route('**/oauth/mobile/token', (route) => route.abort(), { times: 1 });
  await tap(page, '注册');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await tap(page, '注册');
  await expect(page).toHaveURL(/\/home/);
  expect(users.filter((one) => one.mobile === mobile)).toHaveLength(1);
  // No way back leads there.
  await expect(page.locator('app-login')).toHaveCount(0);
});

test("who can't be shown the protocols registers all the same", async ({ page }) => {
  const mobile = '13900002619';
  await skipTutorial(page);
  await page.route('**/uas/protocol/list*', (route) => route.abort());
  await tap(page, '注册用户');
  const form = page.locator('app-register');
  await fill(form, { 账号: mobile, 密码: 'secret' });
  await tap(page, '获取验证码');
  await expect(page.getByText(/s后重试/)).toBeVisible();
  await fill(form, { 验证码: sentCode(mobile) });
  await form.getByRole('checkbox', { name: '同意' }).click();
  await tap(page, '注册');
  await expect(page).toHaveURL(/\/home/);
});

test('a forgotten password is replaced', async ({ page }) => {
  const mobile = '13800000005';
  await skipTutorial(page);
  await tap(page, '忘记密码');
  const form = page.locator('app-forget');
  await fill(form, { '+86': mobile });
  await page.route('**/sms-code', (route) => route.abort(), { times: 1 });
  await tap(page, '获取验证码');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await tap(page, '获取验证码');
  await expect(page.getByText(/s后重试/)).toBeVisible();
  await fill(form, { 验证码: sentCode(mobile), 新密码: 'secret1', 确认密码: 'secret2' });
  await tap(page, '修改密码');
  await expect(page.getByText('2次密码不一致')).toBeVisible();
  await fill(form, { 新密码: 'secret2' });
  await tap(page, '修改密码');
  await expect(page.getByText('密码修改成功，请重新登录！')).toBeVisible();
  await expect(page).toHaveURL(/\/user\/login/);
  expect(users.find((one) => one.mobile === mobile)?.password).toBe('secret2');
});

test('a new colleague agrees to the protocols and sets his first password', async ({
  page,
  signInAs,
}) => {
  await signInAs('郑凯');
  await page.goto('/home');
  await expect(page).toHaveURL(/\/protocol\/confirm/);
  await page.getByRole('link', { name: '《隐私政策》' }).click();
  await expect(page.frameLocator('iframe').getByText('二、位置信息')).toBeVisible();
  // No notification leads past the question.
  await page.evaluate(() =>
    (window as unknown as Record<string, (text: string) => void>)['mockNotification']('新工单'),
  );
  await page.locator('app-privacy ion-back-button').click();

  await page.route('**/sign-toc', (route) => route.abort());
  await tap(page, '同意并继续');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await expect(page).toHaveURL(/\/protocol\/confirm/);
  await page.unroute('**/sign-toc');
  await tap(page, '同意并继续');
  await expect(page.getByText('您暂时还未设置密码。')).toBeVisible();
  await expect(page).toHaveURL(/\/home/);

  await tap(page, '立即设置');
  await tap(page, '获取验证码');
  await expect(page.getByText(/s后重试/)).toBeVisible();
  const form = page.locator('app-forget');
  const newPassword = 'secret1';
  const 验证码 = sentCode('13800000010');
  await fill(form, { 验证码, 新密码: newPassword, 确认密码: newPassword });
  await tap(page, '设置密码');
  await expect(page.getByText('设置密码成功')).toBeVisible();
  await expect(page).toHaveURL(/\/home/);
  expect(users.find(({ userName }) => userName === '郑凯')?.password).toBe(newPassword);

  // The app asks neither for the protocols nor for a password again.
  const answers = [page.waitForResponse('**/check-sign'), page.waitForResponse('**/account/info')];
  await page.reload();
  await Promise.all(answers);
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await expect(page).toHaveURL(/\/home/);
});

test('guessing a password or a code comes to an end', async ({ request }) => {
  const mobile = '13800000001';
  const Authorization = `Basic ${btoa(`tqa-mobile:${settings.client_secret}`)}`;
  const tryOut = async (
    grant: 'mobile' | 'sms',
    form: Record<string, string>,
    headers: Record<string, string> = { Authorization },
  ) => {
    const path = `/api/auth/oauth/${grant}/token`;
    const reply = await request.post(path, { form: { mobile, ...form }, headers });
    return (await reply.json()).msg as string;
  };

  expect(await tryOut('mobile', { password }, {})).toBe('客户端未授权！');
  for (let tries = 0; tries < 3; tries++) {
    expect(await tryOut('mobile', { password: 'wrong' })).toBe('账号或密码错误！');
  }
  expect(await tryOut('mobile', { password })).toBe('图片验证码错误或已过期！');
  // Tries with a number that is still to be registered would lock out its new owner.
  for (let tries = 0; tries < 4; tries++) {
    const unknown = { mobile: '13900002618', password: 'wrong' };
    expect(await tryOut('mobile', unknown)).toBe('账号或密码错误！');
  }

  const sendCode = () => request.post('/api/auth/validate/sms-code', { form: { mobile } });
  await sendCode();
  // Nobody's phone can be filled with messages.
  expect((await (await sendCode()).json()).code).toBe(1);
  for (let tries = 0; tries < 5; tries++) {
    expect(await tryOut('sms', { smsCode: 'wrong' })).toBe('短信验证码错误！');
  }
  expect(await tryOut('sms', { smsCode: sentCode(mobile) })).toBe('短信验证码已失效，请重新获取！');
});
