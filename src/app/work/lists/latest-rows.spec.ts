import { LatestRows } from './latest-rows';

it('LatestRows shows what the last load found, and keeps it when a load fails', async () => {
  const list = new LatestRows<string>();
  const answers: ((rows?: string[]) => void)[] = [];
  const load = () => list.load(() => new Promise((resolve) => answers.push(resolve)));

  const loads = [load(), load()];
  answers[1](['李伟']);
  answers[0](['李伟', '王强']);
  expect(await Promise.all(loads)).toEqual([undefined, ['李伟']]);

  const failed = load();
  answers[2](undefined);
  await failed;
  expect(list.rows()).toEqual(['李伟']);
});
