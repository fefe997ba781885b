import type { Page } from '@playwright/test';
import { expect } from './app.ts';

/** Opens a picker from one of the pages below /dev that have them all. */
export async function openTrial(page: Page, trials: string, name: string) {
  await page.goto(`/dev/${trials}`);
  await page.getByRole('button', { name, exact: true }).click();
  const modals = page.locator('ion-modal');
  return {
    button: (text: string) => modals.getByRole('button', { name: text, exact: true }).last(),
    field: (label: string) => modals.last().locator('.ion-page').getByLabel(label),
    row: (text: string) => modals.last().locator(':is(ion-item, .form-row)', { hasText: text }),
    /** What the picker gave back, once it has closed. */
    async result(): Promise<unknown> {
      await expect(modals).toHaveCount(0);
      return JSON.parse((await page.locator('app-trials pre').innerText()) || 'null');
    },
  };
}
