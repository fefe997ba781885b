import {
  EnvironmentInjector,
  createEnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { keepsForms } from '../pages/leave-page';
import { MessageService } from '../pages/message.service';
import { TokenService } from '../server/token.service';
import { UserService } from '../session/user.service';
import { phoneStore } from '../testing';
import { FormDraft } from './form-draft';

let stored: Map<string, unknown>;
let token: string | undefined;
let userId: string | undefined;
let typed: string | undefined;
let told: string[];
const pages: EnvironmentInjector[] = [];
interface Navigation {
  id: number;
  extras: { info?: unknown };
}
let last: Navigation;
let underWay: Navigation | undefined;

beforeEach(() => {
  stored = phoneStore();
  token = 'valid';
  userId = '1001';
  told = [];
  last = { id: 1, extras: {} };
  underWay = undefined;
  TestBed.configureTestingModule({
    providers: [
      {
        provide: Router,
        useValue: { currentNavigation: () => underWay, lastSuccessfulNavigation: () => last },
      },
      {
        provide: MessageService,
        useValue: {
          loadingWhile: (work: unknown) => work,
          presentToast: (text: string) => told.push(text),
        },
      },
      { provide: TokenService, useValue: { get: () => ({ token }) } },
      { provide: UserService, useValue: { userId: () => userId } },
    ],
  });
});
afterEach(async () => {
  for (const page of pages.splice(0)) page.destroy();
  await new Promise((kept) => setTimeout(kept));
  vi.restoreAllMocks();
});

function createPage() {
  const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  pages.push(page);
  const draft = runInInjectionContext(page, () => new FormDraft(() => typed));
  return { draft, leave: () => pages.splice(pages.indexOf(page), 1)[0].destroy() };
}

/** Opens the form's page; gives what was kept for it, and what leaves it. */
async function openPage(name = 'finish 7') {
  const page = createPage();
  return { ...page, kept: await page.draft.open(name) };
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
  expect(stored.size).toBe(0);
});

it('outlives a session that ends, and a form that never got its record', async () => {
  for (const tried of [undefined, { body: 'a report', before: 3 }]) {
    typed = 'half a report';
    const first = await openPage();
    first.draft.current.tried = tried;
    token = undefined;
    first.leave();
    token = 'valid';

    typed = undefined;
    const second = await openPage();
    expect(second.kept).toBe('half a report');
    goToBackground();
    second.leave();
    expect((await openPage()).kept).toBe('half a report');
  }
});

it('outlives a notification that the user follows, also to the form of another record', async () => {
  typed = 'half a report';
  const first = await openPage();
  last = { id: 2, extras: { info: keepsForms } };
  first.leave();
  const { kept, draft } = await openPage();
  expect(kept).toBe('half a report');

  // A dialog closes while the next page still loads.
  const dialog = await openPage('parts 7');
  underWay = { id: 3, extras: { info: keepsForms } };
  dialog.leave();
  last = underWay;
  underWay = undefined;
  const again = await openPage('parts 7');
  expect(again.kept).toBe('half a report');
  // This time the user closes it by himself.
  again.leave();
  expect((await openPage('parts 7')).kept).toBeUndefined();

  typed = 'a little more';
  expect(await draft.open('finish 8')).toBeUndefined();
  typed = undefined;
  expect(await draft.open('finish 7')).toBe('a little more');
});

it('outlives a sending that fails after the user has left, and remembers what was sent', async () => {
  typed = 'half a report';
  const tried = { body: 'a report', before: 3 };
  for (const [succeeds, kept] of [
    [false, 'half a report'],
    [true, undefined],
  ] as const) {
    const { draft, leave } = await openPage();
    const { current } = draft;
    void draft.current.whileSending(async () => {
      leave();
      await new Promise((answer) => setTimeout(answer));
      current.tried = tried;
      if (succeeds) current.drop();
    });
    // He is back before there is an answer.
    const again = await openPage();
    expect([again.kept, again.draft.current.tried]).toEqual([kept, kept && tried]);
  }
});

