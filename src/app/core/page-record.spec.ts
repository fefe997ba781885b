import { PageRecord } from './page-record';

it('shows the record that was opened last, whichever answer comes first, and keeps it when one fails', async () => {
  const answers: ((reply?: { data: string }) => void)[] = [];
  const record = new PageRecord<string>(() => new Promise((resolve) => answers.push(resolve)));
  const first = record.open();
  const second = record.open();
  answers[1]({ data: 'second' });
  await second;
  answers[0]({ data: 'first' });
  await first;
  expect([record.data(), record.isLoading()]).toEqual(['second', false]);

  const failing = record.reload();
  expect(record.isLoading()).toBe(true);
  answers[2](undefined);
  await failing;
  expect([record.data(), record.isLoading()]).toEqual(['second', false]);

  void record.open();
  expect(record.data()).toBeUndefined();
});
