import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BrowserPush } from '../../platform/push/browser-push';
import { Push } from '../../platform/push/push';
import { keepsForms } from '../pages/leave-page';
import { JPushService } from './push.service';

/** Stands for the push service of the phone. */
const phone = BrowserPush.prototype;
const tenSeconds = 10_000;

// The browser's stand-in is loaded with the first call, which fake timers would hold up.
beforeAll(() => Push.clearNotifications());
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideIonicAngular(), provideRouter([])],
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('registration for pushes', () => {
  it('goes on until the service agrees, at most ten times', async () => {
    const setAlias = vi.spyOn(phone, 'setAlias').mockRejectedValue('6002');
    const push = TestBed.inject(JPushService);
    push.regJPushWithAlias('1001');
    await vi.advanceTimersByTimeAsync(20 * tenSeconds);
    expect(setAlias).toHaveBeenCalledTimes(10);

    push.unRegJPush('1001');
    setAlias.mockClear().mockRejectedValueOnce('6002').mockResolvedValue();
    push.regJPushWithAlias('1002');
    await vi.advanceTimersByTimeAsync(5 * tenSeconds);
    expect(setAlias.mock.calls).toEqual([[{ alias: '1002' }], [{ alias: '1002' }]]);
  });

  it('ends with the sign-out, and brings the tag back with the next user', async () => {
    const setAlias = vi.spyOn(phone, 'setAlias').mockRejectedValue('6002');
    const setTags = vi.spyOn(phone, 'setTags');
    const push = TestBed.inject(JPushService);
    push.regJPushWithAlias('1001');
    await vi.advanceTimersByTimeAsync(tenSeconds / 2);
    push.unRegJPush('1001');
    setAlias.mockClear();
    setTags.mockClear();
    await vi.advanceTimersByTimeAsync(3 * tenSeconds);
    expect(setAlias).not.toHaveBeenCalled();

    push.regJPushWithAlias('1002');
    await vi.advanceTimersByTimeAsync(0);
    expect(setTags).toHaveBeenCalledWith({ tags: ['dev'] });
  });
});

it.each([
  [
    '【工单】 GD1001沟通记录有更新',
    [
      '/wendro/work-detail',
      { queryParams: { workId: '7', type: 'toChat', notice: 1 }, info: keepsForms },
    ],
  ],
  ['【工单】 GD1002沟通记录有更新', undefined],
  ['您有新的工单', ['/home/message', { info: keepsForms }]],
])('an opened notification "%s" leads to %o', async (text, target) => {
  const listen = vi.spyOn(phone, 'addListener');
  const navigate = vi
    .spyOn(TestBed.inject(NavController), 'navigateForward')
    .mockResolvedValue(true);
  // A dialog of the page before would stay in front.
  const dialog = document.body.appendChild(document.createElement('ion-action-sheet'));
  const dismiss = vi.fn();
  Object.defineProperty(dialog, 'dismiss', { value: dismiss });
  await TestBed.inject(JPushService).init();
  const raise = (event: string, data: object) =>
    listen.mock.calls.find(([name]) => name === event)?.[1](data);

  raise('received', { extras: { type: 'CHAT', workCode: 'GD1001', workId: '7' } });
  raise('opened', { text });
  expect(navigate.mock.lastCall).toEqual(target);
  await vi.advanceTimersByTimeAsync(0);
  expect(dismiss).toHaveBeenCalledTimes(target ? 1 : 0);
  dialog.remove();
});
