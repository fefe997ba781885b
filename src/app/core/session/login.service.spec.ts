import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MessageService } from '../pages/message.service';
import { TokenService } from '../server/token.service';
import { serverProviders } from '../testing';
import { LoginService } from './login.service';
import { StartupService } from './startup.service';

let http: HttpTestingController;

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  localStorage.clear();
  TestBed.configureTestingModule({ providers: serverProviders });
  http = TestBed.inject(HttpTestingController);
});

it('without a network the first screen opens at once', async () => {
  localStorage.setItem('token', '{"token":"t","refresh_token":"r"}');
  const started = TestBed.inject(StartupService).init();
  const renewal = await vi.waitFor(() => http.expectOne('/api/auth/oauth/token'));
  renewal.error(new ProgressEvent('error'));
  await started;
  // What the screens need is asked for all the same.
  http.expectOne('/api/uas/account/info');
});

it('whether a password is right is asked without a word, and leaves no session', async () => {
  const service = TestBed.inject(LoginService);
  const ask = async (body: object) => {
    const right = service.isPassword('13800000010', 'secret1', { quiet: true });
    http.expectOne('/api/auth/oauth/mobile/token').flush(body);
    return right;
  };
  const msg = '账号或密码错误！';
  expect(await ask({ code: 1, msg })).toBe(false);
  const toasts = [...document.querySelectorAll('ion-toast')];
  expect(toasts.filter(({ message }) => message === msg)).toEqual([]);
  expect(await ask({ code: 0, msg: 'OK', data: { access_token: 't' } })).toBe(true);
  expect(http.expectOne('/api/auth/oauth/remove/token').request.body.get('token')).toBe('t');
  // The server gives him the session in use.
  TestBed.inject(TokenService).set({ token: 'u' });
  expect(await ask({ code: 0, msg: 'OK', data: { access_token: 'u' } })).toBe(true);
  http.expectNone('/api/auth/oauth/remove/token');
});

it('who has signed in another way isn’t thrown out by the slower try before', async () => {
  const service = TestBed.inject(LoginService);
  void service.loginByPassword('13800000001', 'secret1');
  void service.loginBySmsCode('13800000001', '123456');
  const answer = (path: string, access_token: string) => {
    const data = { access_token, refresh_token: 'r', expires_in: 7200, scope: '' };
    http.expectOne(path).flush({ code: 0, msg: 'OK', data });
  };
  const { get } = TestBed.inject(TokenService);
  answer('/api/auth/oauth/sms/token', 'sms');
  await vi.waitFor(() => expect(get().token).toBe('sms'));
  answer('/api/auth/oauth/mobile/token', 'slow');
  const left = await vi.waitFor(() => http.expectOne('/api/auth/oauth/remove/token'));
  expect([left.request.body.get('token'), get().token]).toEqual(['slow', 'sms']);
});

it('a sign-in that is refused without a word isn’t told as a bad line', async () => {
  const told = vi.spyOn(TestBed.inject(MessageService), 'presentToast');
  const tried = TestBed.inject(LoginService).loginByPassword('13800000001', 'secret1');
  const refusal = { status: 401, statusText: 'refused' };
  http.expectOne('/api/auth/oauth/mobile/token').flush(null, refusal);
  await tried;
  expect(told).not.toHaveBeenCalled();
});
