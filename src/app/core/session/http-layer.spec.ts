import { HttpTestingController, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MessageService } from '../pages/message.service';
import { path, Server } from '../server/server';
import { tokenRecord } from '../server/token';
import { TokenService } from '../server/token.service';
import { serverProviders } from '../testing';
import { AutoLoginService } from './auto-login.service';
import { SessionEnd } from './session-end';
import { UserService } from './user.service';

describe('Server', () => {
  let server: Server;
  let http: HttpTestingController;
  const corpOf = ({ request }: TestRequest) =>
    JSON.parse(request.headers.get('Common-Params') ?? '').corpId;
  const toasts = () => [...document.querySelectorAll('ion-toast')].map(({ message }) => message);

  beforeEach(async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    document.body.replaceChildren();
    localStorage.clear();
    TestBed.configureTestingModule({ providers: serverProviders });
    server = TestBed.inject(Server);
    http = TestBed.inject(HttpTestingController);
    await TestBed.inject(Router).navigateByUrl('/home/main');
  });

  it.each([
    ['refused', '工单状态已变化', { code: 1, msg: '工单状态已变化' }, 200],
    ['forbidden', '访问未经授权，已被禁止。', null, 403],
    ['broken', '网络异常，请稍后重试', null, 500],
    ['lost', '网络异常，请稍后重试', null, 0],
  ])(
    'resolves with undefined when an answer is %s, and says "%s"',
    async (_, text, body, status) => {
      const reply = server.post('/api/tool/loan/return', {}, { busy: true });
      const request = http.expectOne('/api/tool/loan/return');
      if (status) request.flush(body, { status, statusText: 'status' });
      else request.error(new ProgressEvent('error'));

      expect(await reply).toBeUndefined();
      await vi.waitFor(() => expect(toasts()).toEqual([text]));
      await vi.waitFor(() => expect(document.querySelector('ion-loading')).toBeNull());
    },
  );

  it('takes a file as it is, and tells why there is none', async () => {
    const answers = [
      new Blob(['bytes'], { type: 'image/jpeg' }),
      new Blob(['{"code":1,"msg":"文件已删除"}'], { type: 'application/json' }),
    ];
    const files = answers.map((answer) => {
      const file = server.getFile('/api/file/downloadFile');
      http.expectOne('/api/file/downloadFile').flush(answer);
      return file;
    });
    expect(await Promise.all(files)).toEqual([answers[0], undefined]);
    await vi.waitFor(() => expect(toasts()).toEqual(['文件已删除']));
  });

  it('keeps quiet about a background call that gets no answer', async () => {
    const reply = server.get('/api/tool/loan/count');
    http.expectOne('/api/tool/loan/count').flush(null, { status: 500, statusText: 'broken' });
    expect(await reply).toBeUndefined();
    expect(toasts()).toEqual([]);
  });

  it('drops a call that was given up, and says nothing of it', async () => {
    const waiting = new AbortController();
    const options = { tell: true, signal: waiting.signal };
    const reply = server.post('/api/tool/loan/return', {}, options);
    const request = http.expectOne('/api/tool/loan/return');
    waiting.abort();
    expect(await reply).toBeUndefined();
    expect(request.cancelled).toBe(true);
    expect(toasts()).toEqual([]);
  });

  it('ends a session once, however many calls find it expired, and never the next one', async () => {
    const tokens = TestBed.inject(TokenService);
    const session = (access_token: string) =>
      tokenRecord({ access_token, refresh_token: '', expires_in: 7200, scope: '' });
    tokens.set(session('old'));
    const calls = Array.from({ length: 10 }, () => server.get('/api/tool/loan/count'));
    const [late, ...requests] = http.match('/api/tool/loan/count');
    for (const request of requests) request.flush(null, { status: 401, statusText: 'expired' });

    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/user/login'));
    expect(toasts()).toEqual(['未登录或登录已过期，请重新登录。']);
    expect(tokens.get()).toEqual({});

    tokens.set(session('new'));
    late.flush(null, { status: 401, statusText: 'expired' });
    await Promise.all(calls);
    expect(tokens.get().token).toBe('new');
  });

  it('renews a session that ran out while the phone slept before it calls', async () => {
    const expired = { access_token: 'old', refresh_token: 'r', expires_in: -1, scope: '' };
    TestBed.inject(TokenService).set(tokenRecord(expired));
    const calls = [server.get('/api/tool/loan/count'), server.get('/api/tool/loan/count')];
    const data = { access_token: 'new', refresh_token: 's', expires_in: 7200, scope: '' };
    http.expectOne('/api/auth/oauth/token').flush({ code: 0, msg: 'OK', data });

    const requests = await vi.waitFor(() => {
      const sent = http.match('/api/tool/loan/count');
      expect(sent.length).toBe(2);
      return sent;
    });
    for (const request of requests) {
      expect(request.request.headers.get('Authorization')).toBe('Bearer new');
      request.flush({ code: 0, msg: 'OK', data: 3 });
    }
    await Promise.all(calls);
  });

  it('sends nothing for the next user that has waited for the renewal of the last session', async () => {
    const tokens = TestBed.inject(TokenService);
    const expired = { access_token: 'old', refresh_token: 'r', expires_in: -1, scope: '' };
    tokens.set(tokenRecord(expired));
    const call = server.post('/api/tool/loan/add', {}, { tell: true });
    tokens.clear();
    tokens.set(tokenRecord({ ...expired, access_token: 'next', expires_in: 7200 }));
    const data = { access_token: 'new', refresh_token: 's', expires_in: 7200, scope: '' };
    http.expectOne('/api/auth/oauth/token').flush({ code: 0, msg: 'OK', data });
    expect(await call).toBeUndefined();
    http.expectNone('/api/tool/loan/add');
    expect([toasts(), tokens.get().token]).toEqual([[], 'next']);
  });

  it('tells of a call that the renewal of its session has overtaken', async () => {
    const tokens = TestBed.inject(TokenService);
    const session = (access_token: string) =>
      tokenRecord({ access_token, refresh_token: '', expires_in: 7200, scope: '' });
    tokens.set(session('old'));
    const sent = server.post('/api/tool/loan/add', {}, { tell: true });
    const call = http.expectOne('/api/tool/loan/add');
    tokens.set(session('new'));
    call.flush(null, { status: 401, statusText: 'expired' });
    expect(await sent).toBeUndefined();
    expect(toasts()).toEqual(['网络异常，请稍后重试']);
    expect(tokens.get().token).toBe('new');
  });

  it('keeps a session whose new token comes after a call was refused with the old one', async () => {
    const tokens = TestBed.inject(TokenService);
    const session = { access_token: 'old', refresh_token: 'r', expires_in: 500, scope: '' };
    tokens.set(tokenRecord(session));
    const call = server.get('/api/tool/loan/count');
    const renewal = TestBed.inject(AutoLoginService).refresh();
    const expired = { status: 401, statusText: 'expired' };
    http.expectOne('/api/tool/loan/count').flush(null, expired);
    await new Promise((resolve) => setTimeout(resolve));
    const data = { ...session, access_token: 'new' };
    http.expectOne('/api/auth/oauth/token').flush({ code: 0, msg: 'OK', data });
    await Promise.all([call, renewal]);
    expect(tokens.get().token).toBe('new');
  });

  it('makes a lost call again for the corporation in which it was made', async () => {
    const { corpId } = TestBed.inject(UserService);
    corpId.set('1');
    void server.get('/api/tool/loan/rights', { needed: true });
    http.expectOne('/api/tool/loan/rights').error(new ProgressEvent('error'));
    corpId.set('2');
    const again = await vi.waitFor(() => {
      dispatchEvent(new Event('online'));
      return http.expectOne('/api/tool/loan/rights');
    });
    expect(corpOf(again)).toBe('1');
  });

  describe('as long as the corporation is unknown', () => {
    const orders = '/api/wendro/work';
    const ok = (data: unknown) => ({ code: 0, msg: 'OK', data });
    const answerCorps = async (body: object) => {
      http.expectOne('/api/uas/account/info').flush(ok({ userId: '1' }));
      http.expectOne('/api/uas/corp-user/corp/list').flush(body);
      await new Promise((resolve) => setTimeout(resolve));
      for (const right of http.match('/api/uas/user-right/list')) right.flush(ok([]));
      await new Promise((resolve) => setTimeout(resolve));
    };
    beforeEach(() => TestBed.inject(TokenService).set({ token: 't' }));

    it.each([
      ['one', ok([{ corpId: '3' }]), ['3']],
      ['none', ok([]), [undefined]],
      ['a refusal', { code: 1, msg: '系统繁忙' }, []],
    ])('what belongs to one waits for it, nothing else: %s', async (_, body, sentFor) => {
      const found = server.get(orders);
      void server.get('/api/uas/wallet');
      http.expectOne('/api/uas/wallet');
      http.expectNone(orders);
      await answerCorps(body);
      const sent = http.match(orders);
      expect(sent.map(corpOf)).toEqual(sentFor);
      for (const call of sent) call.flush(ok(3));
      expect((await found)?.data).toBe(sentFor.length ? 3 : undefined);
    });

    it('what a screen needs comes by itself also after the server has refused the corporation', async () => {
      const lost = vi.fn();
      const found = server.get(orders, { needed: true, lost });
      await answerCorps({ code: 1, msg: '系统繁忙' });
      expect(lost).toHaveBeenCalledOnce();
      dispatchEvent(new Event('online'));
      await new Promise((resolve) => setTimeout(resolve));
      await answerCorps(ok([{ corpId: '3' }]));
      http.expectOne(orders).flush(ok(3));
      expect((await found)?.data).toBe(3);
    });

    it('what a screen needs is told as lost after a while, and comes by itself', async () => {
      vi.useFakeTimers();
      const lost = vi.fn();
      const found = server.get(orders, { needed: true, lost });
      await vi.advanceTimersByTimeAsync(10_000);
      vi.useRealTimers();
      expect(lost).toHaveBeenCalledOnce();
      await answerCorps(ok([{ corpId: '3' }]));
      const call = http.expectOne(orders);
      expect(corpOf(call)).toBe('3');
      call.flush(ok(3));
      expect((await found)?.data).toBe(3);
    });
  });

  it('keeps a session whose renewal got lost, and ends one whose renewal is refused', async () => {
    const tokens = TestBed.inject(TokenService);
    const expired = { access_token: 'old', refresh_token: 'r', expires_in: -1, scope: '' };
    tokens.set(tokenRecord(expired));
    const lost = server.get('/api/tool/loan/count');
    http.expectOne('/api/auth/oauth/token').error(new ProgressEvent('error'));
    expect(await lost).toBeUndefined();
    http.expectNone('/api/tool/loan/count');
    expect(tokens.get().token).toBe('old');

    const refused = server.get('/api/tool/loan/count');
    http.expectOne('/api/auth/oauth/token').flush({ code: 1, msg: '登录已过期', data: null });
    const call = await vi.waitFor(() => http.expectOne('/api/tool/loan/count'));
    call.flush(null, { status: 401, statusText: 'expired' });
    await refused;
    await vi.waitFor(() => expect(tokens.get()).toEqual({}));
  });

  it('asks for what a screen needs until there is an answer, but not for the next user', async () => {
    const tokens = TestBed.inject(TokenService);
    const lose = () => http.expectOne('/api/tool/loan/rights').error(new ProgressEvent('error'));
    const isAskedAgain = async () => {
      // The failure first reaches whoever waits for the next try.
      await new Promise((resolve) => setTimeout(resolve));
      dispatchEvent(new Event('online'));
      await new Promise((resolve) => setTimeout(resolve));
      return http.match(() => true);
    };
    const rights = server.get('/api/tool/loan/rights', { needed: true });
    lose();
    const [again] = await isAskedAgain();
    again.flush({ code: 0, msg: 'OK', data: ['3'] });
    expect((await rights)?.data).toEqual(['3']);

    const lost = server.get('/api/tool/loan/rights', { needed: true });
    lose();
    tokens.clear();
    expect(await isAskedAgain()).toEqual([]);
    expect(await lost).toBeUndefined();
  });

  it('leads to the sign-in at the end of a session, even when the user opens a page just then', async () => {
    const router = TestBed.inject(Router);
    const ended = TestBed.inject(SessionEnd).run();
    await router.navigateByUrl('/home/message');
    await ended;
    expect(router.url).toBe('/user/login');
  });

  it('lets the next user register in peace, whatever the pages of the last one still ask for', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/user/register');
    const late = server.get('/api/tool/loan/count');
    http.expectOne('/api/tool/loan/count').flush(null, { status: 401, statusText: 'nobody' });
    await late;
    const { run } = TestBed.inject(SessionEnd);
    await vi.waitFor(() => expect(run.busy()).toBe(false));
    expect(router.url).toBe('/user/register');
  });

  it('drops what comes for a user who has left', async () => {
    const name = server.get('/api/uas/account/info');
    TestBed.inject(TokenService).clear();
    http.expectOne('/api/uas/account/info').flush({ code: 0, msg: 'OK', data: { userId: '1' } });
    expect(await name).toBeUndefined();
  });

  it('takes null for nothing, so that defaults hold', async () => {
    const reply = server.get<{ rows?: []; loans: { parts?: [] }[] }>('/api/tool/loan');
    const data = { rows: null, loans: [{ parts: null, notes: [null] }] };
    http.expectOne('/api/tool/loan').flush({ code: 0, msg: 'OK', data });
    expect((await reply)?.data).toStrictEqual({ loans: [{ notes: [null] }] });
  });

  it('shows one overlay while the user waits, none for a quick answer, and closes no other', async () => {
    const seen: string[] = [];
    for (const name of ['ionLoadingDidPresent', 'ionLoadingDidDismiss']) {
      document.addEventListener(name, () => seen.push(name.replace('ionLoadingDid', '')));
    }
    const call = () => server.get('/api/tool/loan/count', { busy: true });
    const answer = () =>
      http.expectOne('/api/tool/loan/count').flush({ code: 0, msg: 'OK', data: 3 });
    const others = await TestBed.inject(MessageService).showLoading2();

    const quick = call();
    answer();
    await quick;
    for (let slow = 0; slow < 2; slow++) {
      const reply = call();
      await vi.waitFor(() => expect(seen).toEqual(['Present', 'Present']));
      answer();
      await reply;
    }
    await vi.waitFor(() => expect(seen).toEqual(['Present', 'Present', 'Dismiss']));
    expect([...document.querySelectorAll('ion-loading')]).toEqual([others]);
  });

  it('keeps what is put into a path in one piece', () => {
    expect(path`/api/tool/loan/${'7/../8?x=1'}`).toBe('/api/tool/loan/7%2F..%2F8%3Fx%3D1');
    expect(() => path`/api/tool/${'..'}`).toThrow();
  });
});
