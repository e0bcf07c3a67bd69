import type { Locator, Page } from '@playwright/test';
import { SMS_CODE } from '../stand-in/features/account.ts';
import type { StoredRequest } from '../stand-in/features/requests.ts';
import { Customer, atRest, expect, linkTo, test } from './support/test.ts';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function writeTexts(page: Page, oggetto: string, descrizione: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Oggetto' }).fill(oggetto);
  await page.getByRole('textbox', { name: 'Descrizione' }).fill(descrizione);
}

async function choose(page: Page, list: string, choice: RegExp): Promise<void> {
  await page.getByRole('combobox', { name: list }).press('ArrowDown');
  await page.getByRole('option', { name: choice }).first().click();
  await page.keyboard.press('Escape');
}

const file = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });

/** Fills in everything that a complaint requires. */
async function writeComplaint(page: Page): Promise<void> {
  await writeTexts(page, 'Manca la corrente', 'Ogni notte,\ntra le 2 e le 3.');
  await press(page, 'Azioni');
  await page.getByRole('menuitem', { name: 'Seleziona tutte', exact: true }).click();
  await page.getByRole('textbox', { name: 'Data del guasto' }).fill('01/12/2026');
  const download = page.waitForEvent('download');
  await tapRow(page, 'Modulo di reclamo');
  await download;
  await attach(page, 'carta.pdf');
}

/** Taps the middle of a document's row, beside its buttons. */
const tapRow = (page: Page, document: string) =>
  page.getByRole('listitem').filter({ hasText: document }).click();

async function chooseFile(page: Page, name: string, document = "Documento d'identità"): Promise<void> {
  const picker = page.waitForEvent('filechooser');
  await tapRow(page, document);
  await (await picker).setFiles(file(name));
}

async function attach(page: Page, name: string): Promise<void> {
  await chooseFile(page, name);
  await expect(page.getByRole('button', { name: `Scarica documento ${name}` })).toBeEnabled();
}

const DRAFT = 7004;

async function openDraft(customer: Customer): Promise<void> {
  const use = { idReclamo: DRAFT, mode: 'local', type: '[Ticketing] Use' };
  await customer.signIn('maria.bellincioni', linkTo('/4/5/6', use));
  await expect(customer.page.getByText('In bozza. Richiesta creata')).toBeVisible();
}

/** Changes the draft on the server, as another device does. */
async function changeDraft({ server }: Customer, changes: Partial<StoredRequest>): Promise<void> {
  const { all } = (await server.change('reclami', {})) as { all: StoredRequest[] };
  const changed = all.map((one) => (one.idreclamo === DRAFT ? { ...one, ...changes } : one));
  await server.change('reclami', { all: changed });
}

/** Makes the draft a complaint, which takes documents. */
const COMPLAINT = {
  idmotivoReclamo: 22,
  aidFields: { DATAGUASTO: '2026-12-01T00:00:00' },
  reclamiSedi: [{ idreclamo: DRAFT, idreclamiSede: 4, idsede: 7001 }],
};

/** A document on the server. Kind 8 is the identity card, 9 a photo. */
const stored = (documentDefinitionLogId: number, userDocumentName: string, idMotiviReclamoDocumenti = 8) => ({
  documentDefinitionLogId,
  idMotiviReclamoDocumenti,
  userDocumentName,
});

/** The server saves each change of a stored request, but its answer is lost. */
const loseSave = (page: Page) =>
  page.route('**/v2/tickets/*?*', async (route) => {
    if (route.request().method() !== 'POST') {
      return route.fallback();
    }
    await route.fetch();
    await route.abort();
  });

/** The app keeps texts on the device once the customer stops typing. */
const pause = (page: Page) => page.waitForTimeout(1000);

