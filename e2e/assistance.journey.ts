import type { Page } from '@playwright/test';
import { expect, test } from './support/test.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const back = (page: Page) => button(page, 'Indietro').click();
const history = (page: Page) => page.getByRole('link', { name: 'Storico richieste' });

test('a customer sends a question, and finds it at the top of the request history', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni', '/4');
  await history(page).click();
  const rows = page.getByRole('listitem');
  await expect(rows).toHaveCount(4);
  await expect(rows.nth(1)).toContainText(
    /Nuovo contatore\s*#7003 del \d\d\/\d\d\/\d{4}\s*Stato: Aperta\s*\(Presa in carico\)/,
  );
  await customer.expectAccessible();
  await back(page);

  await expect(button(page, 'Cambia la carica mensile')).toBeVisible();
  await customer.expectAccessible();
  await button(page, 'Chiedi informazioni').click();
  await page.getByLabel('Oggetto').fill('Allaccio');
  await page.getByLabel('Descrizione').fill('Quanto costa?');
  await button(page, 'Invia').click();
  await expect(page.getByText('Richiesta inviata')).toBeVisible();
  await button(page, 'Chiudi').click();

  await history(page).click();
  await expect(rows.first()).toContainText(/Allaccio\s*#71\d\d del/);
  await rows.first().getByRole('button').click();
  await expect(page.getByText('Quanto costa?')).toBeVisible();
});

test('a customer attaches documents to a complaint, after the first upload has failed', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 40[04]/);
  await customer.signIn('maria.bellincioni', '/4');
  const reservations: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('v2/tickets/id')) {
      reservations.push(request.url());
    }
  });
  await button(page, 'Invia un reclamo').click();
  await page.getByLabel('Oggetto').fill('Corrente');
  await page.getByLabel('Descrizione').fill('Manca ogni notte');
  await page.getByRole('combobox', { name: 'Sedi' }).click();
  await page.getByRole('listbox').getByRole('option').first().click();
  await page.keyboard.press('Escape');
  await page.getByLabel('Data del guasto').fill('01/12/2026');
  await button(page, 'Invia').click();
  await expect(page.getByText('(download obbligatorio)')).toBeVisible();
  await customer.expectAccessible();

  const read = async () => {
    const download = page.waitForEvent('download');
    await button(page, 'Scarica allegato Modulo di reclamo').click();
    expect((await download).suggestedFilename()).toBe('allegato-107.pdf');
    await expect(page.getByText('(download obbligatorio)')).toBeHidden();
  };
  await read();

  const choose = (name: string) =>
    page
      .getByLabel("Carica documento Documento d'identità")
      .setInputFiles({ name, mimeType: 'application/pdf', buffer: Buffer.from('x') });
  await customer.server.fail('/documents', { status: 400, times: 1 });
  await choose('fronte.pdf');
  await expect(page.getByText('Il caricamento del file non è riuscito: riprova')).toBeVisible();
  await button(page, 'Invia').click();
  await expect(page.getByText('Richiesta inviata')).toBeHidden();
  await button(page, 'Chiudi').click();
  await button(page, 'Invia un reclamo').click();
  await expect(page.getByText('Da scegliere di nuovo: fronte.pdf')).toBeVisible();
  await read();
  await choose('fronte.pdf');
  await choose('retro.pdf');
  await expect(button(page, 'Scarica documento retro.pdf')).toBeEnabled();
  await button(page, 'Elimina documento retro.pdf').click();
  await expect(page.getByText('retro.pdf Eliminato')).toBeVisible();
  await button(page, 'Invia').click();
  await expect(page.getByText('Richiesta inviata')).toBeVisible();
  expect(reservations).toHaveLength(1);

  await page.getByRole('link', { name: 'Visualizza' }).click();
  await expect(page.getByText('fronte.pdf')).toBeVisible();
});

test('request types and the request history load with the next try after a failure', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await customer.server.fail('mobile-app', { status: 400, times: 1 });
  await customer.server.fail('tickets(', { status: 400, times: 1 });
  await customer.signIn('sara.greco', '/4');
  await expect(history(page)).toBeHidden();
  await button(page, 'Riprova').click();
  await history(page).click();
  await expect(page.getByText('Nessun ticket di assistenza')).toBeHidden();
  await button(page, 'Riprova').click();
  await expect(page.getByText('Nessun ticket di assistenza')).toBeVisible();
});
