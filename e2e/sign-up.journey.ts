import type { Page } from '@playwright/test';
import { SMS_CODE } from '../stand-in/features/account.ts';
import { PASSWORD } from '../stand-in/people.ts';
import { taxCode } from '../stand-in/tax-code.ts';
import { expect, openWithClock, test } from './support/test.ts';

const PRIVATE = '2001';
const COMPANY = '2002';

const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });
const send = (page: Page) => page.getByRole('button', { name: 'Crea il tuo account' }).click();

/** Fills in the fields that all customers need, except the customer code. */
async function fillIn(page: Page, nome = 'Anna', cognome = 'Serra'): Promise<void> {
  const entries = {
    Nome: nome,
    Cognome: cognome,
    'Codice fiscale': taxCode(nome, cognome).toLowerCase(),
    Email: 'anna.serra@example.it',
    'Conferma email': 'anna.serra@example.it',
    Username: 'anna.serra',
    Password: PASSWORD,
  };
  for (const [label, text] of Object.entries(entries)) {
    await field(page, label).fill(text);
  }
  await page.getByRole('checkbox', { name: 'Autorizzo al trattamento dei miei dati' }).check();
}

async function expectAsTyped(page: Page): Promise<void> {
  await expect(field(page, 'Nome')).toHaveValue('Anna');
  await expect(field(page, 'Codice fiscale')).toHaveValue(taxCode('Anna', 'Serra').toLowerCase());
  await expect(field(page, 'Password')).toHaveValue(PASSWORD);
  await expect(page.getByRole('checkbox')).toBeChecked();
}

test.beforeEach(async ({ page, customer }) => {
  // The browser logs each failed request.
  customer.expectedErrors.push(/status of (400|503)|ERR_FAILED/);
  await page.goto('/signup');
});

test('a private customer creates an account and signs in with it', async ({ page, customer }) => {
  await send(page);
  await expect(field(page, 'Codice cliente')).toBeFocused();
  await expect(page.getByText('Inserisci il tuo codice cliente')).toBeInViewport();
  await expect(page.getByText('Per registrarsi è necessario accettare')).toBeVisible();
  await customer.expectAccessible();

  await fillIn(page);
  // The form is sent before it has looked up the customer code.
  await field(page, 'Codice cliente').fill(PRIVATE);
  const answer = await customer.holdBack('**/contatto/save');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: '…CREAZIONE IN CORSO' })).toBeDisabled();
  answer();
  await expect(page.getByRole('heading', { name: 'Benvenuto!' })).toBeVisible();
  await expect(page.getByText('una mail che dovrai confermare')).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('link', { name: 'Continua' }).click();
  await field(page, 'Username').fill('anna.serra');
  await field(page, 'Password').fill(PASSWORD);
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page).toHaveURL('/');
});

test('the form asks for a VAT number only if the customer code belongs to a company', async ({
  page,
  customer,
}) => {
  await field(page, 'Codice cliente').fill(COMPANY);
  await fillIn(page);
  await expect(page.getByRole('heading', { name: 'Dati aziendali' })).toBeVisible();
  await field(page, 'Partita IVA').fill('01234567890');
  await send(page);
  await expect(
    page.getByText('La partita Iva non corrisponde con il codice cliente inserito'),
  ).toBeInViewport();
  await expect(field(page, 'Partita IVA')).toBeFocused();
  await expectAsTyped(page);
  await customer.expectAccessible();

  await field(page, 'Codice cliente').fill(PRIVATE);
  await field(page, 'Nome').focus();
  await expect(page.getByRole('heading', { name: 'Dati aziendali' })).toBeHidden();
  await send(page);
  await expect(page.getByRole('heading', { name: 'Benvenuto!' })).toBeVisible();
});

test('a person who signs up for another customer enters the tax code of that customer', async ({ page }) => {
  await field(page, 'Codice cliente').fill(PRIVATE);
  await fillIn(page, 'Bruno', 'Villa');
  const holder = field(page, "Codice fiscale dell'intestatario");
  await holder.fill(taxCode('Carlo', 'Riva'));
  await send(page);
  await expect(
    page.getByText('Il codice fiscale non corrisponde con il codice cliente inserito'),
  ).toBeVisible();
  await holder.fill(taxCode('Anna', 'Serra'));
  await send(page);
  await expect(page.getByRole('heading', { name: 'Benvenuto!' })).toBeVisible();
});