test('a request keeps its texts, sites and documents after a failed save and a reload, and is sent', async ({
  customer,
  page,
}) => {
  // The server has no request under the reserved id.
  customer.expectedErrors.push(/status of 500/, /status of 40[14]/);
  await customer.signIn('maria.bellincioni');
  await page.getByRole('link', { name: 'Assistenza' }).click();
  await press(page, 'Invia un reclamo');
  await press(page, 'Invia');
  await expect(page.getByText('Selezionare almeno un indirizzo')).toBeVisible();
  await customer.expectAccessible();

  await writeComplaint(page);
  // After a restart, the server knows only the refresh token.
  await customer.server.fail('/documents', { status: 401, times: 1 });
  await chooseFile(page, 'retro.pdf');
  const renewal = page.waitForRequest('**/refresh-token');
  await press(page, 'Riprova a caricare retro.pdf');
  await renewal;
  await expect(page.getByRole('button', { name: 'Scarica documento retro.pdf' })).toBeEnabled();

  await customer.server.fail('api/v2/tickets {', { status: 500, times: 1 });
  const answer = await customer.holdBack('**/v2/tickets?*');
  await press(page, 'Invia');
  await expect(page.getByRole('heading', { name: 'Salvataggio in corso...' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Chiudi' })).toHaveCount(0);
  await page.goBack();
  answer();
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata.')).toBeVisible();
  await customer.expectAccessible();
  await press(page, 'Riprova');
  await expect(page.getByRole('textbox', { name: 'Descrizione' })).toHaveValue(
    'Ogni notte,\ntra le 2 e le 3.',
  );
  await page.reload();
  await press(page, 'Invia un reclamo');
  await expect(page.getByRole('textbox', { name: 'Data del guasto' })).toHaveValue('01/12/2026');
  await expect(page.getByText('carta.pdf')).toBeVisible();
  const again = page.waitForEvent('download');
  await press(page, 'Scarica allegato Modulo di reclamo');
  await again;
  await expect(page.getByText('(download obbligatorio)')).toBeHidden();
  await press(page, 'Invia');
  await expect(page.getByRole('dialog', { name: 'Richiesta inviata' })).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('link', { name: 'Visualizza' }).click();
  await expect(page.getByText(/^Aperta. Richiesta creata .* Riferimento #\d+/)).toBeVisible();
  await expect(page.getByText('carta.pdf')).toBeVisible();
  await expect(page.getByText('01/12/2026')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Invia' })).toHaveCount(0);
  await customer.expectAccessible();
});

test('a request type that fails to load leaves the others usable, and loads with the next try', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 500/);
  const settings = '**/v2/tickets/new?idMotiviReclamoConfig=319&*';
  await page.route(settings, (route) => route.fulfill({ status: 500 }), { times: 1 });
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Invia un reclamo');
  await expect(page.getByRole('dialog', { name: 'Reclamo sulla fornitura' })).toBeVisible();
  await press(page, 'Chiudi');
  await press(page, 'Riprova');
  await expect(page.getByRole('button', { name: 'Riprova' })).toHaveCount(0);
  await customer.expectAccessible();
});

test('a draft whose answer was lost is sent only once when the customer tries again', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await customer.signIn(
    'maria.bellincioni',
    linkTo('/4/5/6', { idReclamo: 7004, mode: 'local', type: '[Ticketing] Use' }),
  );
  await expect(page.getByText('In bozza. Richiesta creata')).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('textbox', { name: 'Descrizione' }).fill('Vorrei passare a 6 kW.');

  let sent = 0;
  await page.route('**/v2/tickets/7004?*', async (route) => {
    if (route.request().method() !== 'POST') {
      return route.fallback();
    }
    sent++;
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Invia');
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata.')).toBeVisible();
  await press(page, 'Riprova');
  await press(page, 'Invia');
  await expect(page.getByRole('heading', { name: 'Richiesta inviata' })).toBeVisible();
  expect(sent).toBe(1);
});

test('a sent draft shows that it was sent until the customer leaves the page', async ({ customer, page }) => {
  await openDraft(customer);
  await page.getByRole('textbox', { name: 'Descrizione' }).fill('Bastano 5 kW.');
  await press(page, 'Invia');
  const sent = page.getByRole('heading', { name: 'Richiesta inviata' });
  await expect(sent).toBeVisible();
  await atRest(page);
  await expect(sent).toBeVisible();
});

test('a draft whose answer was lost keeps the texts that the customer writes afterwards', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await openDraft(customer);
  const text = page.getByRole('textbox', { name: 'Descrizione' });
  await text.fill('Vorrei 6 kW.');
  await loseSave(page);
  await press(page, 'Salva bozza');
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata.')).toBeVisible();
  await press(page, 'Riprova');
  await text.fill('Vorrei 6 kW da gennaio.');
  await pause(page);
  await page.reload();
  await expect(text).toHaveValue('Vorrei 6 kW da gennaio.');
});

test('a customer who leaves a draft while it is sent is told that its outcome is unknown', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 500/);
  await openDraft(customer);
  const text = 'Bastano 5 kW.';
  await page.getByRole('textbox', { name: 'Descrizione' }).fill(text);
  await customer.server.fail(text);
  const answer = await customer.holdBack('**/v2/tickets/*?*', text);
  const sent = page.waitForRequest((request) => Boolean(request.postData()?.includes(text)));
  await press(page, 'Invia');
  await sent;
  await page.getByRole('link', { name: 'Home' }).first().click();
  await expect(page.getByRole('heading', { name: 'Le tue forniture' })).toBeVisible();
  answer();
  await expect(page.getByRole('dialog', { name: 'Errore' })).toContainText(
    'Non sappiamo se la richiesta è arrivata.',
  );
  await customer.expectAccessible();
  await press(page, 'CHIUDI');
  await page.goBack();
  await expect(page.getByRole('textbox', { name: 'Descrizione' })).toHaveValue(text);
});

test('a draft with unsaved texts shows the documents that the server has now', async ({ customer, page }) => {
  await changeDraft(customer, { ...COMPLAINT, documents: [stored(900, 'carta.pdf')] });
  await openDraft(customer);
  await page.getByRole('textbox', { name: 'Descrizione' }).fill('Di notte, sempre.');
  await expect(page.getByText('carta.pdf')).toBeVisible();
  await pause(page);
  await changeDraft(customer, { documents: [stored(901, 'patente.pdf')] });
  await page.reload();
  await expect(page.getByText('patente.pdf')).toBeVisible();
  await expect(page.getByText('carta.pdf')).toBeHidden();
  await expect(page.getByRole('textbox', { name: 'Descrizione' })).toHaveValue('Di notte, sempre.');
});

test('a new draft whose answers were lost takes further documents and is sent only once', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Invia un reclamo');
  await writeComplaint(page);
  await page.route('**/v2/tickets?*', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Salva bozza');
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata.')).toBeVisible();
  await press(page, 'Riprova');
  await attach(page, 'retro.pdf');
  await press(page, 'Elimina documento carta.pdf');
  await expect(page.getByText('carta.pdf Eliminato')).toBeVisible();
  await loseSave(page);
  await press(page, 'Invia');
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata.')).toBeVisible();
  await press(page, 'Riprova');
  await press(page, 'Invia');
  await expect(page.getByRole('dialog', { name: 'Richiesta inviata' })).toBeVisible();
  await page.getByRole('link', { name: 'Visualizza' }).click();
  await expect(page.getByText('retro.pdf')).toBeVisible();
  await expect(page.getByText('carta.pdf')).toBeHidden();
});

test('a request that requires a code is sent after the customer enters the code from the SMS', async ({
  customer,
  page,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-014': true });
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Chiedi chiarimenti su una bolletta');
  await writeTexts(page, 'Importo troppo alto', 'È il doppio di febbraio.');
  await choose(page, 'Fatture', /^Fattura del/);
  await press(page, 'Continua');
  const code = page.getByRole('textbox', { name: 'Codice di sicurezza' });
  await code.fill('000000');
  await press(page, 'Conferma e Invia');
  await expect(page.getByText('Codice di sicurezza non valido')).toBeVisible();
  await customer.expectAccessible();
  await press(page, 'Indietro');
  await expect(page.getByRole('textbox', { name: 'Oggetto' })).toHaveValue('Importo troppo alto');
  await press(page, 'Continua');
  await code.fill('000000');
  await press(page, 'Invia un nuovo codice');
  await atRest(page);
  await page.keyboard.type(SMS_CODE);
  await press(page, 'Conferma e Invia');
  await expect(page.getByRole('dialog', { name: 'Richiesta inviata' })).toBeVisible();
});

test('a customer who closes a request while its code is checked is told that it was not sent', async ({
  customer,
  page,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-014': true });
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Chiedi chiarimenti su una bolletta');
  await writeTexts(page, 'Importo troppo alto', 'È il doppio di febbraio.');
  await choose(page, 'Fatture', /^Fattura del/);
  await press(page, 'Continua');
  await page.getByRole('textbox', { name: 'Codice di sicurezza' }).fill(SMS_CODE);
  const comparison = page.waitForRequest('**/otp/verify');
  await page.route('**/otp/verify', () => {});
  await press(page, 'Conferma e Invia');
  await comparison;
  await press(page, 'Chiudi');
  await expect(page.getByRole('dialog', { name: 'Invio interrotto' })).toContainText(
    'La richiesta non è stata inviata.',
  );
});

test('a request shows that it is being checked, and a lost answer as an unknown outcome', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  const answer = await customer.holdBack('**/banche/check-iban*');
  await page.route('**/v2/tickets?*', (route) => route.abort());
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, "Attiva l'addebito diretto");
  await choose(page, 'Sede da associare', /./);
  await choose(page, 'Modalità di pagamento', /./);
  await choose(page, 'Intestatario del conto corrente', /BELLINCIONI MARIA/);
  await page.getByLabel('Luogo di sottoscrizione del mandato').fill('Carpi');
  await page.getByLabel('IBAN').fill('IT60X0542811101000000123456');
  await press(page, 'Invia');
  await expect(page.getByRole('button', { name: '…Sto salvando' })).toBeDisabled();
  await expect(page.getByRole('button', { name: 'Salva bozza' })).toBeDisabled();
  answer();
  await expect(page.locator('zel-info-feedback-icon')).toContainText(
    'Non sappiamo se la richiesta è arrivata.',
  );
});

test('a field whose list gets no answer says so, and loads the list when the customer opens it', async ({
  customer,
  page,
}) => {
  await page.clock.install();
  await customer.signIn('maria.bellincioni', '/4');
  const notice = page.getByText('Non siamo riusciti a caricare l’elenco, riprova');
  await customer.leaveUnanswered('**/tipi-invio-fattura', async () => {
    await press(page, 'Cambia come ricevi le bollette');
    await expect(notice).toBeVisible();
    await customer.expectAccessible();
  });
  await page.getByRole('combobox', { name: 'Modalità di invio' }).press('ArrowDown');
  await expect(notice).toBeHidden();
});

test('a request that was not sent is kept when the session runs out, and deleted at a sign-out', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/, /not authorized/);
  const subject = page.getByRole('textbox', { name: 'Oggetto' });
  const open = async () => {
    await customer.signIn('maria.bellincioni', '/4');
    await press(page, 'Chiedi informazioni');
  };
  await open();
  await writeTexts(page, 'Nuovo contatore', 'Quando arriva?');
  await atRest(page);
  await customer.server.fail('refresh-token', { status: 401 });
  await customer.server.fail('api/v2/tickets', { status: 401 });
  await press(page, 'Invia');
  await expect(page).toHaveURL('/login');

  await customer.server.heal();
  await open();
  await expect(subject).toHaveValue('Nuovo contatore');
  await press(page, 'Chiudi');
  await page.goto('/');
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByText('Esci').click();
  await expect(page).toHaveURL('/login');
  await open();
  await expect(subject).toHaveValue('');
});

