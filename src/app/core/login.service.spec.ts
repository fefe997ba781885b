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

it.each([true, false])(
  'of a first password whose answer got lost the account tells: %s',
  async (existPassword) => {
    const password = { mobile: '13800000010', smsCode: '123456', newPassword: 'secret1' };
    const changed = TestBed.inject(LoginService).changePasswordBySms(password, true);
    http.expectOne('/api/uas/account/password/changeBySms').error(new ProgressEvent('error'));
    const account = await vi.waitFor(() => http.expectOne('/api/uas/account/info'));
    account.flush({ code: 0, msg: 'OK', data: { existPassword } });
    expect(await changed).toBe(existPassword);
  },
);
