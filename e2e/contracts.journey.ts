/*
 * Opens the details of contracts and sites, from a list or through a link, and compares what the
 * page shows. `details` turns the page into an object of labels and values, so a test can compare
 * all of it or just the fields that matter. The other tests cover a refused contract and a link
 * whose choice must outlast a reload and a step back.
 */
import type { Page } from '@playwright/test';
import { atRest, expect, linkTo, test } from './support/test.ts';

const NO_CONTRACT = 'Occorre selezionare un contratto per poterne visualizzare il dettaglio.';
const NO_SITE = 'Occorre selezionare una sede per poterne visualizzare il dettaglio.';

/** The values on a detail page, by their labels. */
async function details(page: Page): Promise<Record<string, string>> {
  const items = page.locator('.dalo-detail-card-item');
  // `evaluateAll` doesn't wait for elements, so without this check a slow page would give an empty
  // object.
  await expect(items).not.toHaveCount(0);
  await atRest(page);
  // The children of an item give its label and its value: 'Stato' and 'Attivo' become `{ Stato:
  // 'Attivo' }`. If a label came twice, the last value would win.
  const texts = await items.evaluateAll((all) =>
    all.map((item) => [...item.children].map(({ textContent }) => textContent?.trim() ?? '')),
  );
  return Object.fromEntries(texts);
}

test('a customer reads a contract', async ({ page, customer }) => {
  await customer.server.change('moduli', { 'fen-hva-x-010': true });
  await customer.signIn('maria.bellincioni', '/9');
  await page.getByRole('button', { name: 'IT001E48271635' }).first().click();
  await expect(page.getByRole('heading', { name: 'Dettaglio Contratto' })).toBeVisible();
  // Compares the whole object, so a missing or an additional field fails too. The amount has a
  // no-break space before its euro sign.
  expect(await details(page)).toEqual({
    Stato: 'Attivo',
    Offerta: 'Luce Casa Verde',
    'Valido Dal': '01/02/24',
    Indirizzo: 'VIA GIUSEPPE GARIBALDI 145/B',
    Località: "REGGIO NELL'EMILIA",
    Provincia: 'RE',
    POD: 'IT001E48271635',
    'Frequenza Di Fatturazione': 'Bimestrale',
    'Tipo Pagamento': 'Carta di credito',
    'Carica Mensile': '85,00\u00a0€',
  });
  await customer.expectAccessible();
});

test('a contract that the server refuses shows an error, and the next contract opens', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.signIn('maria.bellincioni', '/9');
  await customer.server.fail('contratti(idrigaContratto', { status: 403, times: 1 });
  await page.getByRole('button', { name: 'IT001E48271635' }).first().click();
  await expect(page.getByText('Si è verificato un errore inatteso')).toBeVisible();
  // A refused contract must not look as if none had been selected.
  await expect(page.getByText(NO_CONTRACT)).toBeHidden();
  await customer.expectAccessible();
  await page.goBack();
  await page.getByRole('button', { name: '03081000518832' }).click();
  const shown = await details(page);
  expect(shown).toMatchObject({ PDR: '03081000518832' });
  // `toMatchObject` ignores further fields, so the absence of this one needs its own check.
  expect(Object.keys(shown)).not.toContain('Carica Mensile');
});

test('a customer reads a site', async ({ page, customer }) => {
  await customer.signIn('paolo.ferri', '/26');
  await page.getByRole('button', { name: /Via Emilia/ }).click();
  expect(await details(page)).toMatchObject({ Tipo: 'Legale,Operativa,Invio Fatture', CAP: '42121' });
  await customer.expectAccessible();
});

test('a link opens the site that it names, also after a reload and a step back', async ({
  page,
  customer,
}) => {
  await customer.signIn('paolo.ferri', '/26/27');
  await expect(page.getByText(NO_SITE)).toBeVisible();
  await customer.expectAccessible();

  // The Base64 form of this text has characters that an address escapes.
  const fornitura = { idSede: 9002, description: '???>>>~~~' };
  const link = linkTo('/26/27?link', { fornitura, mode: 'local', type: '[Fornitura] Use' });
  // Makes sure that the sample still covers the escaping. Where they fall on a group of three
  // bytes, '???' becomes 'Pz8/' and '>>>' becomes 'Pj4+', and an address writes the slash as %2F
  // and the plus as %2B.
  expect(link).toMatch(/%2B|%2F/);
  await page.goto(link);
  const site = page.getByText('Legale,Operativa');
  await expect(site).toBeVisible();
  await page.reload();
  await expect(site).toBeVisible();

  // Leaves for another page, so the site must be found again on the way back.
  await page.getByRole('link', { name: 'Menu' }).click();
  await expect(page.getByText('Esci')).toBeVisible();
  await page.getByRole('button', { name: 'Indietro' }).click();
  await expect(site).toBeVisible();
});