test('texts that a customer types while the session runs out are kept, too', async ({ customer, page }) => {
  customer.expectedErrors.push(/status of 401/, /not authorized/);
  const description = page.getByRole('textbox', { name: 'Descrizione' });
  const open = async () => {
    await customer.signIn('maria.bellincioni', '/4');
    await press(page, 'Invia un reclamo');
  };
  await open();
  await atRest(page);
  await customer.server.fail('api/v2/tickets', { status: 401 });
  await customer.server.fail('refresh-token', { status: 401 });
  await page.route('**/refresh-token', async (route) => {
    await description.fill('Ogni notte.');
    await route.continue();
  });
  await press(page, 'Scarica allegato Modulo di reclamo');
  await expect(page).toHaveURL('/login');

  await customer.server.heal();
  await open();
  await expect(description).toHaveValue('Ogni notte.');
});

async function sendNewAddress(customer: Customer, page: Page): Promise<void> {
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Comunica la nuova residenza');
  // The form fills in the first address only if the customer has typed nothing yet.
  await atRest(page);
  await page.getByRole('textbox', { name: 'Data di cambio residenza' }).fill('01/12/2026');
  await press(page, 'Invia');
}

test('a postcode that is no longer valid is not sent, and the customer chooses another one', async ({
  customer,
  page,
}) => {
  const { all } = (await customer.server.change('sedi', {})) as {
    all: { idtipiSede: string; cap: string }[];
  };
  const changed = all.map((site) => (site.idtipiSede.startsWith('1') ? { ...site, cap: '42100' } : site));
  await customer.server.change('sedi', { all: changed });
  await sendNewAddress(customer, page);
  await expect(page.getByText('Il valore di prima non è più disponibile: scegli di nuovo')).toHaveCount(1);
  await choose(page, 'CAP', /42121/);
  await press(page, 'Invia');
  await expect(page.getByRole('dialog', { name: 'Richiesta inviata' })).toBeVisible();
});

