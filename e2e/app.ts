import { test as base, expect, type Locator, type Page } from '@playwright/test';
import { setTimeout as pause } from 'node:timers/promises';
import { resetRecords } from '../gateway/records.ts';
import { signIn } from '../gateway/session.ts';
import { startGateway } from '../gateway/start.ts';
import { dayOf, startOf } from '../gateway/world/days.ts';
import { users } from '../gateway/world/users.ts';
import { tokenRecord } from '../src/app/core/server/token.ts';

export { expect };

const minute = 60_000;

interface ForEachTest {
  signInAs(userName: string): Promise<void>;
  /** Every test starts from the seed records. */
  seed: void;
}

interface ForEachWorker {
  gateway: { url: string };
}

/** Runs against the built app and a gateway of the worker's own, in the test's own process. */
export const test = base.extend<ForEachTest, ForEachWorker>({
  gateway: [
    async ({}, use) => {
      const gateway = await startGateway(0);
      await use(gateway);
      gateway.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ gateway }, use) => use(gateway.url),
  page: async ({ page }, use) => {
    await page.addInitScript(() => {
      Object.assign(window, { Ionic: { config: { animated: false } } });
      // Ionic starts when the page is first idle. The screens that the app loads ahead after that would
      // keep the machine busier than the test itself.
      const { requestIdleCallback } = window;
      window.requestIdleCallback = (run) => {
        window.requestIdleCallback = () => 0;
        return requestIdleCallback(run);
      };
      // On a busy machine a message would be gone before the test looks for it.
      new MutationObserver((changes) => {
        for (const node of changes.flatMap(({ addedNodes }) => [...addedNodes])) {
          const toast = node as Element & { duration?: number };
          if (toast.localName === 'ion-toast' && toast.duration) toast.duration += 5000;
        }
      }).observe(document, { childList: true, subtree: true });
    });
    await use(page);
    // An answer that is still held up fails no test.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
  seed: [
    async ({}, use) => {
      // What is of today, or of this month, stays so until the test ends.
      const left = startOf(dayOf(Date.now() + minute)) - Date.now();
      if (left > 0) await pause(left);
      resetRecords();
      await use();
    },
    { auto: true, timeout: 2 * minute },
  ],
  signInAs: async ({ page }, use) => {
    await use(async (userName) => {
      const user = users.find((one) => one.userName === userName);
      if (!user) throw new Error(`no user ${userName}`);
      const session = {
        token: JSON.stringify(tokenRecord(signIn(user))),
        userId: user.userId,
        corpId: user.corps[0].corpId,
      };
      await page.addInitScript((stored) => {
        // Only once for each signing in: a reload goes on with what the app has stored since.
        const done = `signed in: ${stored.token}`;
        if (!localStorage.getItem(done)) Object.assign(localStorage, stored, { [done]: true });
      }, session);
    });
  },
});

/** For calls that no screen would make: those of a user, in the first of his corporations or another. */
export function headersOf(userName: string, corpId?: string): Record<string, string> {
  const user = users.find((one) => one.userName === userName);
  if (!user) throw new Error(`no user ${userName}`);
  return {
    Authorization: `Bearer ${signIn(user).access_token}`,
    'Common-Params': JSON.stringify({ corpId: corpId ?? user.corps[0].corpId }),
    'Content-Type': 'application/json',
  };
}

/** The server takes what is sent there next, but its answer gets lost. */
export async function loseAnswer(page: Page, address: string): Promise<void> {
  let isLost = false;
  // With `times`, a call that is under way when the test ends would fail it.
  await page.route(address, async (route) => {
    if (isLost) return route.fallback();
    isLost = true;
    await route.fetch();
    await route.abort();
  });
}

/** Goes on without starting the app anew, as a notification does. */
export function goOn(page: Page, address: string): Promise<void> {
  return page.evaluate((to) => {
    history.pushState({}, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
}

/** The user turns to another app: as soon as this one has stored what it keeps, the phone may end it. */
export async function leaveApp(page: Page): Promise<void> {
  await page.evaluate(async () => {
    Object.defineProperty(document, 'hidden', { value: true, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
    // Only once the event is over does the app turn to its store.
    await new Promise((resolve) => setTimeout(resolve));
    // What is asked of the store now comes after what the app has put there.
    await new Promise((resolve) => {
      const opening = indexedDB.open('tqa-db', 1);
      opening.onupgradeneeded = () => opening.result.createObjectStore('values');
      opening.onsuccess = () => {
        const change = opening.result.transaction('values', 'readwrite');
        change.objectStore('values').count();
        change.oncomplete = resolve;
      };
    });
  });
}

/**
 * Taps a button of the page. Where a button of that name may stand behind an overlay or page that only
 * opens, name the one in front: Playwright keeps to the button that it has found.
 */
export function tap(within: Page | Locator, name: string | RegExp): Promise<void> {
  return within.getByRole('button', { name, exact: true }).click();
}

/** Signs on the pad that has been opened. */
export async function drawSignature(page: Page): Promise<void> {
  const pad = page.locator('vek-signature-pad');
  const canvas = pad.locator('canvas');
  await expect(canvas).toBeVisible();
  const box = await canvas.boundingBox();
  const [x, y] = [box?.x ?? 0, box?.y ?? 0];
  await page.mouse.move(x + 60, y + 60);
  await page.mouse.down();
  await page.mouse.move(x + 200, y + 150, { steps: 8 });
  await page.mouse.up();
  await tap(pad, '确定');
}

/** Chooses from a select row. */
export async function choose(page: Page, label: string, option: string): Promise<void> {
  // The tap waits for the row's choices: until they are there, the row is no button.
  await page.locator('app-select-row', { hasText: label }).getByRole('button').click();
  await page.getByRole('radio', { name: option }).click();
}

/** Takes the present time, which the picker of a row offers. */
export async function chooseNow(page: Page, label: string): Promise<void> {
  await page.getByText(label, { exact: true }).filter({ visible: true }).click();
  await page.locator('app-date-time-picker').getByText('确定').click();
  await expect(page.locator('app-date-time-picker')).toHaveCount(0);
}

/** Scrolls the page in front to its end, from a little above when it is there already. */
export async function scrollToEnd(page: Page): Promise<void> {
  const content = page.locator('.ion-page:not(.ion-page-hidden) > ion-content .inner-scroll');
  await content.evaluate((element) => {
    element.scrollTop -= 50;
    element.scrollTop = element.scrollHeight;
  });
}

/** Pulls the page down from its top. */
export async function pull(page: Page): Promise<void> {
  const content = page.locator('.ion-page:not(.ion-page-hidden) > ion-content');
  await content.locator('.inner-scroll').evaluate((element) => (element.scrollTop = 0));
  const { x, y } = (await content.boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.move(x + 200, y + 150);
  await page.mouse.down();
  await page.mouse.move(x + 200, y + 450, { steps: 10 });
  await page.mouse.up();
}

/** Chooses an area from the picker that has been opened. */
export async function pickArea(page: Page, ...names: string[]): Promise<void> {
  const picker = page.locator('vek-city-picker');
  for (const name of names) await picker.getByText(name, { exact: true }).last().click();
  await picker.getByText('完成').click();
  await expect(picker).toHaveCount(0);
}
