import { TestBed } from '@angular/core/testing';
import { Server, type CallOptions } from '../server/server';
import { Access } from './access';
import { StartupService } from './startup.service';
import { UserService } from './user.service';

const bank = { corpId: '1', corpName: '', shortName: '东海银行ATM部' };
const service = { corpId: '3', corpName: '', shortName: '恒信服务' };

/** Signs a user in, as the server knows him. */
function signIn(userId: string, corps: object[], refused?: string) {
  const replies: Record<string, unknown> = {
    '/api/uas/account/info': { userId, mobile: userId, faceImg: '0', sex: '2' },
    '/api/uas/corp-user/corp/list': corps,
    '/api/uas/user-right/list': [`right of ${userId}`],
    '/api/uas/sys-tenant/3': { serviceProvider: 'Y' },
  };
  const answer = async (path: string) => (path === refused ? undefined : { data: replies[path] });
  Object.assign(TestBed.inject(Server), { get: answer, post: answer });
  return TestBed.inject(StartupService).initData();
}

describe('UserService', () => {
  let users: UserService;
  const can = (right: string) => TestBed.inject(Access).can(right);

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [{ provide: Server, useValue: {} }] });
    users = TestBed.inject(UserService);
  });

  it('returns to the corporation chosen last, but never to that of another user', async () => {
    await signIn('a', [bank, service]);
    expect(users.currentCorp().corpId).toBe('1');
    await users.switchCorp(service);
    users.clear();

    await signIn('a', [bank, service]);
    expect(users.currentCorp().corpId).toBe('3');
    users.clear();

    await signIn('b', [bank, service]);
    expect(users.currentCorp().corpId).toBe('1');
    expect(localStorage['mobiles']).toBe('["b","a"]');
  });

  it('keeps the corporations of a user who has left from the next one', async () => {
    let lose = () => {};
    const lost = new Promise<undefined>((resolve) => (lose = () => resolve(undefined)));
    const post = async () => ({ data: [bank] });
    Object.assign(TestBed.inject(Server), { get: () => lost, post });
    const late = users.initCustomCorps(users.init());
    users.clear();
    await signIn('b', [service]);
    lose();
    await late;
    expect(users.currentCorp().corpId).toBe('3');
  });

  it('keeps the user and his rights where he is until those elsewhere are told or refused', async () => {
    await signIn('a', [bank, service]);
    const lose = (_: string, { lost }: CallOptions) => {
      lost?.();
      return new Promise(() => undefined);
    };
    Object.assign(TestBed.inject(Server), { get: lose });
    expect(await users.switchCorp(service)).toBe(false);
    expect([users.currentCorp().corpId, can('right of a')]).toEqual(['1', true]);

    Object.assign(TestBed.inject(Server), { get: async () => undefined });
    expect(await users.switchCorp(service)).toBe(true);
    expect([users.currentCorp().corpId, can('right of a')]).toEqual(['3', false]);
  });

  it.each([
    ['the rights', '/api/uas/user-right/list', 'a', { loaded: true, corpId: '1', right: false }],
    [
      'the corporations',
      '/api/uas/corp-user/corp/list',
      'a',
      { loaded: true, corpId: '3', right: true },
    ],
    [
      'a new user’s',
      '/api/uas/corp-user/corp/list',
      'b',
      { loaded: false, corpId: undefined, right: false },
    ],
  ])('goes on as far as it can when %s are refused', async (_, refused, userId, state) => {
    await signIn('a', [bank, service]);
    await users.switchCorp(service);
    users.clear();
    await signIn(userId, [bank], refused);
    const { loaded } = TestBed.inject(StartupService);
    expect({ loaded: loaded(), corpId: users.corpId(), right: can(`right of ${userId}`) }).toEqual(
      state,
    );
  });

  it('offers the next sign-in the number of the last one, if he has one', async () => {
    await signIn('a', [bank]);
    expect(localStorage['mobile']).toBe('a');
    await signIn('', [bank]);
    expect(localStorage['mobile']).toBeUndefined();
  });

  it('leaves the next user no right and no position of the last one', async () => {
    await signIn('a', [bank]);
    localStorage.setItem('current_pos_lat', '30.25');
    expect(can('right of a')).toBe(true);
    users.clear();
    expect(can('right of a')).toBe(false);
    expect(Object.keys(localStorage).sort()).toEqual(['corpId', 'mobile', 'mobiles', 'userId']);

    await signIn('a', [bank]);
    await signIn('b', []);
    expect(users.currentCorp()).toEqual({});
    expect([can('right of a'), can('right of b')]).toEqual([false, false]);
  });

  it('takes a role that the server leaves out for one that the corporation lacks', async () => {
    await signIn('a', [service]);
    await users.initCurrentCorpType();
    expect(users.currentCorp()).toMatchObject({ serviceProvider: 'Y', deviceUser: 'N' });
    // A corporation that the platform has no record of has no roles.
    await signIn('b', [bank]);
    await users.initCurrentCorpType();
    expect(users.currentCorp()).toMatchObject({ serviceProvider: 'N', deviceUser: 'N' });
  });

  it('finds a corporation by the first letters of its reading', async () => {
    await signIn('a', [bank]);
    await users.addPinyin();
    expect(users.corpList()[0].pinyin).toBe('dhyhATMb');
  });
});