test('a request with a postcode is sent only after the list of postcodes has loaded', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 500/);
  await customer.server.fail('lookup/cap');
  await sendNewAddress(customer, page);
  await expect(page.getByText('Non siamo riusciti a caricare l’elenco, riprova')).toBeInViewport();
  await customer.server.heal();
  await press(page, 'Invia');
  await expect(page.getByRole('dialog', { name: 'Richiesta inviata' })).toBeVisible();
});

test('a draft that was sent on another device is reported, and later texts can be sent as a new request', async ({
  customer,
  page,
}) => {
  await openDraft(customer);
  const text = page.getByRole('textbox', { name: 'Descrizione' });
  await text.fill('Bastano 5 kW.');
  await changeDraft(customer, { idstatoReclamo: 1, idstep: 1, dettagli: 'Vorrei 6 kW.' });
  await press(page, 'Salva bozza');
  await expect(page.getByRole('alert')).toContainText(`La richiesta #${DRAFT} era già arrivata.`);
  await customer.expectAccessible();
  await press(page, 'Nuova richiesta');
  await expect(text).toHaveValue('Bastano 5 kW.');
  await press(page, 'Invia');
  await expect(page.getByRole('heading', { name: 'Richiesta inviata' })).toBeVisible();
  await page.reload();
  await expect(page.getByText('Vorrei 6 kW.')).toBeVisible();
});

