import type { CallOptions } from '../server/server';
import { Counters, total } from './counters';

it('Counters keep what they know, take the newest, and ask again for what got lost', async () => {
  const answers: ((out: number) => void)[] = [];
  let lose: CallOptions['lost'];
  const counters = new Counters<{ out: number }>([
    (options) =>
      new Promise((resolve) => {
        lose = options?.lost;
        answers.push((out) => resolve({ out }));
      }),
  ]);
  expect(total([counters.numbers().out, 1])).toBeUndefined();
  const refreshes = [counters.refresh(), counters.refresh()];
  answers[1](5);
  answers[0](3);
  expect(await Promise.all(refreshes)).toEqual([true, true]);
  expect(counters.numbers()).toEqual({ out: 5 });

  const lost = counters.refresh();
  lose?.();
  expect(await lost).toBe(false);
  expect(counters.numbers()).toEqual({ out: 5 });
  answers[2](7);
  await vi.waitFor(() => expect(counters.numbers()).toEqual({ out: 7 }));
});
