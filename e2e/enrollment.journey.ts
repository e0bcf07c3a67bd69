import type { Page } from '@playwright/test';
import { SMS_CODE } from '../stand-in/features/account.ts';
import { PASSWORD } from '../stand-in/people.ts';
import type { Stage } from '../stand-in/stages.ts';
import { taxCode } from '../stand-in/tax-code.ts';
import { atRest, Customer, HOST, expect, test } from './support/test.ts';

const EMAIL = 'anna.serra@example.it';

const INPUTS = {
  tokenAcceptanceMode: 'ONLY',
  includedTokens: ['casa-prezzo-fisso', 'casa-prezzo-variabile'],
  showValidationBanner: true,
  redirectAfterComplete: '/modulo',
  redirectAfterCompleteWithConfirmationViaEmail: '/dettaglio',
  redirectAfterCompleteWithMissingValidation: '/elenco',
  emailValidationLandingUrl: `${HOST}/`,
  confirmViaEmailLandingUrl: `${HOST}/`,
  tokenNotFoundRedirectUrl: '/grafici',
};
const offerPage = (token: string) =>
  `${HOST}/zelk-adesione?${new URLSearchParams({ token, taglia: '50', inputs: JSON.stringify(INPUTS) })}`;

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true });

async function choose(page: Page, list: string, choice: string, search?: string): Promise<void> {
  await page.getByRole('combobox', { name: list }).press('ArrowDown');
  if (search) {
    await page.getByRole('combobox', { name: 'Cerca' }).fill(search);
  }
  await page.getByRole('listbox').getByRole('option', { name: choice, exact: true }).click();
}

async function fill(page: Page, entries: Record<string, string>): Promise<void> {
  for (const [label, text] of Object.entries(entries)) {
    await page.getByLabel(label, { exact: true }).fill(text);
  }
}

async function fillInPerson(page: Page): Promise<void> {
  const town = "REGGIO NELL'EMILIA";
  await page.getByRole('radio', { name: 'Cambiare fornitore' }).check();
  await fill(page, {
    Nome: 'Anna',
    Cognome: 'Serra',
    'Codice fiscale': taxCode('Anna', 'Serra'),
    'Data di nascita': '01/01/1980',
    Email: EMAIL,
    'Ripeti l’email': EMAIL,
    Cellulare: '333 1002001',
    Indirizzo: 'Emilia',
    'Numero civico': '12',
    Username: 'anna.serra',
    Password: PASSWORD,
    'Ripeti la password': PASSWORD,
  });
  await page.getByRole('radio', { name: 'Femmina' }).check();
  await choose(page, 'Luogo di nascita', town, 'reggio');
  await choose(page, 'Tipo di indirizzo', 'VIA');
  await choose(page, 'Comune', town, 'nell’emilia');
  await choose(page, 'CAP', '42121');
}

async function fillInSupply(page: Page): Promise<void> {
  await fill(page, { POD: 'IT001E12345678', PDR: '12345678901234' });
  await choose(page, 'Potenza impegnata', '3 kW');
  await choose(page, 'Tensione', '220 V');
  await page.getByRole('radio', { name: 'Libero' }).check();
  await page.getByRole('combobox', { name: 'Distributore' }).press('ArrowDown');
  await page.getByRole('listbox').getByRole('option').first().click();
  await choose(page, 'Come usi il gas', 'Riscaldamento');
}

async function fillInPayment(page: Page): Promise<void> {
  await choose(page, 'Metodo di pagamento', 'Addebito diretto SEPA');
  await fill(page, { IBAN: 'IT60 X054 2811 1010 0000 0123 456' });
  await page.getByRole('checkbox', { name: 'Autorizzo l’addebito' }).check();
  await choose(page, 'Periodo di fatturazione', 'Bimestrale');
  await choose(page, 'Come vuoi la bolletta', 'Via email');
  const conditions = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Condizioni di fornitura.pdf' }).click();
  expect((await conditions).suggestedFilename()).toBe('Condizioni di fornitura.pdf');
  await page.getByRole('button', { name: 'Conferma' }).first().click();
  await page.getByRole('button', { name: 'Conferma' }).last().click();
  await page.getByRole('checkbox', { name: 'informativa' }).check();
}

