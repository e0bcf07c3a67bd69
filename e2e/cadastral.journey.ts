import type { Page } from '@playwright/test';
import { SMS_CODE } from '../stand-in/features/account.ts';
import { PASSWORD } from '../stand-in/people.ts';
import { HOST, expect, test, answerPictures } from './support/test.ts';

const WRONG_TOWN = 'Il comune non è coerente con la sede';

const chooseSite = async (page: Page) => {
  await page.getByRole('combobox', { name: 'Sede' }).press('ArrowDown');
  await page.getByRole('option').first().click();
};

const fillIn = async (page: Page) => {
  await chooseSite(page);
  await page.getByRole('combobox', { name: 'Tipo Immobile' }).press('ArrowDown');
  await page.getByRole('option', { name: 'Immobile urbano' }).click();
  await page.getByLabel('Codice Comune Catastale').fill('H223');
  await page.getByRole('textbox', { name: 'Comune Catastale', exact: true }).fill('Reggio nell’Emilia');
  await page.getByLabel('Foglio').fill('128');
  await page.getByLabel('Particella', { exact: true }).fill('45');
};

const openList = async (page: Page) => page.getByRole('link', { name: 'zel-lista-dati-catastali' }).click();

test.describe('on the retailer’s site', () => {
  test.use({ viewport: { width: 1280, height: 900 } });

  test('a customer declares a property, and the form keeps its values after a step back and a failed save', async ({
    page,
    customer,
  }) => {
    await customer.signIn('maria.bellincioni', HOST);
    await openList(page);
    const site = page.getByRole('row', { name: 'Energia' });
    await expect(site).toContainText('Mancante');
    await customer.expectAccessible();
    await site.getByRole('link', { name: 'aggiungi' }).click();

    const create = page.getByRole('button', { name: 'Crea dichiarazione catastale' });
    const [code, town] = ['Codice Comune Catastale', 'Comune Catastale'].map((name) =>
      page.getByRole('textbox', { name, exact: true }),
    );
    await create.click();
    await expect(page.getByText('Inserisci il foglio')).toBeVisible();
    await page.getByRole('combobox', { name: 'Tipo Immobile' }).press('ArrowDown');
    await page.getByRole('option', { name: 'Immobile urbano' }).click();
    await code.fill('F205');
    await town.fill('Milano');
    await page.getByLabel('Foglio').fill('128');
    await page.getByLabel('Particella', { exact: true }).fill('45');
    await expect(page.getByText(WRONG_TOWN)).toHaveCount(2);
    await customer.expectAccessible();

    // The browser may show the page from its cache, without a "load" event.
    await page.goBack({ waitUntil: 'commit' });
    await site.getByRole('link', { name: 'aggiungi' }).click();
    await expect(page.getByLabel('Foglio')).toHaveValue('128');
    await code.fill('H223');
    await town.fill("Reggio nell'Emilia");
    customer.expectedErrors.push(/status of 500/);
    await customer.server.fail('dichiarazione-catastale', { status: 500, times: 1 });
    await create.click();
    await expect(page.getByText('Non sappiamo se la dichiarazione è stata salvata')).toBeVisible();
    await page.getByRole('button', { name: 'Riprova' }).click();
    await expect(page.getByRole('combobox', { name: 'Tipo Immobile' })).toContainText('Immobile urbano');
    await create.click();
    await expect(page.getByText('Dichiarazione Catastale salvata!')).toBeVisible();
    await customer.expectAccessible();

    await page.getByRole('link', { name: 'Continua' }).click();
    await expect(site.getByRole('link')).toHaveText([/dettaglio/, /modifica/]);
    await site.getByRole('link', { name: 'dettaglio' }).click();
    await expect(page.getByText('Immobile urbano')).toBeVisible();
    await customer.expectAccessible();
  });
});

test('a customer corrects a declaration, and confirms it with a code by SMS', async ({ page, customer }) => {
  await customer.server.change('config', { zelOtpDatiCatastaliRequired: true });
  await customer.server.change('moduli', { 'fen-hvx-x-014': true });
  await customer.signIn('maria.bellincioni', HOST);
  await openList(page);
  await page.getByRole('row', { name: 'Da validare' }).getByRole('button').click();
  await page.getByRole('link', { name: 'modifica' }).click();
  await page.getByLabel('Foglio').fill('129');

  const save = page.getByRole('button', { name: 'Modifica dichiarazione catastale' });
  const dialog = page.getByRole('dialog', { name: 'Verifica SMS' });
  await save.click();
  await dialog.getByLabel('Inserisci il codice').fill('000000');
  await dialog.getByRole('button', { name: 'Verifica' }).click();
  await expect(dialog.getByText('Codice non corretto')).toBeVisible();
  await dialog.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByLabel('Foglio')).toHaveValue('129');

  await save.click();
  await dialog.getByLabel('Inserisci il codice').fill(SMS_CODE);
  let saves = 0;
  page.on('request', (request) => (saves += Number(request.method() === 'PUT')));
  await dialog.getByRole('button', { name: 'Verifica' }).dblclick();
  await expect(page.getByText('Dichiarazione Catastale salvata!')).toBeVisible();
  expect(saves).toBe(1);
});

test('a declaration that the server refuses in a successful answer is not told as saved, and is kept', async ({
  customer,
  page,
}) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-inserimento-dati-catastali' }).click();
  await fillIn(page);
  await customer.server.fail('dichiarazione-catastale', { status: 200, errors: { meseChiuso: true } });
  await page.getByRole('button', { name: 'Crea dichiarazione catastale' }).click();
  await expect(page.getByText('Il salvataggio della dichiarazione non è andato a buon fine')).toBeVisible();
  await page.reload();
  await chooseSite(page);
  await expect(page.getByLabel('Foglio')).toHaveValue('128');
});

test('a declaration that was not sent is kept when the session runs out, and deleted at a sign-out', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  await answerPictures(page);
  const sheet = page.getByLabel('Foglio');
  const signIn = async () => {
    await page.getByLabel('Username').fill('maria.bellincioni');
    await page.getByLabel('Password').fill(PASSWORD);
    await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: 'ACCEDI' }).click()]);
  };
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-inserimento-dati-catastali' }).click();
  await fillIn(page);
  await customer.server.fail('refresh-token', { status: 401 });
  await customer.server.fail('dichiarazione-catastale', { status: 401 });
  await page.getByRole('button', { name: 'Crea dichiarazione catastale' }).click();
  await expect(page.getByLabel('Username')).toBeVisible();
  await customer.server.heal();
  await signIn();
  await chooseSite(page);
  await expect(sheet).toHaveValue('128');

  await page.goto(`${HOST}/pagina`);
  await page.locator('zel-user-status-bar').getByRole('button').click();
  await Promise.all([page.waitForEvent('load'), page.getByRole('menuitem', { name: 'Esci' }).click()]);
  await expect(page.getByRole('button', { name: 'LOGIN' })).toBeVisible();
  await page.goto(`${HOST}/zel-inserimento-dati-catastali`);
  await signIn();
  await chooseSite(page);
  await expect(sheet).toHaveValue('');
});
