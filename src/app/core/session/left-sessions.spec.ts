import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TokenService } from '../server/token.service';
import { serverProviders } from '../testing';
import { LeftSessions } from './left-sessions';
import { LoginService } from './login.service';

/** The app starts anew, with what it has stored. */
function start(): HttpTestingController {
  TestBed.resetTestingModule().configureTestingModule({ providers: serverProviders });
  return TestBed.inject(HttpTestingController);
}

async function revocation(http: HttpTestingController) {
  const call = await vi.waitFor(() => http.expectOne('/api/auth/oauth/remove/token'));
  expect(call.request.body.get('token')).toBe('t1');
  return call;
}

async function leaveOffline(): Promise<HttpTestingController> {
  vi.spyOn(console, 'warn').mockReturnValue();
  localStorage.clear();
  const http = start();
  TestBed.inject(TokenService).set({ token: 't1' });
  void TestBed.inject(LoginService).logout();
  TestBed.inject(TokenService).clear();
  (await revocation(http)).error(new ProgressEvent('error'));
  return http;
}

it('a session that was left without a network ends as soon as there is one, at the next start too', async () => {
  await leaveOffline();
  const http = start();
  TestBed.inject(LeftSessions).resume();
  (await revocation(http)).error(new ProgressEvent('error'));
  const answered = vi.waitFor(() => {
    dispatchEvent(new Event('online'));
    return http.expectOne('/api/auth/oauth/remove/token');
  });
  (await answered).flush(null);
  await vi.waitFor(() => expect(localStorage.getItem('leftSessions')).toBe('[]'));
});

it('a session that the server gives to the user again stays', async () => {
  await leaveOffline();
  const http = start();
  const again = { access_token: 't1', refresh_token: 'r', expires_in: 7200, scope: '' };
  void TestBed.inject(LoginService).afterLogin(again);
  TestBed.inject(LeftSessions).resume();
  http.expectNone('/api/auth/oauth/remove/token');
});
