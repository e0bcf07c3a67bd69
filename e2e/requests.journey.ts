import type { Page } from '@playwright/test';
import type { ReclamoResourceWithConfig } from '../vesk-common/src/lib/ticketing/models/reclamo.ts';
import { SMS_CODE } from '../stand-in/features/account.ts';
import type { StoredRequest } from '../stand-in/features/requests.ts';
import { Customer, HOST, expect, linkTo, test } from './support/test.ts';

const DRAFT = 10;
const OPEN = 1;

/** Reads from the server as the sample customer, without the page. */
async function ask(customer: Customer, path: string): Promise<never> {
  const { access_token } = await customer.server.logIn('maria.bellincioni');
  const reply = await customer.server.call('GET', `api/${path}`, undefined, access_token);
  return (reply as { data: never }).data;
}

const stored = (customer: Customer, id: number): Promise<ReclamoResourceWithConfig> =>
  ask(customer, `ticket/${id}`);

/** Opens a new request in its dialog. */
async function openNew(customer: Customer, idMotiviReclamoConfig: number): Promise<void> {
  const inputs = { idMotiviReclamoConfig, links: { baseSingoloReclamo: '/zel-singolo-reclamo' } };
  const query = encodeURIComponent(JSON.stringify(inputs));
  await customer.signIn('maria.bellincioni', `${HOST}/zel-nuovo-reclamo?inputs=${query}`);
  await customer.page.getByRole('button', { name: 'Apri richiesta' }).click();
}

async function openStored(customer: Customer, idReclamo: number): Promise<void> {
  const use = { type: '[Ticketing] Use', idReclamo, mode: 'local' };
  await customer.signIn('maria.bellincioni', linkTo(`${HOST}/zel-singolo-reclamo`, use));
}

const file = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });

test('a request type that web pages have no form for says so at once', async ({ customer, page }) => {
  await openNew(customer, 334);
  await expect(page.getByRole('alert')).toContainText('non si può inviare da questa pagina');
  await expect(page.getByRole('button', { name: 'INVIA' })).toBeHidden();
  await expect(page.getByLabel('Descrizione')).toBeHidden();
  await customer.expectAccessible();
});

test('a draft that web pages have no form for can’t be sent there', async ({ customer, page }) => {
  const { all } = (await customer.server.change('reclami', {})) as { all: StoredRequest[] };
  const changed = all.map((one) =>
    one.idreclamo === 7004 ? { ...one, idmotivoReclamo: 35, aidFields: { FasciaTaglia: 50 } } : one,
  );
  await customer.server.change('reclami', { all: changed });
  await openStored(customer, 7004);
  await expect(page.getByRole('alert')).toContainText('non si può inviare da questa pagina');
  await expect(page.getByRole('button', { name: 'INVIA' })).toBeHidden();
});

test('each step of a request scrolls into view on a small phone', async ({ customer, page }) => {
  await page.setViewportSize({ width: 360, height: 560 });
  await openNew(customer, 322);
  const next = page.getByRole('button', { name: 'AVANTI' });
  const day = page.getByRole('textbox', { name: 'Data del guasto' });
  await next.click();
  await expect(page.getByText('Specificare 1 indirizzo.')).toBeVisible();
  await page.getByRole('button', { name: 'Guasto', exact: true }).click();
  await next.click();
  await expect(day).toBeFocused();
  await page.getByRole('button', { name: 'Indirizzi e punti di prelievo inerenti' }).click();
  await page.getByRole('combobox', { name: 'Indirizzi o punti di prelievo' }).press('ArrowDown');
  await page.getByRole('option', { name: /IT001E48271635/ }).click();
  await page.keyboard.press('Escape');
  await next.click();
  await expect(day).toBeInViewport({ ratio: 1 });
});

