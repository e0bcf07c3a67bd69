import { type Page } from '@playwright/test';
import { type Customer, HOST, atRest, expect, test } from './support/test.ts';

const CENTRE = `${HOST}/zel-notifiche`;

async function open(customer: Customer, page: Page) {
  await customer.signIn('maria.bellincioni', CENTRE);
  const bell = page.getByRole('button', { name: 'Notifiche' });
  const panel = page.getByRole('dialog', { name: 'Notifiche' });
  return { bell, panel, items: panel.getByRole('listitem') };
}

test('a customer opens the page that a notification is about, and the notification counts as read', async ({
  customer,
  page,
}) => {
  const { bell, panel } = await open(customer, page);
  await expect(bell).toHaveAccessibleName('Notifiche, 3+ da leggere');
  await bell.click();
  await panel.getByRole('link', { name: 'Il contratto di VIA GIUSEPPE GARIBALDI' }).first().click();
  await expect(page).toHaveURL(/\/zel-dettaglio-contratto/);
  await expect(page.getByText('Luce Casa Verde')).toBeVisible();

  await page.goto(CENTRE);
  await expect(bell).toHaveAccessibleName('Notifiche, 2+ da leggere');
  await bell.click();
  const asked = page.waitForResponse(/api\/ticket\/7001$/);
  await panel.getByRole('link', { name: 'La richiesta Importo troppo alto' }).first().click();
  expect((await asked).status()).toBe(200);
  await expect(page).toHaveURL(/\/zel-singolo-reclamo/);
});

test('a customer whose access token has expired stays signed in on the page that a notification opens', async ({
  customer,
  page,
  context,
}) => {
  const { bell, panel } = await open(customer, page);
  await bell.click();
  const link = panel.getByRole('link', { name: 'Il contratto di VIA GIUSEPPE GARIBALDI' }).first();
  await expect(link).toBeVisible();
  const later = (minutes: number) => context.clock.setFixedTime(Date.now() + minutes * 60_000);

  await later(30);
  const answerTab = await customer.holdBack('**/refresh-token');
  const [tab] = await Promise.all([
    context.waitForEvent('page'),
    link.click({ modifiers: ['ControlOrMeta'] }),
  ]);
  await atRest(tab, 'refresh-token');
  answerTab();
  await expect(tab.getByText('Luce Casa Verde')).toBeVisible();
  await tab.close();

  await later(60);
  const answerPage = await customer.holdBack('**/refresh-token');
  await link.click();
  await atRest(page, 'refresh-token');
  answerPage();
  await expect(page.getByText('Luce Casa Verde')).toBeVisible();
  await page.goto(CENTRE);
  await expect(bell).toHaveAccessibleName('Notifiche, 2+ da leggere');
});

test('a notification about the open page loads the page anew', async ({ customer, page }) => {
  await customer.server.change('config', { zelTicketUrl: '/zel-notifiche' });
  const { bell, panel } = await open(customer, page);
  await bell.click();
  await panel.getByRole('link', { name: 'La richiesta' }).first().click();
  await expect(panel).toBeHidden();
  await expect(bell).toHaveAccessibleName('Notifiche, 2+ da leggere');
});

test('a customer loads all notifications, and marks them as read', async ({ customer, page }) => {
  customer.expectedErrors.push(/status of 500/);
  const { bell, panel, items } = await open(customer, page);
  await customer.server.fail('notifiche/list/1', { status: 500, times: 1 });
  await bell.press('Enter');
  await expect(items).toHaveCount(9);
  await customer.expectAccessible();

  const more = panel.getByRole('button', { name: 'Carica altro' });
  await more.click();
  // The app hides all notifications of the second page, and shows the third one.
  await panel.getByRole('button', { name: 'Riprova' }).click();
  await expect(items).toHaveCount(19);
  await expect(more).toBeFocused();
  await more.click();
  await expect(items).toHaveCount(21);
  await expect(more).toBeHidden();

  await items.nth(4).getByRole('button', { name: 'Segna come da leggere' }).click();
  await atRest(page);
  await panel.getByRole('button', { name: 'Segna tutte come lette' }).click();
  await expect(panel.getByRole('button', { name: 'Segna come letta' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  await expect(bell).toBeFocused();
  await atRest(page);
  await page.reload();
  await expect(bell).toHaveAccessibleName('Notifiche');
});
