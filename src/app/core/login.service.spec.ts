import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LoginService } from './login.service';
import { StartupService } from './startup.service';
import { serverProviders } from './testing';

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
});
