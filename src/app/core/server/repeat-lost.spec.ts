import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MessageService } from '../pages/message.service';
import { serverProviders } from '../testing';
import { isPageWaiting } from './repeat-lost';
import { Server } from './server';

describe('A needed call that got lost', () => {
  const address = '/api/tool/loan/rights';
  let server: Server;
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockReturnValue();
    history.replaceState({}, '', '/loan?id=1');
    TestBed.configureTestingModule({ providers: serverProviders });
    server = TestBed.inject(Server);
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(() => vi.useRealTimers());

  /** Gives how many calls were made in that time, all of them lost. */
  async function loseFor(minutes: number): Promise<number> {
    let calls = 0;
    for (let second = 0; second <= minutes * 60; second++) {
      for (const request of http.match(address)) {
        calls++;
        request.error(new ProgressEvent('error'));
      }
      await vi.advanceTimersByTimeAsync(1000);
    }
    return calls;
  }

  it('is made again once for all who ask, and ever more seldom', async () => {
    const asked = Array.from({ length: 7 }, () => server.get(address, { needed: true }));
    expect(await loseFor(0)).toBe(7);
    const atFirst = await loseFor(2);
    expect(atFirst).toBeGreaterThan(2);
    const later = await loseFor(20);
    expect(later).toBeGreaterThan(5);
    expect(later / 20).toBeLessThan(atFirst / 2 / 2);

    dispatchEvent(new Event('online'));
    await vi.advanceTimersByTimeAsync(0);
    http.expectOne(address).flush({ code: 0, msg: 'OK', data: 3 });
    expect((await Promise.all(asked)).map((reply) => reply?.data)).toEqual(Array(7).fill(3));
    expect(await loseFor(10)).toBe(0);
  });

  it('ends without a word when the server itself fails again, in whatever way', async () => {
    const told = vi.spyOn(TestBed.inject(MessageService), 'tellLost');
    const lost = vi.fn();
    for (const [first, second] of [
      [500, 500],
      [404, 501],
      [502, 500],
    ]) {
      const config = server.get(address, { needed: true, tell: true, lost });
      http.expectOne(address).flush(null, { status: first, statusText: 'first' });
      await vi.advanceTimersByTimeAsync(5000);
      http.expectOne(address).flush(null, { status: second, statusText: 'second' });
      await vi.advanceTimersByTimeAsync(1000);
      for (const call of http.match(address))
        call.flush(null, { status: 500, statusText: 'third' });
      expect(await config).toBeUndefined();
    }
    // Only the gateway in between has lost one.
    expect([lost.mock.calls.length, told.mock.calls.length]).toEqual([1, 1]);
    expect(await loseFor(10)).toBe(0);
  });

  it('is made everywhere if all pages need it', async () => {
    const rights = server.get(address, { needed: 'everywhere' });
    await loseFor(0);
    // The app waits for it at its start.
    await vi.advanceTimersByTimeAsync(1000);
    http.expectOne(address).error(new ProgressEvent('error'));
    history.pushState({}, '', '/loan?id=2');
    expect(await loseFor(10)).toBeGreaterThan(3);
    dispatchEvent(new Event('online'));
    await vi.advanceTimersByTimeAsync(0);
    http.expectOne(address).flush({ code: 0, msg: 'OK', data: 3 });
    expect((await rights)?.data).toBe(3);
  });

  it('waits while the user is on another page, where he hears nothing of it', async () => {
    const told = vi.spyOn(TestBed.inject(MessageService), 'tellLost');
    const ofPage = server.get(address, { needed: true, tell: true });
    history.pushState({}, '', '/loan?id=2');
    await loseFor(0);
    dispatchEvent(new Event('online'));
    expect(await loseFor(10)).toBe(0);
    expect(told).not.toHaveBeenCalled();

    // The page may have been closed, and opened anew: then it asks itself.
    history.pushState({}, '', '/loan?id=1');
    const again = server.get(address, { needed: true });
    expect(isPageWaiting()).toBe(true);
    http.expectOne(address).flush({ code: 0, msg: 'OK', data: 3 });
    await vi.advanceTimersByTimeAsync(0);
    expect(isPageWaiting()).toBe(false);
    dispatchEvent(new Event('ionViewWillEnter'));
    expect((await ofPage)?.data).toBe(3);
    await again;
    http.expectNone(address);
  });
});
