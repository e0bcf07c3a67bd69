import type { Page } from '@playwright/test';
import { HOST, atRest, expect, test } from './support/test.ts';

const METER = 'Valore Contatore';

async function openForm(page: Page) {
  await page.getByRole('button', { name: 'Inserisci lettura' }).click();
  return page.getByRole('dialog');
}

/** Opens the history of the gas meter and returns its newest reading. */
async function newestReading(page: Page) {
  await page.getByRole('link', { name: 'Vedi tutte: Autoletture Gas' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Storico Autoletture' })).toBeVisible();
  await page.getByRole('combobox', { name: 'Fornitura' }).click();
  await page.getByRole('option', { name: /Garibaldi/ }).click();
  await expect(page.getByRole('combobox', { name: 'Fornitura' })).toContainText('PDR: 0308');
  return page.getByRole('row').nth(1);
}

test('a customer sends a reading of the gas meter, and finds it in the history', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/400/);
  await customer.signIn('maria.bellincioni');
  await expect(await newestReading(page)).toContainText('4.312');
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Indietro' }).click();

  const dialog = await openForm(page);
  await expect(dialog.getByRole('combobox', { name: 'Fornitura' })).toHaveText(
    /Via Giuseppe Garibaldi 145\/B/,
  );
  await expect(dialog.getByRole('row')).toHaveCount(3);
  for (const [value, message] of [
    ['', 'Inserisci il valore di lettura'],
    ['12.5', 'Il valore di lettura non è valido'],
    ['100000', 'Il valore massimo di lettura inseribile è 99999'],
    ['4209', "Il valore di lettura è inferiore all'ultima lettura eseguita"],
  ]) {
    await dialog.getByLabel(METER).fill(value);
    await dialog.getByRole('button', { name: 'INVIA' }).click();
    await expect(dialog.getByText(message, { exact: true })).toBeVisible();
    await expect(dialog.getByText('Inserisci solo i numeri a sfondo nero sul tuo contatore')).toBeVisible();
  }
  await customer.expectAccessible();

  const answer = await customer.holdBack('**/lettura/gas/save');
  await dialog.getByLabel(METER).fill('4331');
  // The form sends at most one reading a second.
  await page.waitForTimeout(1000);
  await dialog.getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog.getByRole('button', { name: '…STO SALVANDO' })).toBeDisabled();
  answer();
  await expect(dialog.getByText('Apparirà nello storico fra qualche minuto')).toBeVisible();
  await customer.expectAccessible();
  await dialog.getByRole('button', { name: 'CHIUDI' }).click();

  await expect(page.getByText('Non è ancora possibile inserire una lettura.')).toBeVisible();
  const newest = await newestReading(page);
  await expect(newest).toContainText('4.331');
  await expect(newest).toContainText('Autolettura');
});

test('a customer looks into earlier readings before sending the new one', async ({ page, customer }) => {
  const column = (fieldRef: string, view: number) => ({ fieldRef, searchable: true, xsmallView: view });
  const tableConfig = { columns: [column('data', 1), column('lettura', 1), column('origineDati', 2)] };
  const inputs = encodeURIComponent(JSON.stringify({ letturePrecedenti: 3, tableConfig }));
  await customer.signIn('maria.bellincioni', `${HOST}/zel-inserimento-lettura?inputs=${inputs}`);
  const dialog = await openForm(page);
  await dialog.getByLabel(METER).fill('4331');
  await dialog.getByRole('button', { name: 'Dettagli' }).first().click();
  await expect(dialog.getByText('Origine Dati')).toBeVisible();
  await dialog.getByRole('button', { name: 'Cerca' }).click();
  await page.keyboard.type('4.312');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('button', { name: 'Dettagli' })).toHaveCount(1);
  await page.keyboard.press('Escape');
  await expect(dialog.getByRole('button', { name: 'Dettagli' })).toHaveCount(3);
  await expect(dialog.getByRole('button', { name: 'Cerca' })).toBeFocused();
  await atRest(page);
  await expect(dialog.getByLabel(METER)).toHaveValue('4331');
});

test('a building administrator searches a supply, and sends its reading again after the server failed', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/500/);
  await customer.signIn('giulia.conti');
  const dialog = await openForm(page);
  await expect(dialog.getByRole('button', { name: 'INVIA' })).toBeDisabled();
  await dialog.getByRole('combobox', { name: 'Fornitura' }).focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('combobox', { name: 'Cerca' })).toBeFocused();
  await page.keyboard.type('mille 12');
  await expect(page.getByRole('option')).toHaveCount(2);
  await customer.expectAccessible();
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('combobox', { name: 'Fornitura' })).toHaveText(
    /Via Dei Mille 120.*PDR: 0308/,
  );

  await customer.server.fail('lettura/gas/save', { status: 500, times: 1 });
  await dialog.getByLabel(METER).fill('4400');
  await dialog.getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog.getByText('Non sappiamo se la lettura è stata salvata')).toBeVisible();
  await customer.expectAccessible();
  await dialog.getByRole('button', { name: 'Riprova' }).click();
  await expect(dialog.getByLabel(METER)).toHaveValue('4400');
  await dialog.getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog.getByText('Lettura inserita')).toBeVisible();
});

