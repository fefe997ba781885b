import type { Locator, Page } from '@playwright/test';
import { works } from '../gateway/world/works.ts';
import { expect, scrollToEnd, tap, test } from './app.ts';

const all = '/wendro/work-list?key=all&title=全部';

function rows(page: Page): Locator {
  return page.locator('.ion-page:not(.ion-page-hidden) > ion-content vek-work-item');
}

/** Leaves so many orders, all of one corporation and with the same contact. */
function keepOrders(count: number): void {
  const kept = works.filter(({ serviceCorp }) => serviceCorp === '3').slice(0, count);
  for (const work of kept) work.contactName = '周敏';
  works.splice(0, works.length, ...kept);
}

async function readToEnd(page: Page, counts: readonly number[]): Promise<void> {
  for (const count of counts) {
    await expect(rows(page)).toHaveCount(count);
    await scrollToEnd(page);
  }
}

/** Pulls the page down from its top. */
async function pull(page: Page): Promise<void> {
  const content = page.locator('.ion-page:not(.ion-page-hidden) > ion-content');
  await content.locator('.inner-scroll').evaluate((element) => (element.scrollTop = 0));
  const { x, y } = (await content.boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.move(x + 200, y + 150);
  await page.mouse.down();
  await page.mouse.move(x + 200, y + 450, { steps: 10 });
  await page.mouse.up();
}

test('a list that was read to its end goes on after a pull, a search and a filter', async ({
  page,
  signInAs,
}) => {
  keepOrders(45);
  await signInAs('李伟');
  await page.goto(all);
  const counts = [20, 40, 45];
  await readToEnd(page, counts);
  await pull(page);
  await readToEnd(page, counts);
  await page.getByRole('searchbox').fill('周敏');
  await tap(page, '搜索');
  await readToEnd(page, counts);
  await tap(page, '筛选');
  await tap(page, '查询');
  await readToEnd(page, counts);
});