test('a request is sent only after its documents are uploaded, and keeps its values when an upload fails', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 500/);
  await openNew(customer, 322);
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const next = () => press('AVANTI');
  await expect(page.getByText('Nuova richiesta')).toBeVisible();
  await next();
  await expect(page.getByText('Specificare 1 indirizzo.')).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('combobox', { name: 'Indirizzi o punti di prelievo' }).press('ArrowDown');
  await page.getByRole('option', { name: /IT001E48271635/ }).click();
  await page.keyboard.press('Escape');
  // The second click doesn't count for the next section.
  await page.getByRole('button', { name: 'AVANTI' }).dblclick();
  await page.getByRole('textbox', { name: 'Data del guasto' }).click();
  await expect(page.getByRole('dialog', { name: 'Data del guasto' })).toBeVisible();
  await expect(page.getByText('Campo obbligatorio')).toBeHidden();
  await page.keyboard.type('01/12/2026');
  await expect(page.getByRole('textbox', { name: 'Data del guasto' })).toHaveValue('01/12/2026');
  await next();
  await next();

  await press('INVIA');
  await expect(page.getByText("È necessario specificare l'oggetto della richiesta.")).toBeVisible();
  await expect(page.getByText('È necessario specificare la descrizione della richiesta.')).toBeVisible();
  await page.getByLabel('Oggetto della richiesta').fill('Manca la corrente');
  await page.getByLabel('Descrizione').fill('Ogni notte, tra le 2 e le 3.');
  const download = page.waitForEvent('download');
  await press('Scarica allegato Modulo di reclamo');
  await download;
  await press('INVIA');
  await expect(page.getByText('(documento obbligatorio)')).toBeVisible();
  await customer.expectAccessible();
  const picker = page.getByLabel("Aggiungi documento Documento d'identità");
  await picker.setInputFiles(file('carta.docx'));
  await expect(page.getByText("Il formato del file che hai selezionato non e' valido.")).toBeVisible();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('listitem').filter({ hasText: "Documento d'identità" }).click();
  await (await chooser).setFiles(file('carta.pdf'));

  await customer.server.fail('ticket/document', { status: 500, times: 1 });
  await press('INVIA');
  await expect(page.getByText('Errore imprevisto')).toBeVisible();
  await expect(page.getByText('scegli un file più piccolo.')).toBeInViewport();
  await page.reload();
  await press('Apri richiesta');
  await expect(page.getByLabel('Descrizione')).toHaveValue('Ogni notte, tra le 2 e le 3.');
  const { all } = (await customer.server.change('reclami', {})) as { all: StoredRequest[] };
  const { idreclamo: id, idstatoReclamo } = all.at(-1)!;
  expect(idstatoReclamo).toBe(DRAFT);
  await press('Caricamenti');
  await expect(page.getByText('Da scegliere di nuovo: carta.pdf')).toBeVisible();
  await picker.setInputFiles(file('carta.pdf'));
  await press('Allegati');
  const again = page.waitForEvent('download');
  await press('Scarica allegato Modulo di reclamo');
  await again;

  await press('INVIA');
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
  const sent = await stored(customer, id);
  expect(sent.reclamo).toMatchObject({ idstatoReclamo: OPEN, motivoReclamo: 'Manca la corrente' });
  expect(sent.aidFields).toMatchObject({ DataGuasto: '2026-12-01T00:00:00' });
  expect(sent.motiviReclamoDocumentiLog?.map((log) => log.documentDefinitionLog.userDocumentName)).toEqual([
    'carta.pdf',
  ]);
  await page.getByRole('link', { name: 'VISUALIZZA' }).click();
  await expect(page.getByText("[Documento d'identità] carta.pdf")).toBeVisible();
  await expect(page.getByRole('button', { name: 'INVIA' })).toHaveCount(0);
  await customer.expectAccessible();
});

/** Fills in a request that requires a code. */
async function writeAboutInvoice(customer: Customer): Promise<void> {
  const { page } = customer;
  await customer.server.change('moduli', { 'fen-hvx-x-014': true });
  await openNew(customer, 321);
  await page.getByLabel('Oggetto della richiesta').fill('Importo troppo alto');
  await page.getByLabel('Descrizione').fill('È il doppio di febbraio.');
  await page.getByRole('combobox', { name: 'Fatture' }).press('ArrowDown');
  await page
    .getByRole('option', { name: /^FATT. N°/ })
    .first()
    .click();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'AVANTI' }).click();
}

test('a customer without a mobile number is told that a request with a code can’t be sent', async ({
  customer,
  page,
}) => {
  const { maria } = (await customer.server.change('people', {})) as { maria: object };
  await customer.server.change('people', { maria: { ...maria, cellulare: null } });
  await writeAboutInvoice(customer);
  await page.getByRole('button', { name: 'INVIA' }).click();
  const refusal = page.getByRole('dialog', {
    name: 'Non è possibile procedere senza numero di telefono',
  });
  await expect(refusal).toBeVisible();
  await customer.expectAccessible();
  await refusal.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByLabel('Descrizione')).toHaveValue('È il doppio di febbraio.');
});