async function uploadDocument(page: Page): Promise<void> {
  const document = { name: 'carta.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
  await page.locator('input[type=file]').setInputFiles(document);
  await expect(page.getByText('File carta.pdf caricato!')).toBeVisible();
}

async function enterCode(page: Page, title: string): Promise<void> {
  const question = dialog(page, title);
  await expect(question).toContainText('ti abbiamo inviato');
  await question.getByRole('textbox').fill(SMS_CODE);
  await question.getByRole('textbox').press('Enter');
}

/** Does something that makes a call, and lets a minute pass without an answer. */
async function waitWithoutAnswer(page: Page, call: string, act: () => Promise<unknown>): Promise<void> {
  const asked = page.waitForRequest(`**/${call}`);
  await page.route(`**/${call}`, () => {}, { times: 1 });
  await act();
  await asked;
  await page.clock.fastForward(60_000);
}

const contracts = async ({ server }: Customer) =>
  ((await server.change('stages', {})) as { all: Stage[] }).all;

test.beforeEach(({ customer }) => {
  // The browser logs each failed request.
  customer.expectedErrors.push(/Failed to load resource/);
});

test('a visitor signs up for an offer, though some calls fail', async ({ page, customer }) => {
  await customer.server.fail('contracts/tokens', { status: 503, times: 1 });
  await page.goto(offerPage('casa-prezzo-fisso'));
  await press(page, 'Riprova');
  await expect(page.getByText('50 € al mese')).toBeVisible();
  await customer.expectAccessible();
  await press(page, 'Avanti');
  await expect(page.getByText('Alcuni campi non sono validi')).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('combobox', { name: 'CAP' }).press('ArrowDown');
  await expect(page.getByText('Scegli prima il comune')).toBeVisible();
  await page.keyboard.press('Escape');
  await fillInPerson(page);
  await customer.server.fail('retailer/contratto', { status: 500, times: 1 });
  await press(page, 'Avanti');
  const failed = dialog(page, 'Errore imprevisto');
  await expect(failed).toContainText("C'è stato un problema durante il salvataggio. Riprova.");
  await customer.expectAccessible();
  await failed.getByRole('button', { name: 'CHIUDI' }).click();
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('Anna');
  await press(page, 'Avanti');
  await expect(dialog(page, 'Verifica il tuo telefono')).toBeVisible();
  await customer.expectAccessible();

  // The phone has closed the page while the customer read the code in another app.
  await customer.server.fail('geography/comuni');
  await page.reload();
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('Anna');
  await press(page, 'Avanti');
  // The lists for two towns and a postcode fail to load.
  await expect(page.getByText('Non siamo riusciti a caricare l’elenco, riprova')).toHaveCount(3);
  await customer.server.heal();
  await press(page, 'Avanti');
  await enterCode(page, 'Verifica il tuo telefono');

  // The next step shows from its top.
  await expect(page.getByRole('heading', { name: 'Dove ti serve' })).toBeInViewport();
  await expect(page.locator(':focus')).toHaveAccessibleName('Passo 2 di 3');
  await fillInSupply(page);
  await customer.expectAccessible();
  await press(page, 'Avanti');

  await fillInPayment(page);
  await press(page, 'Completa');
  await expect(page.getByText('Alcuni campi non sono validi')).toBeVisible();
  const answer = await customer.holdBack('**/upload-zelk/*/send?*');
  const sent = uploadDocument(page);
  await expect(page.getByText('Caricamento del file in corso…')).toBeVisible();
  await press(page, 'Completa');
  await expect(page.getByText('Per continuare attendi la fine del caricamento.')).toBeInViewport();
  await expect(page.getByText('Alcuni campi non sono validi')).toBeHidden();
  // The upload ends while another step is shown.
  await press(page, 'Indietro');
  await expect(page.getByRole('heading', { name: 'Dove ti serve' })).toBeVisible();
  answer();
  await sent;
  await press(page, 'Avanti');
  await expect(page.getByRole('button', { name: 'Elimina carta.pdf' })).toBeVisible();
  await customer.expectAccessible();

  // The server accepts the signature and then the contract, but both answers are lost.
  for (const call of ['**/check-contract-confirmation-code', '**/complete-import?*']) {
    await page.route(
      call,
      async (route) => {
        await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );
  }
  await press(page, 'Completa');
  await enterCode(page, 'Conferma la tua attivazione');
  await expect(page.getByText('Non sappiamo se il codice è stato accettato')).toBeVisible();
  await press(page, 'Torna indietro');
  await press(page, 'Completa');
  await failed.getByRole('button', { name: 'CHIUDI' }).click();
  await fill(page, { IBAN: 'IT33 X054 2811 1010 0000 0123 457' });
  await press(page, 'Completa');
  const complete = page.getByRole('dialog', { name: 'Il contratto è già completo' });
  await expect(complete).toContainText('Ciò che hai cambiato dopo non ne fa parte: contattaci.');
  await customer.expectAccessible();
  await press(page, 'CHIUDI');
  await expect(page).toHaveURL(`${HOST}/modulo`);
  const Contratto = {
    ContattoLegale: { Email: EMAIL },
    EE: { Pod: 'IT001E12345678' },
    Pagamento: { CodiceIBAN: expect.stringContaining('456') },
  };
  expect(await contracts(customer)).toMatchObject([{ isImported: true, Contratto }]);

  // The form is empty, so that the contract isn't signed twice.
  await page.goBack();
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('');
});

test('a form whose checks get no answer stays on its step until the checks succeed', async ({ page }) => {
  await page.clock.install();
  await page.route('**/lookup/tipo-indirizzi', () => {}, { times: 1 });
  await waitWithoutAnswer(page, 'contracts/tokens/*', () => page.goto(offerPage('casa-prezzo-fisso')));
  const listed = page.waitForRequest('**/lookup/tipo-indirizzi');
  await press(page, 'Riprova');
  await listed;
  await page.clock.fastForward(60_000);
  await fillInPerson(page);
  await atRest(page);

  await waitWithoutAnswer(page, 'sc-username-lock', async () => {
    await fill(page, { Username: 'maria.bellincioni' });
    await press(page, 'Avanti');
  });
  await expect(page.getByText('Non siamo riusciti a controllare questo dato, riprova')).toBeInViewport();
  await press(page, 'Avanti');
  await expect(page.getByText('Lo username non è disponibile')).toBeInViewport();
  await fill(page, { Username: 'anna.serra' });
  await press(page, 'Avanti');
  await expect(dialog(page, 'Verifica il tuo telefono')).toBeVisible();
});

test('a visitor changes to the twin offer, leaves and continues by a mailed link', async ({
  page,
  customer,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto(offerPage('casa-prezzo-fisso'));
  await fillInPerson(page);
  await press(page, 'Preferisco il prezzo variabile');
  await expect(page.getByText('Luce Casa Prezzo Variabile')).toBeVisible();
  await expect(page.getByText('50 € al mese')).toBeVisible();
  await customer.expectAccessible();
  await fill(page, { Password: PASSWORD, 'Ripeti la password': PASSWORD });
  await press(page, 'Avanti');
  await enterCode(page, 'Verifica il tuo telefono');
  await fillInSupply(page);
  await press(page, 'Salva e continua dopo');
  const mailed = dialog(page, 'Recupero del contratto');
  await expect(mailed).toContainText('ti abbiamo inviato una email');
  await customer.expectAccessible();
  await mailed.getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByLabel('POD', { exact: true })).toBeVisible();

  const link = (await customer.server.mailedLinks()).at(-1)!;
  await page.goto(link);
  await expect(page.getByLabel('POD', { exact: true })).toHaveValue('IT001E12345678');
  await page.reload();
  await expect(page.getByLabel('POD', { exact: true })).toHaveValue('IT001E12345678');
  await expect(page.getByRole('combobox', { name: 'Distributore' })).toContainText('Reti');
  await customer.expectAccessible();
  await press(page, 'Indietro');
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('Anna');
  await press(page, 'Avanti');
  await press(page, 'Avanti');
  await expect(page.getByRole('heading', { name: 'Come paghi' })).toBeVisible();
  expect(await contracts(customer)).toHaveLength(1);

  // Another visitor opens the offer in the same tab.
  await page.goto(offerPage('casa-prezzo-fisso'));
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('');

  await page.goto(`${HOST}/zelk-adesione?token=casa-firma-digitale`);
  await expect(page).toHaveURL(`${HOST}/grafici`);
});

test('a visitor confirms the mail address and signs the contract by mailed links', async ({
  page,
  customer,
}) => {
  const { server } = customer;
  await server.change('enrollment confirmations', {
    confirmPhone: false,
    confirmEmail: true,
    signByPhone: false,
    signByEmail: true,
  });
  const openMail = async (outcome: string) => {
    const other = await page.context().newPage();
    await other.goto((await server.mailedLinks()).at(-1)!);
    await expect(dialog(other, outcome)).toBeVisible();
    await other.close();
  };
  await page.goto(offerPage('casa-prezzo-fisso'));
  await fillInPerson(page);
  await press(page, 'Avanti');
  const question = dialog(page, 'Verifica il tuo indirizzo email');
  await press(page, 'Ho seguito le istruzioni');
  await expect(question).toContainText('ti abbiamo inviato');
  await atRest(page);
  await openMail('Validazione completata');
  await press(page, 'Ho seguito le istruzioni');
  await fillInSupply(page);
  await press(page, 'Avanti');
  await fillInPayment(page);
  await uploadDocument(page);

  await server.fail('send-contract-confirmation-token', { status: 500, times: 1 });
  await press(page, 'Completa');
  await expect(dialog(page, 'Manca la conferma via email')).toContainText('I tuoi dati sono salvati');
  await press(page, 'CHIUDI');
  await press(page, 'Completa');
  await expect(page).toHaveURL(`${HOST}/dettaglio`);
  await openMail('Contratto completato');
  expect(await contracts(customer)).toMatchObject([{ isImported: true }]);
});

test('a visitor who takes over a supply keeps the typed values after a reload', async ({ page }) => {
  await page.goto(offerPage('casa-prezzo-fisso'));
  await fill(page, { Nome: 'Anna' });
  await page.reload();
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('Anna');
  await fillInPerson(page);
  await page.getByRole('radio', { name: 'Subentrare' }).check();
  await press(page, 'Avanti');
  await enterCode(page, 'Verifica il tuo telefono');

  const lookUp = () => page.waitForResponse('**/info-volturato?*');
  const usage = page.getByLabel('Consumo annuo (kWh)', { exact: true });
  const found = lookUp();
  await page.getByRole('radio', { name: 'Persona fisica' }).check();
  await fill(page, { 'Codice fiscale': taxCode('Maria', 'Bellincioni'), POD: 'IT001E48271635' });
  await found;
  await expect(usage).not.toHaveValue('');
  await usage.fill('1.234');

  const foundAgain = lookUp();
  await page.reload();
  await foundAgain;
  // The address comes from the server again.
  await expect(page.getByRole('group', { name: 'Indirizzo', exact: true })).toContainText('GARIBALDI');
  await expect(usage).toHaveValue('1234');

  // The visitor keeps their own supply after all. Only the typed value stays.
  await press(page, 'Indietro');
  await page.getByRole('radio', { name: 'Cambiare fornitore' }).check();
  await press(page, 'Avanti');
  await expect(usage).toHaveValue('1234');
  await expect(page.getByRole('radio', { name: 'Sì', exact: true })).toBeChecked();
});

test('a new supply has no values of another supply that the visitor looked up before', async ({
  page,
  customer,
}) => {
  await page.goto(offerPage('casa-prezzo-fisso'));
  await fillInPerson(page);
  await page.getByRole('radio', { name: 'Subentrare' }).check();
  await press(page, 'Avanti');
  await enterCode(page, 'Verifica il tuo telefono');
  const usage = page.getByLabel('Consumo annuo (kWh)', { exact: true });
  await page.getByRole('radio', { name: 'Persona fisica' }).check();
  await fill(page, { 'Codice fiscale': taxCode('Maria', 'Bellincioni'), POD: 'IT001E48271635' });
  await expect(usage).not.toHaveValue('');

  const foundAgain = page.waitForResponse('**/info-volturato?*');
  await page.reload();
  await foundAgain;
  await expect(usage).not.toHaveValue('');
  await press(page, 'Indietro');
  await page.getByRole('radio', { name: 'Cambiare fornitore' }).check();
  await press(page, 'Avanti');
  await expect(usage).toHaveValue('');
  await page.reload();
  await fillInSupply(page);
  await expect(usage).toHaveValue('');
  await expect(page.getByRole('radio', { name: 'Sì', exact: true })).toBeChecked();
  await press(page, 'Avanti');
  await expect(page.getByRole('heading', { name: 'Come paghi' })).toBeVisible();
  const [{ Contratto }] = await contracts(customer);
  expect(Contratto).toMatchObject({ EE: { Pod: 'IT001E12345678', EnergiaAnno: null } });
  expect(JSON.stringify(Contratto)).not.toMatch(/GARIBALDI|IT001E48271635/);
});

test('a visitor who steps back finds the contract, and one who opens the offer again gets a new one', async ({
  page,
}) => {
  const name = page.getByLabel('Nome', { exact: true });
  const openOffer = () => page.getByRole('link', { name: 'zelk-adesione', exact: true }).click();
  await page.goto(HOST);
  await openOffer();
  await fill(page, { Nome: 'Anna' });
  await page.getByRole('link', { name: 'Widget', exact: true }).click();
  await expect(page).toHaveURL(`${HOST}/`);
  await page.goBack();
  await expect(name).toHaveValue('Anna');
  await page.goto(offerPage('casa-prezzo-variabile'));
  await expect(name).toHaveValue('');
  await page.goBack();
  await expect(name).toHaveValue('Anna');
  await page.reload();
  await expect(name).toHaveValue('Anna');
  await page.getByRole('link', { name: 'Widget', exact: true }).click();
  await openOffer();
  await expect(name).toHaveValue('');
});

test('a visitor finds the contract after a link that did not open and a reload', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/, /dynamically imported module/);
  const name = page.getByLabel('Nome', { exact: true });
  await page.goto(offerPage('casa-prezzo-fisso'));
  await fill(page, { Nome: 'Anna' });
  await atRest(page);
  await page.route('**/*.js', (route) => route.abort());
  const failed = page.waitForEvent('requestfailed');
  await page.getByRole('link', { name: 'Widget', exact: true }).click();
  await failed;
  await page.unroute('**/*.js');
  await page.reload();
  await expect(name).toHaveValue('Anna');
});

test('a contract that a customer has begun is deleted in all tabs at the sign-out', async ({
  page,
  customer,
}) => {
  const name = page.getByLabel('Nome', { exact: true });
  await customer.signIn('maria.bellincioni', offerPage('casa-prezzo-fisso'));
  await fill(page, { Nome: 'Anna' });
  await page.reload();
  await expect(name).toHaveValue('Anna');
  const other = await page.context().newPage();
  await other.goto(`${HOST}/zel-user-status-bar`);
  await press(other, 'Profilo');
  await other.getByRole('menuitem', { name: 'Esci' }).click();
  await expect(name).toHaveValue('');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('Anna');
});
