/*
 * Downloads documents one by one and as an archive, and filters their list. `choose` operates the
 * filter fields for both layouts, and a download is judged by the file name it suggests. Two tests
 * hold back the list of files while a filter changes again, so that the answer to an outdated
 * choice arrives late and must not decide what is shown. Failures are set on the server, then
 * healed or limited to one call, before the customer tries again.
 */
import type { Page } from '@playwright/test';
import { HOST, expect, test } from './support/test.ts';

/**
 * Opens a field and clicks its options in turn. A field for several choices stays open, so callers
 * press Escape after it. Clicking an option that is already chosen takes it away.
 */
const choose = async (page: Page, field: string, ...choices: string[]) => {
  await page.getByRole('combobox', { name: field }).click();
  for (const choice of choices) {
    await page.getByRole('option', { name: choice, exact: true }).click();
  }
};

test('a customer downloads a document for all customers, and one of a second customer record', async ({
  page,
  customer,
}) => {
  await customer.signIn('luca.moretti');
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'Documenti' }).click();
  // No number stands between 'Identificativo Anagrafica :' and the download button, because this
  // document belongs to no single customer record.
  await expect(page.getByRole('listitem').first()).toContainText(
    /Guida alla bolletta\s*Categoria: Guide\s*Data: \d\d\/\d\d\/\d{4}\s*Identificativo Anagrafica :\s*download/,
  );
  await customer.expectAccessible();

  let tokens = 0;
  // Adds 1 for each request for a token and 0 for others, since `Number` turns true into 1.
  page.on('request', (request) => (tokens += Number(request.url().includes('auth-operation-token'))));
  // The document without a record is requested with 1004, the other with the record named in its
  // row, 1041.
  for (const [row, record, file] of [
    ['Guida alla bolletta', 1004, 'Guida alla bolletta.pdf'],
    [/Certificazione.*1041/, 1041, 'Certificazione consumi.pdf'],
  ] as const) {
    const asked = page.waitForRequest(`**/download-center/download?idAnagrafica=${record}&permissionToken=*`);
    const download = page.waitForEvent('download');
    // A double click must count as one download. Two documents therefore need two tokens, as
    // checked after the loop, not four.
    await page.getByRole('button', { name: row }).dblclick();
    await asked;
    expect((await download).suggestedFilename()).toBe(file);
  }
  expect(tokens).toBe(2);

  customer.expectedErrors.push(/ERR_INTERNET_DISCONNECTED/);
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Modulo reclami' }).click();
  await expect(page.getByRole('dialog', { name: 'Il server non risponde' })).toBeVisible();
});

test('a customer filters documents, and loads them again after a failure', async ({ page, customer }) => {
  customer.expectedErrors.push(/status of (403|500)/);
  // Without `times` this failure lasts until `heal` is called, however often the page asks.
  await customer.server.fail('download-center/files', { status: 500 });
  await customer.signIn('maria.bellincioni', '/28');
  const retry = page.getByRole('link', { name: 'Riprova' });
  await expect(retry).toBeVisible();
  await customer.server.heal();
  await retry.click();
  const rows = page.getByRole('listitem');
  await expect(rows.first()).toBeVisible();

  // The second category is chosen while the documents of the first one load.
  const answer = await customer.holdBack('**/download-center/files');
  // Each click changes the filter at once, so the second choice overtakes the answer to the first.
  await choose(page, 'Categorie', 'Guide', 'Bonus e agevolazioni');
  await page.keyboard.press('Escape');
  answer();
  // A list of patterns demands exactly these rows in this order, so both categories must count.
  await expect(rows).toHaveText([/^\s*article\s*Guida alla bolletta/, /Bonus sociale/]);

  await customer.server.fail('"SEGMENT"', { status: 403, times: 1 });
  await choose(page, 'Periodo', 'Ultima settimana');
  await expect(page.getByText('Si è verificato un errore inatteso')).toBeVisible();
  // A failure must not be taken for a search without results.
  await expect(page.getByText('Nessun documento trovato')).toBeHidden();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(rows).toHaveText([/Bonus sociale/]);

  // This second click removes the category and leaves only 'Guide'. The last week held just 'Bonus
  // sociale', so nothing remains.
  await choose(page, 'Categorie', 'Bonus e agevolazioni');
  await page.keyboard.press('Escape');
  await expect(page.getByText('Nessun documento trovato')).toBeVisible();
});

test.describe('on the retailer’s site', () => {
  test.use({ viewport: { width: 1280, height: 900 } });

  test('a customer with several records downloads several documents in one archive', async ({
    page,
    customer,
  }) => {
    await customer.signIn('giulia.conti', HOST);
    await page.getByRole('link', { name: 'zel-elenco-downloads' }).click();
    // Limited to the body of the table, so that its heading isn't counted as a row.
    const rows = page.locator('tbody').getByRole('row');
    await choose(page, 'Categorie', 'Comunicazioni', 'Guide');
    await page.keyboard.press('Escape');
    await choose(page, 'Periodo', 'Ultima settimana');
    // Five rows and no guide, although 'Guide' is chosen too: the period applies together with the
    // categories.
    await expect(rows).toHaveText(
      ['STUDIO CONTI', 'AURORA', 'VIA VERDI', 'LE QUERCE', 'ROSSI'].map(
        (name) => new RegExp(`Comunicazioni.*${name}`),
      ),
    );

    // Leaves out the third and the fifth row, so the bar and the archive's name must both say 3.
    for (const row of [0, 1, 3]) {
      await rows.nth(row).getByRole('checkbox').click();
    }
    const bar = page.getByRole('toolbar', { name: 'Documenti selezionati' });
    await expect(bar).toContainText('3');
    await customer.expectAccessible();
    const download = page.waitForEvent('download');
    await bar.getByRole('button', { name: 'Scarica file selezionati' }).click();
    expect((await download).suggestedFilename()).toBe('Documenti (3).zip');

    // The button in a row fetches that document alone, even while three others are selected.
    const single = page.waitForEvent('download');
    await rows.nth(4).getByRole('button', { name: 'Scarica file' }).click();
    expect((await single).suggestedFilename()).toBe('Rinnovo condizioni economiche.pdf');

    // The second day is typed while the first one's documents load.
    const answer = await customer.holdBack('**/download-center/files');
    await page.getByLabel('Dal').fill('01.01.2000');
    await page.keyboard.press('Tab');
    await page.getByLabel('Al', { exact: true }).fill('01.01.2001');
    await page.keyboard.press('Enter');
    answer();
    // The selected documents are no longer in the list, so the selection must go with them.
    await expect(bar).toBeHidden();
    // Loading a new list must not take the focus from the field in which the customer is typing.
    await expect(page.getByLabel('Al', { exact: true })).toBeFocused();
    await expect(page.getByText('Nessun elemento trovato.')).toBeVisible();
  });
});
