// Every screen of the app, on good and bad lines. Who opens it with which query stands in visits.ts.
import { expect, test } from './app.ts';
import { fillIn } from './checks/fill-in.ts';
import { settled } from './checks/line.ts';
import { listen } from './checks/listen.ts';
import { look } from './checks/look.ts';
import { tapTwice } from './checks/taps.ts';
import { TriedScreen } from './checks/tried-screen.ts';
import { visits } from './visits.ts';

const overlays =
  ':is(ion-loading, ion-modal, ion-alert, ion-popover, ion-action-sheet):not(.overlay-hidden)';

/** The first two are so long that they show a whole page. Many set larger letters, outdoors. */
const phones = [
  { width: 320, height: 3000, letters: '100%' },
  { width: 360, height: 3000, letters: '130%' },
  { width: 390, height: 844, letters: '100%' },
];

/** What a stranger may write into an address. */
const nonsense = [
  'javascript:hit=true//"><img src=x onerror="hit=true">{%',
  '//elsewhere.example/{%',
];

// A trace would take half as long again; what is wrong is told without one.
test.use({ trace: 'off' });

test('every screen has its line in visits.ts', async ({ page }) => {
  await page.goto('/dev/screens');
  const screens = page.locator('app-screens ion-item');
  await expect(screens).not.toHaveCount(0);
  const tried = new Set(visits.map(([, screen]) => screen));
  const others = /^\/(dev|exception)\//;
  const all = await screens.allTextContents();
  expect(all.filter((screen) => !tried.has(screen) && !others.test(screen))).toEqual([]);
});

for (const [userName, address, query = {}] of visits) {
  test(`${address} as ${userName || 'nobody'}`, async ({ page, signInAs }) => {
    const screen = new TriedScreen(page, address);
    if (userName) await signInAs(userName);
    await screen.start();

    await screen.open('as it is', query);
    await settled(page);
    // A long form asks for its last rows 300 ms after it has drawn the first ones: this timer ends after its own.
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 300)));
    await settled(page);
    const whole = await screen.text();
    for (const { letters, ...size } of phones) {
      await page.setViewportSize(size);
      await page.evaluate((size) => {
        document.documentElement.style.fontSize = size;
      }, letters);
      await settled(page);
      await expect.soft.poll(() => page.evaluate(look), { timeout: 5000 }).toEqual([]);
      if (size.width === 320) await expect.soft.poll(() => listen(page)).toEqual([]);
    }
    await screen.leave();

    for (const fault of ['lost', 'null', 'empty', 'markup'] as const) {
      await screen.open(fault, query, fault);
      await settled(page);
      await expect(page.locator(overlays)).toHaveCount(0);
      if (fault === 'lost') {
        const tells = expect.soft.poll(() => screen.tellsOfLoss(whole), 'tells what got lost');
        await tells.toBe(true);
      }
      const told = await screen.told();
      if (told.length > 1) screen.note(`tells ${told.length} times: ${told}`);
      if (fault === 'lost') {
        await screen.lineReturns();
        await expect.soft.poll(() => screen.stillMissing(whole), 'comes by itself').toEqual([]);
      }
      const rubbish = /.*(undefined|\bnull\b|NaN|\[object).*/.exec(await screen.text())?.[0];
      if (rubbish) screen.note(`shows "${rubbish}"`);
      await screen.leave();
    }

    for (const value of nonsense) {
      const names = Object.keys(query);
      if (!names.length) break;
      await screen.open(value, Object.fromEntries(names.map((name) => [name, value])));
      await settled(page);
      await screen.leave();
    }

    await screen.open('left before its answers come', query, 'late');
    await screen.leave();
    await page.evaluate(() => window.line.release());
    await settled(page);

    await screen.open('tapped twice', query);
    await settled(page);
    for (const repeated of await page.evaluate(tapTwice)) screen.note(repeated);
    for (const stale of await page.evaluate(fillIn)) screen.note(stale);

    if (userName) {
      await screen.open('at the end of the session', query, 'ended');
      await settled(page);
      if (await page.evaluate(() => window.line.ended)) {
        await expect(page).toHaveURL(/\/user\/login/);
        const told = await screen.told();
        if (told.length !== 1) screen.note(`tells ${told.length} times: ${told}`);
      }
    }
    if (await page.evaluate(() => window.hit)) screen.note('runs a script that came as data');
    expect(screen.found).toEqual([]);
  });
}

test('the app starts whatever the server answers', async ({ page, signInAs }) => {
  const home = new TriedScreen(page, '/home/main');
  await signInAs('李伟');
  await home.start();
  for (const fault of ['lost', 'null', 'empty', 'markup'] as const) {
    await home.restart(fault);
    await expect(page.locator('ion-tab-bar')).toBeVisible();
    await settled(page);
    await expect(page.locator(overlays)).toHaveCount(0);
    const told = await home.told();
    if (told.length > 1) home.note(`tells ${told.length} times: ${told}`);
  }
  expect(home.found).toEqual([]);
});