it('neither takes the place of what is on its way nor is sent before that has ended', async () => {
  typed = 'half a report';
  const { draft, leave } = await openPage('finish 9');
  let fail = () => {};
  void draft.current.whileSending(() => new Promise((end) => (fail = end)));
  await new Promise((sent) => setTimeout(sent));
  leave();

  typed = 'a line of another';
  const again = createPage();
  const kept = again.draft.open('finish 9');
  const send = vi.fn(async () => undefined);
  const sending = again.draft.current.whileSending(send);
  goToBackground();
  await new Promise((sent) => setTimeout(sent));
  expect(send).not.toHaveBeenCalled();
  expect(stored.get('draft 1001 finish 9')).toMatchObject({ value: 'half a report' });
  fail();
  expect(await kept).toBe('half a report');
  await sending;
  expect(send).toHaveBeenCalled();
});

it('gives each new record a form of its own, also while others are on their way', async () => {
  const fail: (() => void)[] = [];
  for (const order of ['a first order', 'a second order']) {
    typed = undefined;
    const { draft, leave } = createPage();
    expect(await draft.open('order', { isNew: true })).toBeUndefined();
    typed = order;
    void draft.current.whileSending(() => new Promise((end) => fail.push(end)));
    await new Promise((sent) => setTimeout(sent, 2));
    leave();
  }
  // He hears that the first one is still on its way.
  expect(told).toHaveLength(1);
  for (const end of fail) end();
  await new Promise((kept) => setTimeout(kept));
  typed = undefined;
  const again = [createPage(), createPage()].map(({ draft }) =>
    draft.open('order', { isNew: true }),
  );
  expect(await Promise.all(again)).toEqual(['a first order', 'a second order']);
  // An app before this one has kept two orders at most.
  const older = ['an older order', 'another'];
  stored.set('draft 1001 order', { value: older[0], entered: older[0], tried: { body: 1 } });
  stored.set('draft 1001 order 2', { value: older[1] });
  for (const order of older) {
    const { draft } = createPage();
    expect(await draft.open('order', { isNew: true })).toBe(order);
    if (draft.current.tried) expect(draft.current.tried.value).toBe(order);
  }
});

it('remembers what was sent in vain, also once the user has left', async () => {
  typed = undefined;
  const tried = { body: 'a report', before: 3 };
  (await openPage()).draft.current.tried = tried;
  goToBackground();
  const again = await openPage();
  expect([again.kept, again.draft.current.tried]).toEqual([undefined, tried]);
  typed = 'a report';
  again.leave();
  const { kept, draft } = await openPage();
  expect([kept, draft.current.tried]).toEqual([typed, tried]);
});

it('leaves nothing behind of a form that was refused before anything was typed', async () => {
  typed = undefined;
  const { draft, leave } = await openPage();
  await draft.current.whileSending(async () => {
    draft.current.tried = { body: 'now', before: 3 };
    await draft.current.keep();
    expect(stored.size).toBe(1);
    draft.current.tried = undefined;
  });
  leave();
  expect(stored.size).toBe(0);
});

it('is kept though another page had the same form open above it', async () => {
  typed = 'half a message';
  await openPage('chat 7');
  const above = await openPage('chat 7');
  above.leave();
  expect(stored.size).toBe(0);
  goToBackground();
  await vi.waitFor(() => expect([...stored.values()]).toMatchObject([{ value: typed }]));
});

it('mixes no older new record with what the user has typed before the phone told of it', async () => {
  stored.set('draft 1001 order', { value: 'an older order' });
  typed = undefined;
  const opening = createPage().draft.open('order', { isNew: true });
  typed = 'a new order';
  expect(await opening).toBeUndefined();
  goToBackground();
  const values = () => [...stored.values()];
  await vi.waitFor(() =>
    expect(values()).toMatchObject([{ value: 'an older order' }, { value: 'a new order' }]),
  );
});

it('keeps nothing as long as it isn’t known whose it would be', async () => {
  userId = undefined;
  typed = 'half a report';
  await openPage();
  goToBackground();
  expect((await openPage()).kept).toBeUndefined();
});