test('a draft that the server no longer has can be deleted or sent as a new request', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 404/);
  await openDraft(customer);
  await page.getByRole('textbox', { name: 'Descrizione' }).fill('Bastano 5 kW.');
  const { all } = (await customer.server.change('reclami', {})) as { all: StoredRequest[] };
  await customer.server.change('reclami', { all: all.filter(({ idreclamo }) => idreclamo !== DRAFT) });
  await press(page, 'Invia');
  await expect(page.getByRole('heading', { name: 'Bozza non trovata' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Elimina' })).toBeVisible();
  await press(page, 'Nuova richiesta');
  await press(page, 'Invia');
  await expect(page.getByRole('heading', { name: 'Richiesta inviata' })).toBeVisible();
});

test('a new request whose answer was lost is not called a draft when the customer saves it after a reload', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Chiedi informazioni');
  await writeTexts(page, 'Nuovo contatore', 'Quando arriva?');
  let created = 0;
  await page.route('**/v2/tickets?*', async (route) => {
    created++;
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Invia');
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata.')).toBeVisible();
  await page.reload();
  await press(page, 'Chiedi informazioni');
  await expect(page.getByRole('textbox', { name: 'Descrizione' })).toHaveValue('Quando arriva?');
  await press(page, 'Salva bozza');
  await expect(page.getByRole('dialog', { name: 'Richiesta inviata' })).toBeVisible();
  expect(created).toBe(1);
});

test('a file whose upload was cut off by a reload is named, so that the customer chooses it again', async ({
  customer,
  page,
}) => {
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Invia un reclamo');
  await attach(page, 'fronte.pdf');
  const upload = page.waitForRequest('**/documents?*');
  await page.route('**/v2/tickets/*/documents?*', () => {});
  await chooseFile(page, 'retro.pdf');
  await upload;
  await pause(page);
  await page.reload();
  await press(page, 'Invia un reclamo');
  await expect(page.getByText('fronte.pdf')).toBeVisible();
  await expect(page.getByText('Da scegliere di nuovo: retro.pdf')).toBeVisible();
  await customer.expectAccessible();
});

test('a chosen photo scrolls into view, and a text stays in view while photos are uploaded', async ({
  customer,
  page,
}) => {
  const answer = await customer.holdBack('**/v2/tickets/*/documents?*');
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Invia un reclamo');
  for (const photo of ['contatore.jpg', 'matricola.jpg']) {
    await chooseFile(page, photo, 'Foto del contatore');
    await expect(page.getByText(photo)).toBeInViewport({ ratio: 1 });
  }
  const text = page.getByRole('textbox', { name: 'Descrizione' });
  await text.fill('Ogni notte,');
  answer();
  await expect(page.getByRole('button', { name: 'Scarica documento matricola.jpg' })).toBeEnabled();
  await expect(text).toBeInViewport({ ratio: 1 });
});

test('a document stays listed until the server has deleted it', async ({ customer, page }) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  const use = { idReclamo: 7002, mode: 'local', type: '[Ticketing] Use' };
  await customer.signIn('maria.bellincioni', linkTo('/4/5/6', use));
  await attach(page, 'vecchia.pdf');
  await page.route('**/v2/tickets/7002/documents/*', (route) => route.abort(), { times: 1 });
  await press(page, 'Elimina documento vecchia.pdf');
  await expect(page.getByText('Il documento non è stato eliminato, riprova')).toBeVisible();
  await press(page, 'Elimina documento vecchia.pdf');
  await expect(page.getByText('vecchia.pdf Eliminato')).toBeVisible();
});

test('a second press on the bin of a deleted document doesn’t send the request', async ({
  customer,
  page,
}) => {
  const photo = 'Foto del contatore in cantina, 1 dicembre 2026, ore 20.15.jpg';
  await changeDraft(customer, {
    ...COMPLAINT,
    documents: [stored(900, 'carta.pdf'), stored(901, photo, 9)],
  });
  await openDraft(customer);
  await atRest(page);
  const bin = page.getByRole('button', { name: `Elimina documento ${photo}` });
  // The bin stands at the lower edge of the screen. Without the deleted row, "Invia" would move there.
  await bin.evaluate((button) => button.scrollIntoView({ block: 'end' }));
  const { x, y, width, height } = (await bin.boundingBox())!;
  const pressThere = () => page.mouse.click(x + width / 2, y + height / 2);
  const deleted = page.waitForResponse('**/v2/tickets/*/documents/*');
  await pressThere();
  await deleted;
  await atRest(page);
  await pressThere();
  await atRest(page);
  await expect(page.getByRole('button', { name: 'Invia', exact: true })).toBeVisible();
});

test('the phone’s bars cover no button of a request or of its lists', async ({ customer, page }) => {
  const insets = { top: 48, bottom: 34 };
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets });
  const expectUncovered = async (button: Locator) => {
    await atRest(page);
    const { y, height } = (await button.boundingBox())!;
    expect(y).toBeGreaterThanOrEqual(insets.top);
    expect(y + height).toBeLessThanOrEqual(page.viewportSize()!.height - insets.bottom);
  };
  await customer.signIn('maria.bellincioni', '/4');
  await press(page, 'Invia un reclamo');
  await expectUncovered(page.getByRole('button', { name: 'Chiudi' }));
  await expectUncovered(page.getByRole('button', { name: 'Invia', exact: true }));
  await page.getByRole('combobox', { name: 'Sedi' }).click();
  await expectUncovered(page.getByRole('button', { name: 'Sedi' }));
});
