import type { APIResponse, Route } from '@playwright/test';
import { SMS_CODE } from '../stand-in/features/account.ts';
import { atRest, HOST, expect, test } from './support/test.ts';

const PROFILE = '/13';

test('a new mail address shows as pending until it is confirmed', async ({ customer, page }) => {
  customer.expectedErrors.push(/status of 503/);
  await customer.signIn('maria.bellincioni', PROFILE);
  await expect(page.getByRole('heading', { name: 'Dati Anagrafici' })).toBeVisible();
  await customer.expectAccessible();

  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Modifica Email' }).click();
  const email = dialog.getByLabel('Email');
  await expect(email).toHaveValue('maria.bellincioni@example.it');
  await email.fill('maria@');
  await dialog.getByRole('button', { name: 'Modifica' }).click();
  await expect(dialog.getByText('Inserisci un indirizzo email valido')).toBeVisible();
  await customer.expectAccessible();

  await customer.server.fail('user/info/update', { status: 503, times: 1 });
  await email.fill('maria@nuova.it');
  await dialog.getByRole('button', { name: 'Modifica' }).click();
  await expect(dialog.getByText('Non sappiamo se la modifica è stata salvata')).toBeVisible();
  await customer.expectAccessible();
  await dialog.getByRole('button', { name: 'Riprova' }).click();
  await expect(email).toHaveValue('maria@nuova.it');
  await dialog.getByRole('button', { name: 'Modifica' }).click();
  await expect(dialog.getByText('Dati modificati')).toBeVisible();
  await customer.expectAccessible();
  await dialog.getByRole('button', { name: 'Chiudi' }).click();

  const hint = page.getByText("Hai una validazione in sospeso per l'indirizzo maria@nuova.it.");
  for (const again of [false, true]) {
    if (again) {
      await page.reload();
    }
    await expect(hint).toBeVisible();
    await expect(page.getByText('maria.bellincioni@example.it')).toBeVisible();
  }
});

test('a customer confirms a new mobile number with a code', async ({ customer, page }) => {
  await customer.server.change('moduli', { 'fen-hvx-x-014': true });
  await customer.server.change('config', {
    zelOtpEditPhoneNumberRequired: true,
    zelOtpEditPhoneNumberMessage: 'Il codice è {otp}',
  });
  await customer.signIn('maria.bellincioni', PROFILE);
  await page.getByRole('button', { name: 'Modifica Cellulare' }).click();
  const number = page.getByRole('dialog', { name: 'Modifica Cellulare' }).getByRole('textbox');
  const next = page.getByRole('button', { name: 'Avanti' });
  await number.fill('347');
  await next.click();
  await expect(page.getByText('Inserisci un numero di telefono valido')).toBeVisible();
  await number.fill('347 512 8846');
  await next.click();

  const code = page.getByRole('dialog', { name: 'Verifica SMS' });
  await expect(code.getByText('+393475128846')).toBeVisible();
  await code.getByRole('button', { name: 'Chiudi' }).click();
  await expect(number).toHaveValue('3475128846');
  await next.click();
  await code.getByRole('textbox').fill(SMS_CODE);
  await code.getByRole('button', { name: 'Verifica' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('+393475128846')).toBeVisible();
  await page.reload();
  await expect(page.getByText('+393475128846')).toBeVisible();
});

test('a number whose answer was lost shows after the profile has loaded again, and can be saved again', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 503|ERR_FAILED/);
  await customer.signIn('maria.bellincioni', PROFILE);
  const row = page.locator('.dalo-detail-card-item').filter({ hasText: 'Cellulare' });
  const dialog = page.getByRole('dialog');
  const unknownNotice = page.getByText('Non sappiamo se questi dati sono aggiornati');
  const askAgain = async () => {
    // The server answers again only after the call that follows a save has failed.
    await atRest(page);
    await expect(unknownNotice).toBeVisible();
    await customer.server.heal();
    await page.getByRole('button', { name: 'Riprova' }).click();
    await expect(unknownNotice).toBeHidden();
  };
  const loseAnswer = async (number: string) => {
    await customer.server.fail('user/info ', { status: 503 });
    const lose = async (route: Route) => {
      await route.fetch();
      await route.abort();
    };
    await page.route('**/user/info/update', lose, { times: 1 });
    await row.getByRole('button').click();
    await dialog.getByRole('textbox').fill(number);
    await dialog.getByRole('button', { name: 'Modifica' }).click();
    await dialog.getByRole('button', { name: 'Chiudi' }).click();
    await expect(unknownNotice).toBeVisible();
  };

  await loseAnswer('347 512 8846');
  await customer.expectAccessible();
  await askAgain();
  await expect(row).toContainText('+393475128846');

  await loseAnswer('347 000 0000');
  await expect(row).toContainText('+393475128846');
  await row.getByRole('button').click();
  await dialog.getByRole('button', { name: 'Modifica' }).click();
  await expect(dialog).toHaveCount(0);
  await askAgain();
  await expect(row).toContainText('+393475128846');
});

