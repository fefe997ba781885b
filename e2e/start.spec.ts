import { expect, test } from './app.ts';

test('a signed-in user lands on the home page, also after a reload', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.goto('/home');
  await expect(page).toHaveURL(/\/home/);
  await page.reload();
  await expect(page).toHaveURL(/\/home/);
});

test('without a session the home page leads to the sign-in', async ({ page }) => {
  await page.goto('/home');
  await expect(page).toHaveURL(/\/user\/login/);
});
