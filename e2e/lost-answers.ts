import type { Locator, Page } from '@playwright/test';
import { expect, leaveApp, loseAnswer, tap, test } from './app.ts';

/** A form that is ready to be sent. */
export interface Sheet {
  /** How often the server has what it says. */
  times(): number;
  /** Puts something like it there that isn't it, before it is sent. */
  before?(): void;
  /** Puts something like the form there while the form is on its way. */
  meanwhile?(): void;
}

/** What users send. */
export interface Kind {
  /** Nobody is signed in without. */
  user?: string;
  fill(page: Page): Promise<Sheet>;
  /** Where it is sent, and where it is looked for. */
  sent: string;
  found: string;
  /** The only call that the form can't be opened without. It is then tried with all others out of order. */
  record?: string;
  /** A text in it that the user can correct. */
  text: string;
  correct?(page: Page): Promise<void>;
  /** "提交" when left out. */
  button?: string;
  /** The app asks whether the user is sure. */
  asks?: true;
  /** What tells that it is done. */
  says: string;
  /** The form doesn't come again after the phone has ended the app. */
  isForgotten?: true;
}

const unknown = '网络异常，请稍后重试';

/** A field by the start of its label: at the end it may say how long the text is. */
export function fieldOf(page: Page, label: string): Locator {
  return page.getByLabel(new RegExp(`^${label}`));
}

/** Tries each kind in each way in which an answer can get lost, or be none. */
export function testLostAnswers(kinds: Record<string, Kind>): void {
  for (const [name, kind] of Object.entries(kinds)) testKind(name, kind);
}

function testKind(name: string, kind: Kind): void {
  const { button = '提交', says, sent, found, text } = kind;
  const begin = async (page: Page, signInAs: (user: string) => Promise<void>) => {
    if (kind.user) await signInAs(kind.user);
    return kind.fill(page);
  };
  const send = async (page: Page) => {
    await tap(page, button);
    if (kind.asks) await tap(page.locator('ion-alert'), '确定');
  };

  test(`${name} whose answer got lost is there once`, async ({ page, signInAs }) => {
    const sheet = await begin(page, signInAs);
    const before = sheet.times();
    await loseAnswer(page, sent);
    await send(page);
    await expect(page.getByText(says).first()).toBeVisible();
    expect(sheet.times()).toBe(before + 1);
  });

  const { record } = kind;
  if (record) {
    test(`${name} is sent while all that stands beside it is out of order`, async ({
      page,
      signInAs,
    }) => {
      await page.route(/\/api\/(wendro|wms|device)\//, (route) => route.fulfill({ status: 500 }));
      for (const path of [record, sent]) await page.route(path, (route) => route.continue());
      const sheet = await begin(page, signInAs);
      const before = sheet.times();
      await send(page);
      await expect.poll(() => sheet.times()).toBe(before + 1);
    });
  }

  test(`${name} that never arrived isn't taken for another`, async ({ page, signInAs }) => {
    const sheet = await begin(page, signInAs);
    sheet.before?.();
    await page.route(
      sent,
      (route) => {
        sheet.meanwhile?.();
        return route.abort();
      },
      { times: 1 },
    );
    const field = fieldOf(page, text);
    const entered = await field.inputValue();
    await send(page);
    await expect(page.getByText(unknown)).toBeVisible();
    await expect(field).toHaveValue(entered);
  });

  for (const isCorrected of [false, true]) {
    const how = isCorrected
      ? 'corrected'
      : `unchanged${kind.isForgotten ? '' : ', also by an app that was ended'}`;
    test(`${name} that arrived unseen is there once when it is sent again ${how}`, async ({
      page,
      signInAs,
    }) => {
      await page.clock.install();
      const sheet = await begin(page, signInAs);
      const before = sheet.times();
      // From then on the line is dead.
      let looks = 0;
      await page.route(sent, async (route) => {
        await route.fetch();
        await page.route(found, (look) => {
          looks++;
          return look.abort();
        });
        await route.abort();
      });
      await send(page);
      await expect.poll(() => looks).toBeGreaterThan(0);
      await page.clock.fastForward(30_000);
      await expect(page.getByText(unknown)).toBeVisible();

      if (isCorrected) {
        await (kind.correct?.(page) ?? fieldOf(page, text).fill('别的'));
      } else if (!kind.isForgotten) {
        await leaveApp(page);
        await page.reload();
      }
      await page.unroute(found);
      await page.unroute(sent);
      await tap(page, button);
      await expect(page.getByText(says).first()).toBeVisible();
      await expect(page.getByText('上次提交的内容已保存')).toHaveCount(isCorrected ? 1 : 0);
      expect(sheet.times()).toBe(before + 1);
    });
  }
}
