import { PagedList } from './paged-list';

/** Chooses a number below another one: always the same ones for a seed. */
function chooser(seed: number) {
  let state = seed * 100_003;
  return (below: number) => (state = (state * 48_271) % 2_147_483_647) % below;
}

it.each([
  ['page by page', false],
  ['all at once', true],
])('rows that come %s stand there once each, whatever has happened', async (_, isWhole) => {
  for (let seed = 1; seed <= 400; seed++) {
    const choose = chooser(seed);
    let steps = `seed ${seed}`;
    let count = 5 * choose(14);
    let search = 0;
    /** The newest row comes first. */
    const found = (text = search) =>
      Array.from({ length: count }, (_, row) => `${text}: ${count - row}`);
    const calls: { answer(isRefused?: boolean): void; lose?(): void }[] = [];
    const list = new PagedList<string>(({ pageNum, pageSize }, { lost: lose }) => {
      const text = search;
      const page = isWhole ? [] : [(pageNum - 1) * pageSize, pageNum * pageSize];
      return new Promise((resolve) => {
        const reply = () => ({ data: { list: found(text).slice(...page), total: count } });
        calls.push({ answer: (isRefused) => resolve(isRefused ? undefined : reply()), lose });
      });
    });
    const pulled = { target: { complete: async () => undefined } };
    const can = {
      answer: () => calls.splice(choose(calls.length), 1)[0]?.answer(),
      refuse: () => calls.splice(choose(calls.length), 1)[0]?.answer(true),
      lose: () => calls[choose(calls.length)]?.lose?.(),
      'read on': () => void (list.failed() ? list.retry() : list.more()),
      pull: () => void list.refresh(pulled, () => !choose(2)),
      return: () => void list.reload(),
      search: () => void (search++, list.reload({ clear: true })),
      'new row': () => void count++,
      'row gone': () => void (count &&= count - 1),
    };
    const all = Object.keys(can) as (keyof typeof can)[];
    const run = async (step: keyof typeof can) => {
      steps += `, ${step}`;
      can[step]();
      for (let turn = 0; turn < 9; turn++) await Promise.resolve();
    };
    for (let round = 0; round < 4; round++) {
      for (let step = choose(8); step; step--) await run(all[choose(all.length)]);
      // The line is good again, and the user reads to the end.
      await run(choose(2) ? 'pull' : 'return');
      for (let left = 99; left && (calls.length || !list.complete()); left--) {
        await run(choose(3) ? 'answer' : 'read on');
      }
      const state = [list.complete(), list.waiting(), list.failed(), list.rows()];
      expect(state, steps).toEqual([true, false, false, found()]);
    }
  }
});