test('a request that requires a code is sent after the customer enters the code from the SMS', async ({
  customer,
  page,
}) => {
  await writeAboutInvoice(customer);
  const send = page.getByRole('button', { name: 'INVIA' });
  const code = page.getByRole('dialog', { name: 'Verifica SMS' });
  await send.click();
  await code.getByRole('textbox').fill('000000');
  await code.getByRole('button', { name: 'Verifica' }).click();
  await expect(code.getByText('Codice non corretto')).toBeVisible();
  await code.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Nuova richiesta')).toBeVisible();

  await send.click();
  await code.getByRole('textbox').fill(SMS_CODE);
  await code.getByRole('button', { name: 'Verifica' }).click();
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
});

test('a stored request shows its values, and a draft can be changed and sent', async ({ customer, page }) => {
  await openStored(customer, 7002);
  await expect(page.getByText('Aperta.')).toBeVisible();
  await expect(page.getByLabel('Oggetto')).toHaveValue('Manca la corrente di notte');
  await expect(page.getByLabel('Oggetto')).not.toBeEditable();
  await page.getByRole('button', { name: 'Guasto' }).click();
  await expect(page.getByLabel('Data del guasto')).toHaveValue(/\d\d\/\d\d\/\d{4}/);
  await expect(page.getByText('SI', { exact: true })).toBeVisible();
  await customer.expectAccessible();

  await openStored(customer, 7004);
  await expect(page.getByText('In bozza.')).toBeVisible();
  await page.getByLabel('Descrizione').fill('Vorrei passare a 6 kW.');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
  expect((await stored(customer, 7004)).reclamo).toMatchObject({
    idstatoReclamo: OPEN,
    dettagli: 'Vorrei passare a 6 kW.',
  });

  await openStored(customer, 7001);
  await expect(page.getByText('La lettura era stimata.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'INVIA' })).toHaveCount(0);
});

test('a request with a form of its own keeps its values when its dialog is closed, and sends them', async ({
  customer,
  page,
}) => {
  await openNew(customer, 331);
  const send = page.getByRole('button', { name: 'INVIA' });
  const email = page.getByLabel('Email', { exact: true });
  await send.click();
  await expect(email).toBeFocused();
  await email.fill('maria@');

  await page.getByRole('button', { name: 'Chiudi', exact: true }).click();
  await page.getByRole('button', { name: 'Apri richiesta' }).click();
  await expect(email).toHaveValue('maria@');
  await customer.expectAccessible();
  await email.fill('maria@example.it');
  await send.click();
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
  await page.getByRole('link', { name: 'VISUALIZZA' }).click();
  const id = Number((await page.getByText('Riferimento #').textContent())?.match(/#(\d+)/)?.[1]);
  expect(Object.values((await stored(customer, id)).aidFields ?? {})).toContain('maria@example.it');
});

/** Fills in a request for direct debit. The server checks its IBAN only after a call of the returned function. */
async function fillInBank(customer: Customer, page: Page): Promise<() => void> {
  await page.setViewportSize({ width: 1280, height: 900 });
  const answer = await customer.holdBack('**/banche/check-iban*');
  await openNew(customer, 332);
  const chooseFirst = async (list: string) => {
    await page.getByRole('combobox', { name: list }).press('ArrowDown');
    await page.getByRole('option').first().click();
    await page.keyboard.press('Escape');
  };
  await chooseFirst('Sede da associare');
  await chooseFirst('Modalità di pagamento');
  await chooseFirst('Intestatario del conto corrente');
  await page.getByLabel('Luogo di sottoscrizione del mandato').fill('Carpi');
  await page.getByLabel('IBAN').fill('IT60X0542811101000000123456');
  return answer;
}

test('a request can’t be changed after "INVIA" while it is checked', async ({ customer, page }) => {
  const answer = await fillInBank(customer, page);
  const place = page.getByLabel('Luogo di sottoscrizione del mandato');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByRole('button', { name: '…STO SALVANDO' })).toBeDisabled();
  await expect(page.getByRole('button', { name: 'SALVA BOZZA' })).toBeDisabled();
  await place.focus();
  await page.keyboard.type(' Anzi');
  await expect(place).toHaveValue('Carpi');
  answer();
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
});

test('a request is sent though the check of its IBAN gets no answer', async ({ customer, page }) => {
  await page.clock.install();
  await fillInBank(customer, page);
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByRole('button', { name: '…STO SALVANDO' })).toBeDisabled();
  await page.clock.runFor(61_000);
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
});

test('a list that gets no answer says so, and loads when the customer presses "Riprova"', async ({
  customer,
  page,
}) => {
  await page.clock.install();
  let isSilent = true;
  // The route has to stay, because calls without an answer continue once it is removed.
  await page.route('**/lookup/tipo-indirizzi', async (route) => {
    if (!isSilent) {
      await route.fallback();
    }
  });
  const asked = page.waitForRequest('**/lookup/tipo-indirizzi');
  await openNew(customer, 333);
  await asked;
  await page.getByRole('combobox', { name: 'Tipo indirizzo' }).press('ArrowDown');
  await expect(page.getByText('Ricerca in corso…')).toBeVisible();
  await page.clock.fastForward(60_000);
  await expect(page.getByText('Si è verificato un errore inatteso')).toBeVisible();
  await customer.expectAccessible('tipo-indirizzi');
  // The app repeats a failed call ten seconds later. The clock stops before that, so the next call comes from the
  // customer's press.
  let hasFailed = false;
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
  page.on('requestfailed', (call) => (hasFailed ||= call.url().includes('tipo-indirizzi')));
  await expect(async () => {
    await page.clock.runFor(1000);
    expect(hasFailed).toBe(true);
  }).toPass({ intervals: [0] });
  isSilent = false;
  const repeated = page.waitForRequest('**/lookup/tipo-indirizzi');
  await page.getByRole('button', { name: 'Riprova' }).click();
  await repeated;
  await page.clock.resume();
  await page.getByRole('option').first().click();
});

test('a customer who closes a request while it is checked is told that it was not sent', async ({
  customer,
  page,
}) => {
  await fillInBank(customer, page);
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByRole('button', { name: '…STO SALVANDO' })).toBeDisabled();
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByRole('dialog', { name: 'Invio interrotto' })).toContainText(
    'La richiesta non è stata inviata.',
  );
});