test('a saved number is not replaced by an older answer of the server', async ({ customer, page }) => {
  const held: [Route, APIResponse][] = [];
  await page.route('**/user/info', async (route) => held.push([route, await route.fetch()]), { times: 2 });
  await customer.signIn('maria.bellincioni', PROFILE);
  await expect.poll(() => held.length).toBe(2);
  await page.getByRole('button', { name: 'Modifica Cellulare' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('347 512 8846');
  await dialog.getByRole('button', { name: 'Modifica' }).click();
  await expect(dialog).toHaveCount(0);
  // The app may have cancelled these calls.
  await Promise.all(held.map(([route, response]) => route.fulfill({ response }).catch(() => {})));
  await expect(page.getByText('+393475128846')).toBeVisible();
});

test('a customer changes consents and contact channels, and a reload shows the changes', async ({
  customer,
  page,
}) => {
  await customer.signIn('maria.bellincioni', PROFILE);
  const dialog = page.getByRole('dialog');
  const channels = page.getByRole('button', { name: 'Modifica Preferenze canali di contatto' });
  const marketing = page.getByRole('button', { name: /^Modifica Autorizzo .* marketing$/ });
  const answer = async (text: string) => {
    await marketing.click();
    await dialog.getByRole('button', { name: text }).click();
    await expect(dialog).toHaveCount(0);
  };
  await expect(marketing).toBeVisible();
  await answer('Chiudi');
  await expect(channels).toBeHidden();
  await answer('SÌ');
  await expect(page.getByText('Email, SMS, Telefono, Posta')).toBeVisible();

  await channels.click();
  await customer.expectAccessible();
  await dialog.getByLabel('SMS').uncheck();
  await dialog.getByLabel('Posta').uncheck();
  await dialog.getByRole('button', { name: 'Modifica' }).click();
  await expect(page.getByText('Email, Telefono')).toBeVisible();
  await page.reload();
  await expect(page.getByText('Email, Telefono')).toBeVisible();

  await answer('NO');
  await expect(channels).toBeHidden();
});

test('a profile that fails to load loads with the next try, and the choice of notifications is saved', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 503/);
  await customer.signIn('maria.bellincioni', HOST);
  await customer.server.fail('user/pending-validation', { status: 503, times: 1 });
  await page.getByRole('link', { name: 'zel-info-profilo', exact: true }).click();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByRole('button', { name: 'Riprova' })).toHaveCount(0);

  const bills = page.locator('section').filter({ hasText: 'Bollette e pagamenti' });
  await expect(bills.getByLabel('Email')).toBeDisabled();
  await bills.getByLabel('SMS').uncheck();
  await customer.server.fail('notifiche/preferenze [', { status: 503, times: 1 });
  const save = page.getByRole('button', { name: 'Salva preferenze notifiche' });
  await save.click();
  await expect(page.getByRole('alert')).toHaveText(/Non sappiamo se le preferenze sono state salvate/);
  await save.click();
  await expect(page.getByText('Salvato', { exact: true })).toBeVisible();
  await expect(page.getByRole('alert')).toHaveCount(0);
  await page.reload();
  await expect(bills.getByLabel('SMS')).not.toBeChecked();
  await expect(bills.getByLabel('Email')).toBeChecked();
});
