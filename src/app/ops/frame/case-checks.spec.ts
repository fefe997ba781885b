import type { CallOptions, Server } from '../../core/server/server';
import { closeCheck, closeObstacle, type CheckResult, type Obstacle } from './case-checks';

const signTime = '2027-01-05 10:00';
const passed = [0, 1, 1, 1];

it.each<[codes: number[], signTime: string | undefined, message?: string, page?: string]>([
  [passed, signTime],
  [[0, 0, 1, 1], signTime],
  // An earlier refusal hides the later ones.
  [[2, 2, 0, 0], undefined, '0'],
  [[0, 3, 0, 0], undefined, '1'],
  [[0, 4, 1, 1], signTime, '1'],
  [[0, 2, 0, 0], undefined, '1', 'case-sign'],
  [passed, undefined, '请先点到达再关CASE。', 'case-sign'],
  [passed, '', '请先点到达再关CASE。', 'case-sign'],
  [passed, '00:00', '请先点到达再关CASE。', 'case-sign'],
  [passed, '0000-00-00 00:00:00', '请先点到达再关CASE。', 'case-sign'],
  [[0, 1, 0, 0], signTime, '2'],
  [[0, 1, 1, 0], signTime, '3', 'orvb-media/list'],
  [[0, 1, 1, 2], signTime, '3', 'orvb-media/list'],
])('%j, arrived "%s": %s %s', (codes, arrived, message, page) => {
  const answers = codes.map((returnCode, index): CheckResult => ({
    returnCode,
    message: `${index}`,
  }));
  const obstacle = closeObstacle(answers, { signTime: arrived });
  expect(obstacle).toEqual(message ? { message, ...(page && { page }) } : null);
});

it('has the user told whichever answer gets lost before a CASE is closed', async () => {
  const told: unknown[] = [];
  // The first loss of each is mended by a second try.
  const post = async (_url: string, _body: object, { tell, lost }: CallOptions) =>
    lost ? lost() : void told.push(tell);
  expect(await closeCheck({ post } as unknown as Server, {})).toBeUndefined();
  expect(told).toEqual([true, true, true, true]);
});

it.each<[string, (number | 'hangs' | 'lost')[], Obstacle | null | undefined]>([
  ['a refusal', [0, 3, 'hangs', 'hangs'], { message: '1' }],
  ['a lost answer', ['hangs', 3, 'hangs', 'lost'], undefined],
  ['the last answer', [0, 1, 1, 1], null],
])('%s ends the questions before a CASE is closed', async (_, codes, obstacle) => {
  const signals: (AbortSignal | undefined)[] = [];
  const post = async (_url: string, _body: object, { signal }: CallOptions) => {
    const message = `${signals.push(signal) - 1}`;
    const returnCode = codes[Number(message)];
    if (returnCode === 'hangs') await new Promise(() => undefined);
    return returnCode === 'lost' ? undefined : { data: { returnCode, message } };
  };
  expect(await closeCheck({ post } as unknown as Server, { signTime })).toEqual(obstacle);
  expect(signals.map((signal) => signal?.aborted)).toEqual([true, true, true, true]);
});

it('a refusal waits for the answers that count before it', () => {
  expect(closeObstacle([undefined, { returnCode: 3 }], { signTime })).toBeUndefined();
});
