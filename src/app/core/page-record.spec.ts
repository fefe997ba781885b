import type { CallOptions } from './server';
import { PageRecord } from './page-record';

it('shows the record that was opened last, whichever answer comes first, and keeps it when one fails', async () => {
  const answers: ((reply?: { data: string }) => void)[] = [];
  const calls: CallOptions[] = [];
  const record = new PageRecord<string>((options) => {
    calls.push(options);
    return new Promise((resolve) => answers.push(resolve));
  });
  const opened = [record.open(), record.open(), record.open()];
  answers[1]({ data: 'first' });
  await opened[1];
  expect([record.data(), record.isLoading()]).toEqual([undefined, true]);
  answers[2]({ data: 'second' });
  await opened[2];
  answers[0]({ data: 'first' });
  await opened[0];
  expect([record.data(), record.isLoading()]).toEqual(['second', false]);

  const reloads = [record.reload(), record.reload()];
  answers[3]({ data: 'earlier' });
  await reloads[0];
  expect([record.data(), record.isLoading()]).toEqual(['earlier', true]);
  answers[4]({ data: 'second' });
  await reloads[1];

  const failing = record.reload();
  expect(record.isLoading()).toBe(true);
  answers[5](undefined);
  await failing;
  expect([record.data(), record.isLoading()]).toEqual(['second', false]);

  const lost = record.open();
  expect(record.data()).toBeUndefined();
  calls[6].lost?.();
  await lost;
  expect([record.data(), record.isLoading()]).toEqual([undefined, false]);
  answers[6]({ data: 'late' });
  await vi.waitFor(() => expect(record.data()).toBe('late'));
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
