import {
  EnvironmentInjector,
  createEnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { keyValueStore } from '../platform/key-value-store';
import { calledAway } from './called-away';
import { FormDraft } from './form-draft';
import { Server } from './server';
import { TokenService } from './token.service';
import { UserService } from './user.service';

const stored = new Map<string, unknown>();
let token: string | undefined;
let userId: string | undefined;
let typed: string | undefined;
const unsure = new Map<string, number>();
/** What came with the navigation that has left the page. */
let info: unknown;

beforeEach(() => {
  stored.clear();
  token = 'valid';
  userId = '1001';
  unsure.clear();
  vi.spyOn(keyValueStore, 'get').mockImplementation(async (key) => stored.get(key) as never);
  vi.spyOn(keyValueStore, 'set').mockImplementation(
    async (key, value) => void stored.set(key, value),
  );
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { lastSuccessfulNavigation: () => ({ extras: { info } }) } },
      { provide: Server, useValue: { unsure } },
      { provide: TokenService, useValue: { get: () => ({ token }) } },
      { provide: UserService, useValue: { userInfo: () => ({ userId }) } },
    ],
  });
});
afterEach(() => vi.restoreAllMocks());

/** Opens the form's page; gives what was kept for it, and what leaves it. */
async function openPage() {
  const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const draft = runInInjectionContext(page, () => new FormDraft(() => typed, '/add'));
  return { kept: await draft.open('finish 7'), leave: () => page.destroy(), draft };
}

function goToBackground(): void {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
}

it('is there again after the phone has ended the app, and gone once the user has left', async () => {
  await openPage();
  typed = 'half a report';
  await vi.waitFor(() => {
    goToBackground();
    expect(stored.size).toBe(1);
  });
  const again = await openPage();
  expect(again.kept).toBe('half a report');
  again.leave();
  expect((await openPage()).kept).toBeUndefined();
});

it('outlives a session that ends, and a form that never got its record', async () => {
  typed = 'half a report';
  const first = await openPage();
  token = undefined;
  first.leave();
  token = 'valid';

  typed = undefined;
  const second = await openPage();
  expect(second.kept).toBe('half a report');
  goToBackground();
  second.leave();
  expect((await openPage()).kept).toBe('half a report');
});

it('outlives a notification that the user follows', async () => {
  typed = 'half a report';
  const first = await openPage();
  info = calledAway;
  first.leave();
  info = undefined;
  expect((await openPage()).kept).toBe('half a report');
});

it('outlives a sending that fails after the user has left, and goes with one that succeeds', async () => {
  typed = 'half a report';
  for (const [succeeds, kept] of [
    [false, 'half a report'],
    [true, undefined],
  ] as const) {
    const { draft, leave } = await openPage();
    const sent = draft.sent(Promise.resolve(succeeds));
    leave();
    await sent;
    expect((await openPage()).kept).toBe(kept);
  }
});

it('keeps nothing as long as it isn’t known whose it would be', async () => {
  userId = undefined;
  typed = 'half a report';
  await openPage();
  goToBackground();
  expect((await openPage()).kept).toBeUndefined();
});

it('remembers that the form was on its way when the phone ended the app', async () => {
  typed = 'a new order';
  await openPage();
  unsure.set('/add', 7);
  await vi.waitFor(() => {
    goToBackground();
    expect(stored.size).toBe(1);
  });
  unsure.clear();
  await openPage();
  expect(unsure.get('/add')).toBe(7);
});
