import { Component, inject } from '@angular/core';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { MessageService } from '../pages/message.service';
import type { CallOptions } from '../server/server';
import { TokenService } from '../server/token.service';
import { phoneStore, serverProviders } from '../testing';
import { FormDraft } from './form-draft';
import { keepForms } from './open-form';
import { submission } from './submission';

/** What a user knows of a text that hasn't arrived yet, as far as he was told. */
interface Typed {
  text: string;
  isSent?: boolean;
  /** He was told that it got lost. */
  isLost?: boolean;
}

/** Whether each form makes a new record. Otherwise all are about the same one. */
let isNew: boolean;
let line: string;
let server: keyof typeof servers;
let phone: Map<string, { value?: string }>;
/** The open forms, the one in front at the end. */
let pages: ComponentFixture<Form>[];
/** What the server has. */
let reached: string[];
/** What the users wait for, by the number with which each text begins. */
let typed: Map<string, Typed>;
let count: number;
let faults: string[];

const numberOf = (text = '') => text.split(' ')[0];
const hasArrived = (text?: string) => reached.some((one) => numberOf(one) === numberOf(text));
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

const fails = Symbol();
/** What becomes of a form that gets there. Only the first server also tells what it has. */
const servers = {
  well: (text: string) => !!reached.push(text),
  mute: (text: string) => !!reached.push(text),
  failsLate: (text: string) => (reached.push(text), fails),
  failsEarly: () => fails,
  /** He is told, and knows that it isn't kept for good. */
  refuses: (text: string) => void delete typed.get(numberOf(text))?.isLost,
};
const tell = <Answer>(answer: () => Answer) => (server === 'well' ? answer() : undefined);

async function ask<Reply>(reply: () => Reply, { lost }: CallOptions = {}) {
  const way = line;
  const { session } = TestBed.inject(TokenService);
  const travel = () => new Promise((arrive) => setTimeout(arrive, way === 'slow' ? 4000 : 90));
  await travel();
  const answer = way === 'dead' || way === 'ended' ? fails : reply();
  await travel();
  // What comes for a user who has left counts as a refusal.
  if (session !== TestBed.inject(TokenService).session) return undefined;
  if (answer === fails || way === 'deaf' || line === 'ended') return void lost?.();
  return answer as Exclude<Reply, typeof fails>;
}

/** What one form tells its user. */
class Messages {
  form?: Form;
  private get typed() {
    return typed.get(numberOf(this.form?.text));
  }
  readonly loadingWhile = (work: Promise<unknown>) => work;
  readonly presentToast = async () => undefined;
  /** He is told of what vanished. */
  readonly presentAlert = async () => faults.pop();
  tellLost(): void {
    if (this.typed && line !== 'ended') this.typed.isLost = true;
  }
  /** Asked whether to send it again, he looks whether it is there. */
  async presentAlertButton(): Promise<string> {
    const isThere = hasArrived(this.form?.text);
    if (isThere) typed.delete(numberOf(this.form?.text));
    return isThere ? 'drop' : 'again';
  }
}

@Component({ template: '', providers: [{ provide: MessageService, useClass: Messages }] })
class Form {
  /** Undefined until its record has come. */
  text?: string;
  private readonly draft = new FormDraft(() => this.text);
  readonly opened = this.draft.open('form', { isNew }).then(async (kept = '') => {
    while (pages.some(isOf(this)) && !(await ask(() => true)));
    this.text = kept;
  });
  readonly submit = submission(this.draft, {
    check: async () => !!this.text,
    read: () => this.text ?? '',
    send: (text, options) => ask(() => servers[server](text), options),
    proof: () => ({
      before: (_, options) => ask(() => tell(() => reached.length), options),
      since: (before, sent, options) =>
        ask(() => tell(() => reached.slice(before).includes(sent)), options),
    }),
    taken: (text) => {
      const { text: last = text } = typed.get(numberOf(text)) ?? {};
      if (last !== text) faults.push(`${last} vanished`);
      typed.delete(numberOf(text));
    },
    next: () => close(this),
  });

  constructor() {
    (inject(MessageService) as unknown as Messages).form = this;
  }
}

const isOf = (form: Form) => (page: ComponentFixture<Form>) => page.componentInstance === form;

