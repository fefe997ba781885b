import { Counters, total } from './counters';

it('Counters keep what they know, take the newest, and ask again for what got lost', async () => {
  const answers: ((out?: number) => void)[] = [];
  const counters = new Counters<{ out: number }>([
    () =>
      new Promise((resolve) => {
        answers.push((out) => resolve(out === undefined ? undefined : { out }));
      }),
  ]);
  expect(total([counters.numbers().out, 1])).toBeUndefined();
  const refreshes = [counters.refresh(), counters.refresh()];
  answers[1](5);
  answers[0](3);
  expect(await Promise.all(refreshes)).toEqual([true, true]);
  expect(counters.numbers()).toEqual({ out: 5 });

  const lost = counters.refresh();
  answers[2]();
  expect(await lost).toBe(false);
  expect(counters.numbers()).toEqual({ out: 5 });
  answers[3](7);
  await vi.waitFor(() => expect(counters.numbers()).toEqual({ out: 7 }));
});
