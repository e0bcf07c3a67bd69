import { expect, test } from './support/test.ts';

test('a visitor without a session sees the login page', async ({ page, customer }) => {
  await page.goto('/login');
  await expect(page.getByText('Accesso in corso...')).toBeVisible();
  await customer.expectAccessible();
});