/** The form in front. */
function open(): Form {
  if (!pages.length) pages.push(TestBed.createComponent(Form));
  const { nativeElement, componentInstance } = pages[pages.length - 1];
  document.body.replaceChildren(nativeElement);
  return componentInstance;
}

function close(form: Form): void {
  const page = pages.find(isOf(form));
  pages = pages.filter((one) => one !== page);
  page?.destroy();
}

function closeAll(): void {
  for (const { componentInstance } of pages) close(componentInstance);
}

function write(form = open()): void {
  if (form.text === undefined || isDone(form)) return;
  form.text = `${form.text || `${count++} `}+`;
  const number = numberOf(form.text);
  typed.set(number, { ...typed.get(number), text: form.text });
}

async function submit(form = open()): Promise<void> {
  if (isDone(form)) return;
  const text = typed.get(numberOf(form.text));
  if (text) text.isSent = true;
  await form.submit();
}

/** He leaves a form of which he knows by now that it has arrived. */
function isDone(form: Form): boolean {
  const isKnown = !!form.text && !typed.has(numberOf(form.text));
  if (isKnown) close(form);
  return isKnown;
}

/** What users, lines, servers and phones do. */
const steps = [
  ...['good', 'dead', 'deaf', 'slow'].map((way) => () => void (line = way)),
  ...Object.keys(servers).map((how) => () => void (server = how as keyof typeof servers)),
  () => void (server = 'well'),
  ...[10, 40].map((seconds) => () => pass(seconds)),
  ...Array(4).fill(() => write()),
  ...Array(4).fill(() => void submit()),
  () => {
    const form = open();
    if (!form.text || typed.get(numberOf(form.text))?.isLost || form.submit.busy()) close(form);
  },
  () => void (isNew && pages.length < 3 && pages.push(TestBed.createComponent(Form))),
  () => void pages.unshift(...pages.splice(-1)),
  // The phone ends the app: in the background, or at once.
  ...[true, false].map((isPaused) => async () => {
    if (isPaused) await keepForms();
    const [stored, way] = [[...phone], line];
    line = 'ended';
    closeAll();
    await pass(60);
    line = way;
    phone.clear();
    for (const [key, kept] of stored) phone.set(key, kept);
    if (isPaused) return;
    for (const [number, one] of typed) {
      const kept = stored.find(([, { value }]) => numberOf(value) === number)?.[1].value;
      if (kept) one.text = kept;
      else if (!one.isSent) typed.delete(number);
    }
  }),
  () => {
    TestBed.inject(TokenService).clear();
    closeAll();
    signIn();
  },
];
const signIn = () => localStorage.setItem('token', '{"token":"valid","userId":"1001"}');

it.each([
  ['about one record', false],
  ['of a new record each', true],
])('whatever happens, what was typed in forms %s arrives once or is still there', async (_, is) => {
  vi.useFakeTimers();
  isNew = is;
  let state = 1;
  for (let trial = 0; trial < 300; trial++) {
    TestBed.resetTestingModule().configureTestingModule({ providers: serverProviders });
    signIn();
    phone = phoneStore() as typeof phone;
    [line, server, pages, reached, typed, count, faults] = [
      'good',
      'well',
      [],
      [],
      new Map(),
      1,
      [],
    ];
    const done: number[] = [];
    open();
    await pass(1);
    while (done.length < 18) {
      state = (state * 48271) % 2147483647;
      done.push(state % steps.length);
      await steps[done[done.length - 1]]();
      await pass(1);
    }
    [line, server] = ['good', 'well'];
    await pass(100);
    for (let taps = 20; typed.size && taps; taps--) {
      for (const { componentInstance: form } of pages) {
        if (!typed.has(numberOf(form.text))) close(form);
      }
      await pass(1);
      const form = open();
      await pass(15);
      if (!form.text) break;
      await Promise.all([submit(form), pass(60)]);
    }
    for (const { text } of typed.values()) faults.push(`${text} is gone`);
    if (new Set(reached.map(numberOf)).size < reached.length) faults.push(`twice: ${reached}`);
    closeAll();
    await pass(60);
    expect(faults, `trial ${trial}, steps ${done.join()}`).toEqual([]);
  }
});
