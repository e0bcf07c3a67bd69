import { expect, test } from './support/test.ts';

test('a visitor without a session sees the login page', async ({ page, customer }) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'ACCEDI' })).toBeVisible();
  await customer.expectAccessible();
});
