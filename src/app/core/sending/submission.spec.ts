import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { MessageService } from '../pages/message.service';
import type { CallOptions } from '../server/server';
import { serverProviders } from '../testing';
import { FormDraft } from './form-draft';
import { submission } from './submission';

/** What the server has taken. */
let taken: string[];
/** How the next answers and looks end; where nothing is said, they come. */
let lost: ('sent' | 'answer' | 'look' | 'no' | 'hidden')[];
let typed: string;
/** What the form loads by itself, as the time. */
let loaded: string;
let went: string[];
/** What the user does while the form is on its way. */
let meanwhile: () => Promise<unknown>;
let told: string[];
/** What he chooses when it can't be found out whether the server has the form. */
let choice: string;
const unknown = '网络异常，请稍后重试';
const earlier = '上次提交的内容已保存，之后的修改没有保存，请核对。';

function gets(lost: string[], what: string): boolean {
  if (lost[0] !== what) return false;
  lost.shift();
  return true;
}

async function look<Answer>(answer: () => Answer, { lost: tellLost, refused }: CallOptions) {
  if (gets(lost, 'look')) return void tellLost?.();
  if (gets(lost, 'hidden')) return void refused?.();
  return gets(lost, 'no') ? undefined : answer();
}

@Component({ template: '' })
class Form {
  readonly draft = new FormDraft(() => typed);
  readonly submit = submission(this.draft, {
    check: async () => !!typed,
    read: () => typed + loaded,
    send: async (text, { lost: tellLost }) => {
      await meanwhile();
      const isSent = !gets(lost, 'sent');
      if (isSent) taken.push(text);
      if (isSent && !gets(lost, 'answer')) return true as const;
      tellLost?.();
      return undefined;
    },
    proof: () => ({
      before: (_, options) => look(() => taken.length, options),
      since: (before, _, options) => look(() => taken.length > before, options),
    }),
    next: (text) => void went.push(text),
  });
}

async function open(): Promise<Form> {
  const page = await RouterTestingHarness.create();
  return page.navigateByUrl('/form', Form);
}

beforeEach(() => {
  [taken, went, typed, loaded] = [[], [], 'a', ''];
  meanwhile = async () => undefined;
  told = [];
  const tell = async (text: string) => void told.push(text);
  const messages = {
    loadingWhile: (work: Promise<unknown>) => work,
    presentAlert: tell,
    presentToast: tell,
    tellLost: () => tell(unknown),
    presentAlertButton: async () => choice,
  };
  TestBed.configureTestingModule({
    providers: [...serverProviders, { provide: MessageService, useValue: messages }],
  });
  TestBed.inject(Router).resetConfig([
    { path: 'form', component: Form },
    { path: '**', children: [] },
  ]);
});
afterEach(() => vi.useRealTimers());

/** Submits, with all the time that it takes on a bad line. */
async function submit(form: Form): Promise<void> {
  vi.useFakeTimers();
  const submitted = form.submit();
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  await submitted;
}

const looks = Array<'look'>(25).fill('look');
const noes = Array<'no'>(9).fill('no');

it.each([
  ['arrives', [], ['a'], ['a'], []],
  ['arrives, its answer lost', ['answer'], ['a'], ['a'], []],
  ['gets lost on the way', ['sent'], [], [], [unknown]],
  ['arrives, its answer and every look lost', ['answer', ...looks], ['a'], [], [unknown]],
  [
    'arrives, its answer lost, the looks refused for a while',
    ['answer', ...noes],
    ['a'],
    ['a'],
    [],
  ],
  [
    'arrives, its answer lost, and is hidden from then on',
    ['answer', 'hidden'],
    ['a'],
    [],
    [unknown],
  ],
  ['arrives, the look before it lost', ['look'], ['a'], ['a'], []],
  ['can’t be sent since the line is dead', ['look', 'look'], [], [], [unknown]],
  ['may not be looked for', ['no'], ['a'], ['a'], []],
  ['gets lost and may not be looked for', ['no', 'sent'], [], [], [unknown]],
] as const)('a form that %s', async (_, losses, reached, next, says) => {
  lost = [...losses];
  await submit(await open());
  expect([taken, went]).toEqual([reached, next]);
  expect(told).toEqual(says);
});

it.each([
  ['unchanged', 'a', '', [unknown]],
  ['loaded anew', 'a', ' later', [unknown]],
  ['changed', 'b', '', [unknown, earlier]],
  ['emptied', '', '', [unknown, earlier]],
])(
  'what has arrived unseen is found before anything else, the form being %s',
  async (_, now, anew, says) => {
    lost = ['answer', ...looks];
    const form = await open();
    await submit(form);
    lost = [];
    [typed, loaded] = [now, anew];
    await submit(form);
    expect([taken, went]).toEqual([['a'], ['a']]);
    expect(told).toEqual(says);
  },
);

it('a correction that comes too late is told of also on the form of another record', async () => {
  lost = ['answer', ...looks];
  const form = await open();
  await submit(form);
  lost = [];
  typed = 'b';
  const submitted = form.submit();
  void form.draft.open('other');
  typed = '';
  await submitted;
  expect(told).toEqual([unknown, earlier, '提交成功']);
});

it.each([
  ['never arrived', ['sent']],
  ['never arrived and may no longer be looked for', ['sent', 'no', 'no']],
] as const)('what %s goes out as it stands now', async (_, losses) => {
  lost = [...losses];
  const form = await open();
  await submit(form);
  typed = 'b';
  await submit(form);
  expect([taken, went]).toEqual([['b'], ['b']]);
});

it.each([
  ['sent again', 'again', ['a', 'a'], ['a']],
  ['left as it is', 'cancel', ['a'], []],
])('what the server never tells of is %s, as the user says', async (_, says, reached, next) => {
  choice = says;
  lost = ['answer', ...Array<'no'>(60).fill('no')];
  const form = await open();
  await submit(form);
  expect([taken, told]).toEqual([['a'], [unknown]]);
  // Most of the next looks get lost.
  lost = ['no', ...looks];
  await submit(form);
  expect([taken, went]).toEqual([reached, next]);
});

it('what isn’t to be sent again doesn’t hold up what is typed next', async () => {
  choice = 'drop';
  lost = ['answer', ...Array<'no'>(60).fill('no')];
  const form = await open();
  for (let taps = 0; taps < 2; taps++) await submit(form);
  lost = [];
  typed = 'b';
  await submit(form);
  expect([taken, went]).toEqual([['a', 'b'], ['b']]);
});

it('a field that the tap has not left is left before', async () => {
  lost = [];
  const form = await open();
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  field.addEventListener('blur', () => (typed = 'A'));
  await form.submit();
  expect(taken).toEqual(['A']);
  field.remove();
});

it('who has turned to another page stays there', async () => {
  lost = [];
  const form = await open();
  meanwhile = () => TestBed.inject(Router).navigateByUrl('/elsewhere');
  await form.submit();
  expect([taken, went]).toEqual([['a'], []]);
  expect(told).toEqual(['提交成功']);
});