test('a request arrives though the customer closes its dialog while it is sent', async ({
  customer,
  page,
}) => {
  const answer = await customer.holdBack('**/api/ticket');
  await openNew(customer, 319);
  await page.getByLabel('Oggetto della richiesta').fill('Orari');
  await page.getByLabel('Descrizione').fill('Quando siete aperti?');
  const creation = page.waitForRequest('**/api/ticket');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await creation;
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  answer();
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
});

test('a draft that was sent in another tab is reported, and the next new request is empty', async ({
  customer,
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await openNew(customer, 319);
  await page.getByLabel('Oggetto della richiesta').fill('Orari');
  await page.getByLabel('Descrizione').fill('Quando siete aperti?');
  await page.getByRole('button', { name: 'SALVA BOZZA' }).click();
  const id = Number((await page.getByText('Riferimento #').textContent())?.match(/#(\d+)/)?.[1]);
  const other = new Customer(await page.context().newPage(), customer.server);
  await openStored(other, id);
  await other.page.getByLabel('Descrizione').fill('Quando siete aperti ad agosto?');
  await other.page.getByRole('button', { name: 'INVIA' }).click();
  await expect(other.page.getByText('Richiesta inviata!')).toBeVisible();

  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByText(`La richiesta #${id} era già arrivata.`)).toBeVisible();
  await page.getByRole('button', { name: 'ELIMINA' }).click();
  await expect(page.getByText('Quello che avevi scritto è stato eliminato.')).toBeVisible();
  await openNew(customer, 319);
  await expect(page.getByLabel('Descrizione')).toHaveValue('');
});

test('two photos with the same name both arrive, after the upload of the second one failed once', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 413/);
  let uploads = 0;
  await page.route('**/ticket/document?*', (route) =>
    ++uploads === 2 ? route.fulfill({ status: 413 }) : route.fallback(),
  );
  await openStored(customer, 7002);
  await page.getByRole('button', { name: 'Caricamenti' }).click();
  const picker = page.getByLabel("Aggiungi documento Documento d'identità");
  for (const side of ['front', 'the back']) {
    await picker.setInputFiles({ name: 'image.jpeg', mimeType: 'image/jpeg', buffer: Buffer.from(side) });
  }
  const send = page.getByRole('button', { name: 'INVIA' });
  await send.click();
  await expect(page.getByText('Errore imprevisto')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('scegli un file più piccolo')).toBeInViewport();
  await customer.expectAccessible();
  await send.click();
  await expect(page.getByText('Richiesta inviata!')).toBeVisible();
  expect(uploads).toBe(3);
  const { motiviReclamoDocumentiLog: documents } = await stored(customer, 7002);
  expect(documents?.map((log) => log.documentDefinitionLog.userDocumentName)).toEqual([
    'image.jpg',
    'image.jpg',
  ]);
});
