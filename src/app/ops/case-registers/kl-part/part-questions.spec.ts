import type { CallOptions, Server } from '../../../core/server/server';
import { partQuestions } from './part-questions';
import type { PartValues } from './part-values';

type Failure = 'is refused' | 'gets lost' | 'breaks the server';

/** What comes of each question about a waste part, and which of them reach the server. */
async function ask(replaceType: number, data?: unknown, failure?: Failure) {
  const asked: string[] = [];
  const answer = async (url: string, _: unknown, { refused, lost }: CallOptions) => {
    asked.push(url.replace(/.*\//, ''));
    if (failure === 'is refused') refused?.();
    if (failure !== 'gets lost') return failure ? undefined : { code: 0, msg: '', data };
    lost?.();
    return new Promise(() => undefined);
  };
  const server = { post: answer, postForm: answer } as unknown as Server;
  const values = { replaceType, replaceSource: 1, isVendorPart: 'N', partCode: 'waste' };
  const fitted = { newPartId: 'N1', status: '1', upDepot: 'D1', quantity: 1 };
  const held = { ...values, ...fitted } as PartValues;
  const verdicts = [];
  for (const question of partQuestions) {
    verdicts.push(await question(server, held, { partType: 'W' }));
  }
  return { asked, verdicts };
}

it('what is left of a fitted part that the form no longer shows keeps nothing from being saved', async () => {
  const refuse = expect.stringContaining('请使用厂商备件');
  const fitted = await ask(0, 'YR');
  expect(fitted.verdicts.at(-1)).toEqual({ refuse });
  const removed = await ask(1, 'YR');
  expect(removed).toEqual({ asked: ['checkUR'], verdicts: [{}, {}, {}] });
});

it.each<[Failure, object | undefined]>([
  ['is refused', undefined],
  ['gets lost', undefined],
  // What the server itself can't check keeps nobody from his work.
  ['breaks the server', {}],
])('a question that %s: %j', async (failure, verdict) => {
  const { verdicts } = await ask(0, undefined, failure);
  expect(verdicts).toEqual([verdict, verdict, verdict]);
});
