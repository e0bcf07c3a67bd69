import type { Page } from '@playwright/test';
import { HOST, atRest, expect, test } from './support/test.ts';

/** Collects what a screen reader says from now on: changes in the live regions that the page already has. */
async function listen(page: Page): Promise<() => Promise<string>> {
  await atRest(page);
  const said = await page.evaluateHandle(() => {
    const texts: (string | null)[] = [];
    const changes = { characterData: true, childList: true, subtree: true };
    for (const region of document.querySelectorAll('[aria-live=polite], [role=status]')) {
      new MutationObserver(() => texts.push(region.textContent)).observe(region, changes);
    }
    return texts;
  });
  return () => said.evaluate((texts) => texts.join(' '));
}

test('a screen reader says the title of each page of the app', async ({ customer, page }) => {
  await customer.signIn('maria.bellincioni');
  const said = await listen(page);
  await page.getByRole('link', { name: 'Vedi tutte: Bollette da pagare' }).click();
  await expect.poll(said).toContain('Bollette');
});

test('a screen reader says the opened part of a request, and the name of a chosen file', async ({
  customer,
  page,
}) => {
  const inputs = encodeURIComponent('{"idMotiviReclamoConfig":322}');
  await customer.signIn('maria.bellincioni', `${HOST}/zel-nuovo-reclamo?inputs=${inputs}`);
  await page.getByRole('button', { name: 'Apri richiesta' }).click();
  await page.getByRole('button', { name: 'Sopralluogo' }).click();
  await page.getByRole('button', { name: 'AVANTI' }).click();
  await expect(page.getByRole('button', { name: 'Allegati' })).toBeFocused();

  await page.getByRole('button', { name: 'Caricamenti' }).click();
  const said = await listen(page);
  await page
    .getByLabel("Aggiungi documento Documento d'identità")
    .setInputFiles({ name: 'carta.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });
  await expect.poll(said).toContain('carta.pdf');
});

test('a screen reader says how many rows a table has after a change of its filters', async ({
  customer,
  page,
}) => {
  const apply = async (count: string) => {
    const said = await listen(page);
    await page.getByRole('button', { name: 'Applica filtri' }).click();
    await expect.poll(said).toContain(count);
  };
  await customer.server.change('consumption', { pollsUntilDone: 1 });
  await customer.signIn('maria.bellincioni', '/3');
  await expect(page.locator('qor-chart')).toContainText('Consumi fatturati');
  await page.getByRole('button', { name: 'Filtri' }).click();
  await apply('Consumi caricati: ');

  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-misure-elettriche-container' }).click();
  await page.locator('zel-dati-curve tbody').getByRole('checkbox').click();
  await apply('Elementi: ');
});

test('a screen reader says that a search has found nothing', async ({ customer, page }) => {
  const search = async (field: string, answer: string) => {
    const said = await listen(page);
    await page.getByLabel(field).fill('zzz');
    await expect.poll(said).toContain(answer);
  };
  await customer.signIn('giulia.conti', '/12');
  await page.getByRole('button', { name: 'Seleziona la sede di fornitura' }).click();
  await search('Cerca una fornitura', 'Nessun elemento trovato.');

  await customer.signIn('giulia.conti', '/select-anagrafica');
  await search('Digita per cercare...', 'Nessun elemento trovato.');

  await customer.signIn('giulia.conti');
  await page.getByRole('button', { name: 'Inserisci lettura' }).click();
  await page.getByRole('combobox', { name: 'Fornitura' }).press('Enter');
  await search('Cerca', 'Nessun risultato');
});
