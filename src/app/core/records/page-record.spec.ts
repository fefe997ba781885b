import type { CallOptions } from '../server/server';
import { PageRecord } from './page-record';

it('shows the record that was opened last, whichever answer comes first, and keeps it when one fails', async () => {
  const answers: ((data?: string) => void)[] = [];
  const calls: CallOptions[] = [];
  const begun: string[] = [];
  const record = new PageRecord<string>(
    async (options) => {
      calls.push(options);
      return { data: await new Promise<string | undefined>((resolve) => answers.push(resolve)) };
    },
    (data) => begun.push(data),
  );
  const opened = [record.open(), record.open(), record.open()];
  answers[1]('first');
  await opened[1];
  expect([record.data(), record.isLoading()]).toEqual([undefined, true]);
  answers[2]('second');
  await opened[2];
  answers[0]('first');
  await opened[0];
  expect([record.data(), record.isLoading()]).toEqual(['second', false]);

  const reloads = [record.reload(), record.reload()];
  answers[3]('earlier');
  await reloads[0];
  expect([record.data(), record.isLoading()]).toEqual(['earlier', true]);
  answers[4]('second');
  await reloads[1];

  const failing = record.reload();
  expect(record.isLoading()).toBe(true);
  answers[5]();
  await failing;
  expect([record.data(), record.isLoading()]).toEqual(['second', false]);

  const lost = record.open();
  expect(record.data()).toBeUndefined();
  calls[6].lost?.();
  await lost;
  expect([record.data(), record.isLoading()]).toEqual([undefined, false]);
  answers[6]('late');
  await vi.waitFor(() => expect(record.data()).toBe('late'));
  expect(begun).toEqual(['second', 'late']);

  // Two taps that come to nothing, while the first load is on its way.
  const opening = [record.open(), record.open(), record.retry(), record.retry()];
  answers[9]();
  await opening[2];
  answers[7]('of another record');
  await opening[0];
  expect(record.data()).toBeUndefined();
  answers[8]('first');
  await opening[1];
  answers[10]();
  await opening[3];
  expect([record.data(), record.isLoading()]).toEqual(['first', false]);

  // A tap on "重新加载", and a change of the record, before the first answer: the change is shown.
  const all = [record.open(), record.retry(), record.reload()];
  for (const [index, data] of ['old', 'as old', 'changed'].entries()) {
    answers[11 + index](data);
    await all[index];
    expect(record.data()).toBe(['old', 'old', 'changed'][index]);
  }
});

it('is renewed for its own page, whichever the user is on when it changes', async () => {
  const needs: CallOptions['needed'][] = [];
  history.replaceState({}, '', '/loan?id=1');
  const record = new PageRecord<string>(async ({ needed }) => {
    needs.push(needed);
    return { data: 'loan' };
  });
  await record.open();
  history.replaceState({}, '', '/loan/edit?id=1');
  await record.reload({ needed: true });
  history.replaceState({}, '', '/loan?id=2');
  await record.open();
  expect(needs.map((page) => `${page}`.split('/').at(-1))).toEqual([
    'loan?id=1',
    'loan?id=1',
    'loan?id=2',
  ]);
});
