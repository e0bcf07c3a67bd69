import { writeFile } from 'node:fs/promises';
import { type Page } from '@playwright/test';
import { HOST, expect, test } from './support/test.ts';

const POD = 'IT001E48271635';

/** A line as copied from a spreadsheet. It needs a day with 24 hours, and Sundays may have 23 or 25. */
function tableLine(pod: string): string {
  const day = new Date();
  do {
    day.setDate(day.getDate() + 1);
  } while (day.getDay() === 0);
  const date = day.toLocaleDateString('it', { day: '2-digit', month: '2-digit', year: 'numeric' });
  const weekday = day.toLocaleDateString('it', { weekday: 'long' });
  return [pod, 'Casa', date, weekday, ...Array<string>(24).fill('1.234,5')].join('\t');
}

async function chooseSite(page: Page): Promise<void> {
  await page.getByRole('combobox', { name: 'Sede di riferimento' }).press('Enter');
  await page.getByRole('option', { name: POD }).click();
}

/** Opens the history of sent forecasts, with their file names and mail addresses. */
async function openHistory(page: Page): Promise<void> {
  const columns = ['originalFileName', 'eMailNotifica'].map((fieldRef) => ({ fieldRef, largeView: 1 }));
  const tableConfig = { columns, actions: [{ actionRef: 'download', largeView: 1 }] };
  const inputs = encodeURIComponent(JSON.stringify({ tableConfig }));
  await page.goto(`${HOST}/zel-storico-previsioni-consumo?inputs=${inputs}`);
}

test.use({ viewport: { width: 1280, height: 900 } });

test('a customer downloads a template, and sends a forecast as pasted text', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-invio-previsioni-consumo' }).click();
  const download = page.getByRole('button', { name: 'Scarica template' });
  await download.click();
  await expect(page.getByText('È necessario selezionare una sede')).toBeVisible();
  await expect(page.getByText('È necessario selezionare un periodo')).toBeVisible();
  await customer.expectAccessible();

  await chooseSite(page);
  await page.getByRole('button', { name: 'Mese precedente' }).click();
  await page.getByRole('radio', { name: 'Template Tabellare' }).check();
  const template = page.waitForEvent('download');
  await download.click();
  expect((await template).suggestedFilename()).toBe('Previsioni consumo (table).xlsx');

  await page.getByRole('tab', { name: 'Carica testo' }).click();
  const table = page.getByRole('textbox', { name: 'Incolla qui...' });
  const send = page.getByRole('button', { name: 'Carica testo' });
  await table.fill(`POD\tSede\tData\n${tableLine(POD)}\n${tableLine('IT001E1')}`);
  await send.click();
  await expect(page.getByText('POD errato - riga 3')).toBeVisible();
  await customer.expectAccessible();
  await table.fill(tableLine(POD));
  await send.click();
  await expect(page.getByRole('heading', { name: 'La previsione è stata caricata!' })).toBeVisible();
  await page.getByRole('button', { name: 'Carica nuovamente' }).click();
  await expect(table).toHaveValue('');

  await openHistory(page);
  const newest = page.getByRole('row').nth(1);
  await expect(newest).toContainText('Tabella.xlsx');
  await customer.expectAccessible();
  const sent = page.waitForEvent('download');
  await newest.getByRole('button', { name: 'Scarica file' }).click();
  expect((await sent).suggestedFilename()).toBe('Tabella.xlsx');
});

test('a customer sends a spreadsheet again after a refusal, and it arrives once', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-invio-previsioni-consumo' }).click();
  await chooseSite(page);
  await page.getByRole('tab', { name: 'Carica file' }).click();
  const send = page.getByRole('button', { name: 'Carica file' });
  const choose = (name: string) =>
    page.getByLabel('File', { exact: true }).setInputFiles({ name, mimeType: '', buffer: Buffer.from('1') });
  await choose('Previsioni.csv');
  await expect(page.getByText('Il formato del file non è tra quelli consentiti')).toBeVisible();
  await expect(send).toBeDisabled();

  await choose('Previsioni.XLSX');
  await page.getByRole('textbox', { name: 'E-mail aggiuntiva' }).fill('ufficio@example.it');
  await customer.server.fail('save-file', { status: 400, times: 1 });
  await send.click();
  await expect(page.getByText('Il caricamento della previsione non è andata a buon fine')).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('Previsioni.XLSX')).toBeVisible();
  await customer.server.heal();
  const answer = await customer.holdBack('**/save-file');
  await send.click();
  await send.click();
  // The form for texts isn't faded while the file is sent.
  await page.getByRole('tab', { name: 'Carica testo' }).click();
  await expect(page.locator('form').filter({ hasText: 'Incolla qui...' })).toHaveCSS('opacity', '1');
  await page.getByRole('tab', { name: 'Carica file' }).click();
  answer();
  await expect(page.getByRole('heading', { name: 'La previsione è stata caricata!' })).toBeVisible();
  await page.getByRole('button', { name: 'Carica nuovamente' }).click();
  await expect(send).toBeDisabled();

  await openHistory(page);
  const rows = page.getByRole('row').filter({ hasText: 'Previsioni.XLSX' });
  await expect(rows).toHaveCount(1);
  await expect(rows).toContainText('maria.bellincioni@example.it;ufficio@example.it');
});

