import { Component } from '@angular/core';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { MessageService } from '../pages/message.service';
import type { CallOptions } from '../server/server';
import { TokenService } from '../server/token.service';
import { phoneStore, serverProviders } from '../testing';
import { FormDraft, keepForms } from './form-draft';
import { submission } from './submission';

let line: string;
let page: ComponentFixture<Form> | undefined;
/** What the server has, what the user has typed since he was told an end, and what went wrong. */
let [reached, typed, faults]: [string[], string, string[]] = [[], '', []];
/** Whether the user was told that it got lost. */
let isLost = false;

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const open = () => (page ??= TestBed.createComponent(Form)).componentInstance;
const close = () => void (page = void page?.destroy());

async function ask<Reply>(reply: () => Reply, { lost }: CallOptions = {}) {
  const way = line;
  const { session } = TestBed.inject(TokenService);
  const travel = () => new Promise((arrive) => setTimeout(arrive, way === 'slow' ? 4000 : 90));
  await travel();
  const answer = way === 'dead' || way === 'ended' ? undefined : reply();
  await travel();
  // What comes for a user who has left counts as a refusal.
  if (session !== TestBed.inject(TokenService).session) return undefined;
  if (answer === undefined || way === 'deaf' || line === 'ended') return void lost?.();
  return answer;
}

@Component({ template: '' })
class Form {
  /** Undefined until its record has come. */
  text?: string;
  private readonly draft = new FormDraft(() => this.text);
  readonly opened = this.draft.open('form').then(async (kept = '') => {
    while (page && !(await ask(() => true)));
    this.text = kept;
  });
  readonly submit = submission(this.draft, {
    check: async () => !!this.text,
    read: () => this.text ?? '',
    send: (text, options) => ask(() => !!reached.push(text), options),
    proof: () => ({
      before: (_, options) => ask(() => reached.length, options),
      since: (before, _, options) => ask(() => reached.length > before || null, options),
    }),
    taken: (text) => {
      if (typed && text !== typed) faults.push(`${typed} vanished`);
      [typed, isLost] = ['', false];
    },
    next: close,
  });
}

/** What users, lines and phones do. */
const steps = [
  ...['good', 'dead', 'deaf', 'slow'].map((way) => () => void (line = way)),
  ...[10, 40].map((seconds) => () => pass(seconds)),
  ...Array(3).fill(() => {
    const form = open();
    if (form.text !== undefined) typed = form.text = `${typed || `${reached.length} `}+`;
  }),
  ...Array(3).fill(() => void open().submit()),
  () => (isLost || page?.componentInstance.submit.busy()) && close(),
  // The phone ends the app: in the background, or at once.
  ...[keepForms, async () => undefined].map((pause) => async () => {
    await pause();
    const [stored, way] = [[...phone], line];
    line = 'ended';
    close();
    await pass(60);
    line = way;
    phone.clear();
    for (const [key, value] of stored) phone.set(key, value);
    typed = stored[0]?.[1].value ?? '';
  }),
  () => {
    TestBed.inject(TokenService).clear();
    close();
    signIn();
  },
];
const signIn = () => localStorage.setItem('token', '{"token":"valid","userId":"1001"}');
let phone: Map<string, { value?: string }>;

it('whatever happens on the way, what was typed arrives once or is still in its form', async () => {
  vi.useFakeTimers();
  const messages = {
    loadingWhile: (work: Promise<unknown>) => work,
    // The user is told of what vanished.
    presentAlert: async () => faults.pop(),
    presentToast: async () => undefined,
    tellLost: () => (isLost = true),
  };
  let state = 1;
  for (let trial = 0; trial < 300; trial++) {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [...serverProviders, { provide: MessageService, useValue: messages }],
    });
    signIn();
    phone = phoneStore() as typeof phone;
    [line, reached, typed, faults, isLost] = ['good', [], '', [], false];
    // It begins with a form that was sent in vain, or unseen: typed, on a bad line, sent, after a while.
    const done = [6, 1 + (trial % 2), 9, 5];
    while (done.length < 16) {
      state = (state * 48271) % 2147483647;
      done.push(state % steps.length);
    }
    open();
    await pass(1);
    for (const step of done) {
      await steps[step]();
      await pass(1);
    }
    line = 'good';
    await pass(100);
    const form = open();
    await pass(15);
    if (typed && form.text !== typed) faults.push(`${typed} is gone`);
    for (let taps = 3; typed && taps; taps--) await Promise.all([form.submit(), pass(60)]);
    if (typed) faults.push(`${typed} can't be sent`);
    const forms = new Set(reached.map((text) => text.split(' ')[0]));
    if (forms.size < reached.length) faults.push(`twice: ${reached.join()}`);
    close();
    expect(faults, `steps ${done.join()}`).toEqual([]);
  }
});
