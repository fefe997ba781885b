import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Server, type CallOptions } from '../../core/server/server';
import { OpenWork } from './open-work';

/** Orders that the test lets arrive by hand, in any order. */
function openWork(askSetting: (options: CallOptions) => unknown = async () => undefined) {
  const arrivals: ((work?: { workId: string; address: string }) => void)[] = [];
  const get = (path: string) =>
    new Promise((resolve) => {
      if (!path.includes('/detail/')) return resolve(undefined);
      arrivals.push((data) => resolve(data && { data }));
    });
  const post = (_path: string, _body: object, options: CallOptions) => askSetting(options);
  TestBed.configureTestingModule({
    providers: [OpenWork, provideRouter([]), { provide: Server, useValue: { get, post } }],
  });
  const opened = TestBed.inject(OpenWork);
  const arrive = async (request: number, workId?: string, address = '') => {
    arrivals[request](workId ? { workId, address } : undefined);
    await new Promise((resolve) => setTimeout(resolve));
  };
  return { opened, arrive };
}

it('shows the order that was opened last, whenever the replies come', async () => {
  const { opened, arrive } = openWork();
  opened.open('1');
  opened.open('2');
  await arrive(1, '2');
  await arrive(0, '1');
  expect(opened.work()?.workId).toBe('2');

  // A picker that was opened over the first order changes nothing in the second.
  opened.change('1', { acceptAddress: '庆春路' });
  expect(opened.work()?.acceptAddress).toBeUndefined();
});

it('keeps what it shows when a reload fails, and lets the newest reload win', async () => {
  const { opened, arrive } = openWork();
  opened.open('1');
  await arrive(0, '1', 'old');
  void opened.loadData();
  void opened.loadData();
  void opened.loadData();
  await arrive(3);
  expect(opened.work()?.address).toBe('old');
  expect(opened.isLoading()).toBe(false);
  await arrive(2, '1', 'new');
  await arrive(1, '1', 'late');
  expect(opened.work()?.address).toBe('new');
});

it('offers the actions even when the server refuses to tell what is switched on', async () => {
  const { opened, arrive } = openWork();
  opened.open('1');
  expect(opened.isSettled()).toBe(false);
  await arrive(0, '1');
  expect(opened.isSettled()).toBe(true);
  expect(await opened.config.isThere()).toBe(true);
});

it('learns at a pull what the server failed to tell before', async () => {
  const told: { itemId: number; itemValue: string }[] = [];
  const { opened, arrive } = openWork(async () => (told.length ? { data: told } : undefined));
  opened.open('1');
  await arrive(0, '1');
  expect(opened.context().isOn(18)).toBe(false);
  told.push({ itemId: 18, itemValue: '2' });
  void opened.refresh();
  await arrive(1, '1');
  expect(opened.context().isOn(18)).toBe(true);
});

it.each(['is lost', 'takes long'])('offers the actions also while a setting %s', async (why) => {
  const { opened, arrive } = openWork(({ lost }) => {
    if (why === 'is lost') lost?.();
    return new Promise(() => undefined);
  });
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  opened.open('1');
  const arrived = arrive(0, '1');
  await vi.advanceTimersByTimeAsync(why === 'is lost' ? 0 : 3000);
  await arrived;
  expect(opened.isSettled()).toBe(true);
  vi.useRealTimers();
});

it('keeps the follow-ups that a later answer leaves out', async () => {
  const { opened, arrive } = openWork();
  opened.open('1');
  await arrive(0, '1');
  const workFollowList = [{ operatorName: '周敏', followRecord: '已联系', operateTime: 1 }];
  opened.change('1', { workFollowList });
  void opened.loadData();
  await arrive(1, '1', 'new');
  expect(opened.work()).toMatchObject({ address: 'new', workFollowList });
});