test('a spreadsheet that was changed after the choice has to be chosen again', async ({
  page,
  customer,
}, testInfo) => {
  const file = testInfo.outputPath('Previsioni.xlsx');
  await writeFile(file, '1');
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-invio-previsioni-consumo' }).click();
  await chooseSite(page);
  await page.getByRole('tab', { name: 'Carica file' }).click();
  const [picker, send] = [
    page.getByLabel('File', { exact: true }),
    page.getByRole('button', { name: 'Carica file' }),
  ];
  await picker.setInputFiles(file);
  await writeFile(file, '12');
  await send.click();
  await expect(page.getByText('rimuovilo e sceglilo di nuovo')).toBeVisible();
  await page.getByRole('button', { name: 'Rimuovi documento Previsioni.xlsx' }).click();
  await picker.setInputFiles(file);
  await send.click();
  await expect(page.getByRole('heading', { name: 'La previsione è stata caricata!' })).toBeVisible();
});

test('a spreadsheet whose answer was lost is in the history', async ({ page, customer }) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-invio-previsioni-consumo' }).click();
  await chooseSite(page);
  await page.getByRole('tab', { name: 'Carica file' }).click();
  await page.route(
    '**/save-file',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await page
    .getByLabel('File', { exact: true })
    .setInputFiles({ name: 'Previsioni.xlsx', mimeType: '', buffer: Buffer.from('1') });
  await page.getByRole('button', { name: 'Carica file' }).click();
  await expect(page.getByText('Non sappiamo se la previsione è arrivata')).toBeVisible();
  await openHistory(page);
  await expect(page.getByRole('row').filter({ hasText: 'Previsioni.xlsx' })).toHaveCount(1);
});

test('a pasted table shows as valid only after its check, and a lost answer as an unknown outcome', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of (400|500)/);
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-invio-previsioni-consumo' }).click();
  await chooseSite(page);
  await page.getByRole('tab', { name: 'Carica testo' }).click();
  const table = page.getByRole('textbox', { name: 'Incolla qui...' });
  const field = page.locator('mat-form-field').filter({ has: table });
  await customer.server.fail('sedi(idsede');
  const answer = await customer.holdBack('**/graphql/**', 'sedi(idsede');
  await table.fill(tableLine('IT001E1'));
  await table.blur();
  await expect(field).toHaveClass(/ng-pending/);
  answer();
  await expect(field).toHaveClass(/ng-valid/);
  await expect(field).not.toHaveClass(/validated-async/);

  await customer.server.heal();
  await table.fill(tableLine(POD));
  await expect(field).toHaveClass(/ng-valid/);
  await expect(field).toHaveClass(/validated-async/);
  await customer.server.fail('save-text');
  await page.getByRole('button', { name: 'Carica testo' }).click();
  await expect(page.getByText('Non sappiamo se la previsione è arrivata')).toBeVisible();
  await customer.expectAccessible();

  await customer.server.heal();
  await customer.server.fail('save-text', { status: 400 });
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(table).toHaveValue(tableLine(POD));
  await page.getByRole('button', { name: 'Carica testo' }).click();
  await expect(page.getByText('Il caricamento della previsione non è andata a buon fine')).toBeVisible();
});

test('a customer without a power plant can’t send production forecasts, and sites load with the next try', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 403/);
  await customer.signIn('paolo.ferri', HOST);
  await customer.server.fail('isAutoproduttore', { status: 403, times: 1 });
  await page.getByRole('link', { name: 'zel-invio-previsioni-produzione' }).click();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByRole('combobox', { name: 'Sede di riferimento' })).toBeVisible();

  await customer.signIn('luca.moretti', `${HOST}/zel-invio-previsioni-produzione`);
  await expect(page.getByText("Per l'anagrafica selezionata non sono presenti sedi")).toBeVisible();
});