test('the dialog of a reading stays open while it is saved, and then the supply accepts no other reading', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni');
  await page.getByRole('button', { name: 'Scheda successiva: Le tue forniture' }).click();
  await page.getByRole('button', { name: /PDR: 03081000518832/ }).click();
  const dialog = await openForm(page);
  await dialog.getByLabel(METER).fill('4331');
  await dialog.getByLabel('Data lettura').click();
  await page.getByRole('grid').getByRole('button', { disabled: false }).first().click();
  const day = await dialog.getByLabel('Data lettura').inputValue();
  const answer = await customer.holdBack('**/lettura/gas/save');
  await dialog.getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog.getByRole('button', { name: '…STO SALVANDO' })).toBeVisible();
  await page.keyboard.press('Escape');
  await page.goBack();
  answer();
  await dialog.getByRole('button', { name: 'CHIUDI' }).click();
  await expect(page.getByText('Il periodo per inserire la lettura è chiuso.')).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('link', { name: 'Vedi tutte: Ultima Lettura' }).click();
  await expect(page.getByRole('row').nth(1)).toContainText(day.replace('/20', '/'));
});

test('a supply whose reading was sent from another phone refuses a second one, and no longer offers the form', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/400/);
  await customer.signIn('maria.bellincioni');
  const dialog = await openForm(page);
  await dialog.getByLabel(METER).fill('4335');
  const { all } = (await customer.server.change('contratti', {})) as { all: object[] };
  await customer.server.change('contratti', {
    all: all.map((line) => ({ ...line, canInsertLettura: false })),
  });
  await dialog.getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog.getByText('La lettura non è stata salvata')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Non è ancora possibile inserire una lettura.')).toBeVisible();
});

test('the form for readings opens with the next try after its script failed to load, and the new reading shows', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await customer.signIn('maria.bellincioni', '/20');
  await page.getByRole('button', { name: /Garibaldi.*0308/ }).click();
  const last = page.getByText('4.312');
  await expect(last).toBeVisible();
  await page.getByRole('button', { name: 'Inserisci lettura' }).waitFor();
  await atRest(page);
  await page.route('**/*.js', (route) => route.abort());
  await page.getByRole('button', { name: 'Inserisci lettura' }).click();
  // The chart above it may show a "Riprova" of its own.
  const again = page.locator('zel-inserimento-lettura').getByRole('button', { name: 'Riprova' });
  await expect(again).toBeVisible();
  await customer.expectAccessible();
  await page.unroute('**/*.js');
  await again.click();

  const dialog = page.getByRole('dialog');
  await dialog.getByLabel(METER).fill('4331');
  await dialog.getByRole('button', { name: 'INVIA' }).click();
  await dialog.getByRole('button', { name: 'CHIUDI' }).click();
  await expect(again).toBeHidden();
  await expect(page.getByText('4.331')).toBeVisible();
  await expect(last).toBeHidden();
});

test('a customer who sends several readings on a web page sends each one for the supply in the form', async ({
  page,
  customer,
}) => {
  const inputs = encodeURIComponent(JSON.stringify({ useModal: false }));
  await customer.signIn('giulia.conti', `${HOST}/zel-inserimento-lettura?inputs=${inputs}`);
  const supply = page.getByRole('combobox', { name: 'Fornitura' });
  const meter = page.getByLabel(METER);
  const send = page.getByRole('button', { name: 'INVIA' });
  const sendFor = async (address: string, value: string) => {
    await supply.press('Enter');
    await page.getByRole('combobox', { name: 'Cerca' }).fill(address);
    await page.getByRole('option', { name: address }).first().click();
    await meter.fill(value);
    const sent = page.waitForRequest('**/lettura/gas/save');
    await send.click();
    return (await sent).postDataJSON();
  };
  const first = await sendFor('Mille 77', '4400');
  await page.getByRole('button', { name: 'CHIUDI' }).click();

  // The first supply accepts no other reading.
  await expect(supply).not.toContainText('Mille');
  await expect(meter).toHaveValue('');
  await expect(send).toBeDisabled();
  const second = await sendFor('Mille 88', '4500');
  expect(second.idRigaContratto).not.toBe(first.idRigaContratto);
  await expect(page.getByText('Lettura inserita')).toBeVisible();
});