test('fields show when a customer code is wrong or a user name is taken', async ({ page, customer }) => {
  await fillIn(page, 'Maria', 'Bellincioni');
  await field(page, 'Codice cliente').fill('9999');
  await field(page, 'Username').fill('maria.bellincioni');
  await field(page, 'Conferma email').fill('anna@example.it');
  await field(page, 'Password').fill('breve');
  await send(page);
  await expect(page.getByText('Il codice cliente non è valido')).toBeInViewport();
  await expect(page.getByText("L'username non è disponibile")).toBeVisible();
  await expect(page.getByText('Gli indirizzi email non corrispondono')).toBeVisible();

  await customer.server.fail('anagrafica/get', { status: 503 });
  await field(page, 'Codice cliente').fill('1001');
  await send(page);
  await expect(page.getByText('Non siamo riusciti a controllare questo dato, riprova')).toBeInViewport();
  await customer.server.heal();
  await send(page);
  await expect(page.getByText('Esiste già un account associato a questo codice fiscale')).toBeInViewport();
});

test('a form whose check gets no answer is not sent, and checks again with the next try', async ({
  page,
}) => {
  await openWithClock(page, '/signup');
  await fillIn(page, 'Maria', 'Bellincioni');
  const asked = page.waitForRequest('**/user/exists*');
  await page.route('**/user/exists*', () => {});
  await field(page, 'Codice cliente').fill('1001');
  await send(page);
  await asked;
  await page.clock.runFor(60_000);
  await expect(page.getByText('Non siamo riusciti a controllare questo dato, riprova')).toBeInViewport();
  await page.unroute('**/user/exists*');
  await send(page);
  await expect(page.getByText('Esiste già un account associato a questo codice fiscale')).toBeInViewport();
});

test('the form keeps its values after a refusal and after a lost answer', async ({ page, customer }) => {
  await field(page, 'Codice cliente').fill(PRIVATE);
  await fillIn(page);
  await customer.server.fail('contatto/save', { status: 400, errors: { notValid: true }, times: 1 });
  await send(page);
  await expect(page.getByText('La registrazione non è andata a buon fine')).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expectAsTyped(page);

  // The server creates the account, but its answer is lost.
  await page.route('**/contatto/save', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await send(page);
  await expect(page.getByText('Non sappiamo se la registrazione è andata a buon fine')).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expectAsTyped(page);
  await send(page);
  await expect(page.getByText('Esiste già un account associato a questo codice fiscale')).toBeInViewport();
});

test('a customer who returns to the form finds all values except the password', async ({ page }) => {
  const link = page.getByRole('link', { name: 'Crea nuovo account' });
  await page.goto('/login');
  await link.click();
  await fillIn(page);
  await page.getByRole('button', { name: 'Indietro' }).click();
  await link.click();
  await expect(field(page, 'Nome')).toHaveValue('Anna');
  await expect(field(page, 'Password')).toHaveValue('');
});

test('the document of a consent opens in a new tab, and the form keeps its values', async ({ page }) => {
  await page.context().route('**/privacy', (route) => route.fulfill({ body: 'Informativa' }));
  await fillIn(page);
  const document = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'trattamento dei miei dati' }).click();
  await expect((await document).getByText('Informativa')).toBeVisible();
  await expectAsTyped(page);
});

test('a customer confirms the phone number by SMS before the account is created', async ({
  page,
  customer,
}) => {
  await customer.server.change('config', {
    zelOtpSignUpRequired: true,
    zelOtpSignUpMessage: 'Il tuo codice Zanfor è {otp}',
  });
  await customer.server.change('moduli', { 'fen-hvx-x-014': true });
  await page.reload();
  await field(page, 'Codice cliente').fill(PRIVATE);
  await fillIn(page);
  await send(page);
  await expect(page.getByText('Inserisci il tuo numero di cellulare')).toBeInViewport();
  await field(page, 'Cellulare').fill('333 1234567');
  await send(page);
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expectAsTyped(page);

  await send(page);
  await expect(page.getByText('Ti abbiamo inviato un SMS al numero +393331234567')).toBeVisible();
  await page.getByLabel('Inserisci il codice').fill(SMS_CODE);
  await page.getByRole('button', { name: 'Verifica', exact: true }).click();
  await expect(page.getByText('Il numero di cellulare è stato confermato')).toBeVisible();
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByRole('heading', { name: 'Benvenuto!' })).toBeVisible();
});
