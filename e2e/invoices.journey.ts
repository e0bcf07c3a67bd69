import type { Page } from '@playwright/test';
import { PASSWORD } from '../stand-in/people.ts';
import { HOST, atRest, expect, linkTo, openWithClock, test } from './support/test.ts';

/** Bills of the sample customer, with different payment gateways. */
const BILLS = { due: 48001, late: 47001, gas: 48002 };
/** A bill of a customer whose stored card has expired. */
const EXPIRED_CARD = 48003;

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/** The overdue bill in the list, below the newest ones for electricity and gas. */
const lateBill = (page: Page) => page.getByRole('listitem').nth(2).getByRole('button');

/** Opens the gateway with a double click, as impatient customers do, and returns its page. */
async function toGateway(page: Page, name: string): Promise<Page> {
  const opened = page.waitForEvent('popup');
  await button(page, name).dblclick();
  return opened;
}

/** Closes the gateway and returns to the app. */
async function closeGateway(page: Page, gateway: Page): Promise<void> {
  await gateway.close();
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
}

/** Does something, and returns the outcome of the payment that the app then reports to the server. */
async function reportAfter(page: Page, act: () => Promise<unknown>): Promise<unknown> {
  const report = page.waitForRequest('**/payment/checkout-client-result');
  await act();
  return (await report).postDataJSON();
}

test('a customer reads a bill and downloads its documents', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/2');
  await lateBill(page).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Dettaglio Bolletta' })).toBeVisible();
  const values = page.locator('.dalo-detail-card-item');
  await expect(values).toHaveText([
    /^Numero Fattura\d{4}\/0047001$/,
    /^Competenza[A-Z]{3}( \d{4})? - [A-Z]{3} \d{4}$/,
    /^Totale a Pagare\d+,\d\d\s€$/,
    /^Stato Pagamento.*Non pagata\s*$/,
    /^Data Emissione\d\d\/\d\d\/\d\d$/,
    /^Data Scadenza\d\d\/\d\d\/\d\d$/,
    'Modalità PagamentoCarta di credito',
    'Data Pagamento-',
  ]);
  await customer.expectAccessible();

  for (const [name, file] of [
    ['Scarica fattura', /^Fattura \d{4}-0047001\.pdf$/],
    ['Scarica dettaglio', /^Dettaglio \d{4}-0047001\.pdf$/],
  ] as const) {
    const download = page.waitForEvent('download');
    await button(page, name).click();
    expect((await download).suggestedFilename()).toMatch(file);
  }

  customer.expectedErrors.push(/status of 500/);
  await customer.server.fail('auth-operation-token', { status: 500 });
  const answer = await customer.holdBack('**/auth-operation-token*');
  await button(page, 'Scarica fattura').click();
  await expect(button(page, 'Scarica fattura')).toBeDisabled();
  answer();
  await expect(dialog(page, 'Fattura non trovata!')).toContainText(
    'La fattura al momento non è disponibile, riprova più tardi.',
  );
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await customer.expectAccessible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Scarica fattura')).toBeFocused();
});

test('a download without a connection to the server says that the server does not answer', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  await expect(button(page, 'Scarica fattura')).toBeVisible();
  await page.context().setOffline(true);
  await button(page, 'Scarica fattura').click();
  await dialog(page, 'Il server non risponde').getByRole('button', { name: 'Chiudi' }).click();

  await page.context().setOffline(false);
  await page.route('**/auth-operation-token*', (route) => route.fulfill({ body: '<html>Wi-Fi</html>' }));
  await button(page, 'Scarica fattura').click();
  await dialog(page, 'Il server non risponde').getByRole('button', { name: 'Chiudi' }).click();

  await page.unroute('**/auth-operation-token*');
  const download = page.waitForEvent('download');
  await button(page, 'Scarica fattura').click();
  await download;
});

test('a mailed link downloads an archive of bills without a sign-in, or says why it can’t', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 403/);
  const link = (permissionToken: string, expiresDate: string) =>
    linkTo('/login', {
      type: '[DownloadInvoices] Download invoices bulk zip async',
      idAnagrafica: 1001,
      permissionToken,
      expiresDate,
    });
  const download = page.waitForEvent('download');
  await page.goto(link('buono', '2099-01-01T00:00:00'));
  expect((await download).suggestedFilename()).toBe('Fatture.zip');
  await expect(dialog(page, 'File scaricato!')).toBeVisible();
  await expect(page).toHaveURL('/login');

  for (const [token, expires, notice] of [
    ['buono', '2020-01-01T00:00:00', 'Link non più valido!'],
    ['sbagliato', '2099-01-01T00:00:00', 'File non trovato!'],
  ]) {
    await page.goto('about:blank');
    await page.goto(link(token, expires));
    await expect(dialog(page, notice)).toBeVisible();
    await customer.expectAccessible();
  }

  const asked = page.waitForRequest('**/download-center/download?*');
  await page.route('**/download-center/download?*', () => {});
  await openWithClock(page, link('buono', '2099-01-01T00:00:00'));
  await asked;
  // The address no longer has the link, so that a step back doesn't repeat the download.
  await expect(page).toHaveURL('/login');
  await expect(dialog(page, 'Sto verificando il link…')).toBeVisible();
  await page.clock.runFor(60_000);
  await page.unroute('**/download-center/download?*');
  const late = page.waitForEvent('download');
  await dialog(page, 'Il server non risponde').getByRole('button', { name: 'Riprova' }).click();
  await late;
});

for (const [kind, id] of Object.entries(BILLS)) {
  test(`a customer closes the gateway, has a card refused, and pays with another one (${kind})`, async ({
    page,
    customer,
  }) => {
    await customer.server.change('moduli', { 'fen-hvx-x-047': false });
    await customer.signIn('maria.bellincioni', `/18?idfattura=${id}`);

    const abandoned = await toGateway(page, 'Paga');
    await expect(abandoned.getByRole('heading')).toContainText(`00${id}`);
    await closeGateway(page, abandoned);
    const closed = dialog(page, 'Hai chiuso la pagina di pagamento');
    await expect(closed).toContainText('Se avevi già pagato, non pagare di nuovo');
    await customer.expectAccessible();
    await closed.getByRole('button', { name: 'Chiudi' }).click();

    const refusing = await toGateway(page, 'Paga');
    const refused = await reportAfter(page, () =>
      refusing.getByRole('button', { name: 'rifiutata' }).click(),
    );
    expect(refused).toMatchObject({ IsPaid: false, RawData: expect.stringContaining('esito=KO') });
    const failed = dialog(page, 'Pagamento non riuscito!');
    await expect(failed).toContainText("C'è stato un problema con il pagamento, riprova più tardi.");
    await customer.expectAccessible();
    await page.keyboard.press('Escape');
    await expect(failed).toBeHidden();
    await expect(page).toHaveURL(`/18?idfattura=${id}`);

    const accepting = await toGateway(page, 'Paga');
    const paid = await reportAfter(page, () => accepting.getByRole('button', { name: 'Paga' }).click());
    expect(paid).toMatchObject({ IsPaid: true });
    const succeeded = dialog(page, 'Pagamento effettuato!');
    await expect(succeeded).toContainText('Il pagamento si è concluso con successo.');
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await customer.expectAccessible();
    await button(page, 'Chiudi').click();
    await expect(page).toHaveURL(`/18?idfattura=${id}`);
    await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
    await expect(button(page, 'Paga')).toBeHidden();

    await page.getByRole('link', { name: 'Home' }).click();
    await expect(page.getByRole('list', { name: 'Bollette da pagare' })).toBeVisible();
    await page.goBack();
    await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });
}

test('a bill shows as paid though the customer closed the gateway before its answer', async ({
  page,
  customer,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', '/2');
  const row = lateBill(page);
  await row.click();
  const gateway = await toGateway(page, 'Paga');
  const codTrans = await gateway.locator('[name=codTrans]').inputValue();
  await page.request.get(new URL(`/gateway/end?esito=OK&codTrans=${codTrans}`, gateway.url()).href);
  await closeGateway(page, gateway);
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  await button(page, 'Indietro').click();
  await expect(row).toContainText(/\bPagata\b/);
});

test('the outcome of a payment shows until it is closed, and the bill can’t be paid again with the stored card', async ({
  page,
  customer,
}) => {
  await customer.server.change('gateway', { isBusy: true });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const gateway = await toGateway(page, 'Paga 1-Click');
  await gateway.getByRole('button', { name: 'Paga' }).click();
  const succeeded = dialog(page, 'Pagamento effettuato!');
  await expect(succeeded).toBeVisible();
  await page.reload();
  await expect(succeeded).toBeVisible();
  await button(page, 'Chiudi').click();
  await expect(page).toHaveURL(`/18?idfattura=${BILLS.due}`);
  await expect(button(page, 'Paga 1-Click')).toBeDisabled();
  await expect(page.getByText('Pagamento ricevuto: lo stiamo registrando')).toBeVisible();
  await customer.expectAccessible();
  await button(page, 'Opzioni pagamento').click();
  await page.getByLabel("Paga con un'altra carta senza salvarla").check();
  await button(page, 'Prosegui').click();
  await dialog(page, 'Pagamento in corso!').getByRole('button', { name: 'Chiudi' }).click();

  await page.reload();
  await expect(button(page, 'Paga 1-Click')).toBeDisabled();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a customer whose session ran out during a payment sees the outcome after the next sign-in', async ({
  page,
  customer,
}) => {
  const taken: string[] = [];
  page.on('response', (response) => {
    if (response.url().includes('client-result') && response.ok()) {
      taken.push(response.url());
    }
  });
  customer.expectedErrors.push(/status of 401/);
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const gateway = await toGateway(page, 'Paga');
  await customer.server.fail('', { status: 401, but: 'config|moduli|gateway' });
  await gateway.getByRole('button', { name: 'Paga' }).click();
  await expect(page).toHaveURL('/login');

  await customer.server.heal();
  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await atRest(page);
  await page.reload();
  await expect(page.getByRole('navigation', { name: 'Sezioni' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(taken).toHaveLength(1);
});

test('two bills that are paid in two tabs each show their outcome', async ({ page, customer }) => {
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.server.change('gateway', { isBusy: true });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const other = await page.context().newPage();
  await other.goto(`/18?idfattura=${BILLS.late}`);
  const gateways = [await toGateway(page, 'Paga'), await toGateway(other, 'Paga')];
  for (const [index, tab] of [page, other].entries()) {
    await gateways[index].getByRole('button', { name: 'Paga' }).click();
    await dialog(tab, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
    await expect(button(tab, 'Paga')).toBeDisabled();
  }
});

test('an address with a forged outcome shows and reports no payment', async ({ page, customer }) => {
  const reports: string[] = [];
  page.on('request', (request) => request.url().includes('client-result') && reports.push(request.url()));
  await customer.signIn(
    'maria.bellincioni',
    `/18?idfattura=${BILLS.due}&esitoPagamento=1&esito=OK&codTrans=T1`,
  );
  await expect(page.getByText('Non pagata')).toBeVisible();
  await expect(page).toHaveURL(`/18?idfattura=${BILLS.due}`);
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(reports).toEqual([]);
});

test('a customer on a web page steps back from the gateway, has a card refused, and pays with another one', async ({
  page,
  customer,
}) => {
  const reports: { RawData: string; IsPaid: boolean }[] = [];
  page.on(
    'request',
    (request) => request.url().includes('client-result') && reports.push(request.postDataJSON()),
  );
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-fattura-detail', exact: true }).click();
  await button(page, 'Paga').click();
  await expect(page).toHaveTitle('Cassa Serena');
  await page.goBack({ waitUntil: 'commit' });
  for (const [answer, outcome] of [
    ['Carta rifiutata', 'Pagamento non riuscito!'],
    ['Paga', 'Pagamento effettuato!'],
  ]) {
    await button(page, 'Paga').click();
    await expect(page).toHaveTitle('Cassa Serena');
    await button(page, answer).click();
    await dialog(page, outcome).getByRole('button', { name: 'Chiudi' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(page).toHaveURL(/\?inputs=(?!.*esitoPagamento).*#vskdo=/);
    await expect(page.getByText(/^\d{4}\/0048001$/)).toBeVisible();
  }
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  expect(reports.map(({ IsPaid }) => IsPaid)).toEqual([false, true]);
  const answer = Object.fromEntries(new URLSearchParams(reports[1].RawData));
  expect(answer).toMatchObject({ mail: 'cassa@example.it', orario: '12:30', messaggio: 'Message OK' });
});

test('a customer who steps back to the gateway after a refused card sees the outcome of each try', async ({
  page,
  customer,
}) => {
  const reports: boolean[] = [];
  page.on(
    'request',
    (request) => request.url().includes('client-result') && reports.push(request.postDataJSON().IsPaid),
  );
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-fattura-detail', exact: true }).click();
  await button(page, 'Paga').click();
  for (const answer of ['Carta rifiutata', 'Carta rifiutata', 'Paga']) {
    await expect(page).toHaveTitle('Cassa Serena');
    await button(page, answer).click();
    const outcome = answer === 'Paga' ? 'Pagamento effettuato!' : 'Pagamento non riuscito!';
    await dialog(page, outcome).getByRole('button', { name: 'Chiudi' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    if (answer !== 'Paga') {
      await page.reload();
      await expect(button(page, 'Paga')).toBeEnabled();
      await page.goBack({ waitUntil: 'commit' });
    }
  }
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  expect(reports).toEqual([false, false, true]);
});

test('a customer is told when a bill is already paid, or its payment is under way', async ({
  page,
  customer,
}) => {
  await customer.server.change('carte', { 1001: null });
  await customer.server.change('gateway', { hasPayment: true });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const question = dialog(page, 'Pagamento 1-Click');
  await button(page, 'Paga').click();
  await expect(question.getByLabel('Abilita il pagamento 1-Click')).not.toBeChecked();
  await customer.expectAccessible();
  await question.getByRole('button', { name: 'Annulla' }).click();
  await button(page, 'Paga').click();
  await question.getByRole('button', { name: 'Prosegui' }).click();
  await expect(dialog(page, 'Pagamento in corso!')).toContainText('Ci risulta un pagamento in corso');
  await button(page, 'Chiudi').click();

  customer.expectedErrors.push(/status of [45]00/, /^The payment/);
  await customer.server.fail('invoice-checkout', { status: 500, times: 1 });
  await button(page, 'Paga').click();
  await question.getByRole('button', { name: 'Prosegui' }).click();
  await dialog(page, 'Pagamento non avviato').getByRole('button', { name: 'CHIUDI' }).click();
  await customer.server.fail('invoice-checkout', { status: 400, errors: { isPaid: true } });
  await button(page, 'Paga').click();
  await question.getByRole('button', { name: 'Prosegui' }).click();
  await expect(dialog(page, 'La fattura risulta già pagata')).toBeVisible();
  await customer.expectAccessible();
});

test('the bills on the home page keep their positions when they load again after a payment', async ({
  page,
  customer,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const gateway = await toGateway(page, 'Paga');
  // The bills are read again once the server has taken the report.
  const answer = await customer.holdBack('**/payment/checkout-client-result');
  await reportAfter(page, () => gateway.getByRole('button', { name: 'rifiutata' }).click());
  await button(page, 'Chiudi').click();
  await page.getByRole('link', { name: 'Home' }).click();
  const cards = page.getByRole('list', { name: 'Bollette da pagare' }).getByRole('listitem');
  await expect(cards.first()).toBeVisible();
  const readAgain = page.waitForResponse(
    (response) => response.request().postData()?.includes('Non pagata') ?? false,
  );
  answer();
  await readAgain;
  await expect(cards.first()).not.toHaveAttribute('inert');
  await expect(cards.first()).toBeInViewport({ ratio: 0.9 });
});

test('a payment with the stored card whose answer was lost shows an unknown outcome', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  await customer.server.fail('invoice-checkout', { status: 0 });
  await button(page, 'Paga 1-Click').click();
  const unknown = dialog(page, 'Si è verificato un errore inatteso');
  await expect(unknown).toContainText('Non sappiamo se il pagamento è andato a buon fine');
  await customer.expectAccessible();
  await unknown.getByRole('button', { name: 'Chiudi' }).click();
  await expect(button(page, 'Paga 1-Click')).toBeEnabled();
});

test('a payment with the stored card whose answer is empty shows as under way, and the bill as paid', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  await expect(page.getByText('Non pagata')).toBeVisible();
  const { all } = (await customer.server.change('fatture', {})) as { all: object[] };
  const paid = { codiceStatoPagamento: 1, statoPagamento: 'Pagata', pagamentoOnlineAbilitato: false };
  await customer.server.change('fatture', { all: all.map((bill) => ({ ...bill, ...paid })) });
  await customer.server.fail('invoice-checkout', { status: 204 });
  await button(page, 'Paga 1-Click').click();
  await dialog(page, 'Pagamento in corso!').getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  await expect(button(page, 'Paga 1-Click')).toBeHidden();
});

test('a customer pays with the stored card, removes it and stores another one', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const checkout = page.waitForRequest('**/payment/invoice-checkout');
  await closeGateway(page, await toGateway(page, 'Paga 1-Click'));
  await button(page, 'Chiudi').click();
  expect((await checkout).postDataJSON()).toMatchObject({ paymentType: 3, cardToken: 'card-1001' });

  const options = dialog(page, 'Altre opzioni di pagamento');
  const goOn = options.getByRole('button', { name: 'Prosegui' });
  await button(page, 'Opzioni pagamento').click();
  await expect(goOn).toBeDisabled();
  await customer.expectAccessible();
  await options.getByLabel('Rimuovi la carta salvata').check();
  await options.getByRole('button', { name: 'Chiudi' }).click();
  await button(page, 'Opzioni pagamento').click();
  await expect(goOn).toBeDisabled();
  await options.getByLabel('Rimuovi la carta salvata').check();
  customer.expectedErrors.push(/status of 400/, /^The stored card/);
  await customer.server.fail('creditcard-disable', { status: 400, times: 1 });
  await goOn.click();
  await expect(page.getByText('La carta non è stata rimossa')).toBeVisible();
  await customer.expectAccessible();
  await button(page, 'Opzioni pagamento').click();
  await options.getByLabel('Rimuovi la carta salvata').check();
  // The removed card can't pay while the page still reads the bill again.
  const answer = await customer.holdBack('**/graphql/batch', 'fatture(');
  await goOn.click();
  await expect(button(page, 'Paga')).toBeVisible();
  await expect(button(page, 'Opzioni pagamento')).toBeHidden();
  answer();

  await button(page, 'Paga').click();
  await page.getByLabel('Abilita il pagamento 1-Click').check();
  const gateway = page.waitForEvent('popup');
  await button(page, 'Prosegui').click();
  await (await gateway).getByRole('button', { name: 'Paga' }).click();
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await page.goto(`/18?idfattura=${BILLS.late}`);
  await expect(button(page, 'Paga 1-Click')).toBeVisible();

  await customer.signIn('paolo.ferri', `/18?idfattura=${EXPIRED_CARD}`);
  await expect(button(page, 'Aggiorna carta')).toBeVisible();
});

test('a customer looks at the bank accounts that pay the bills', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/7');
  await page.getByRole('button', { name: /BANCA POPOLARE DEI MONTI/i }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Dettaglio banca' })).toBeVisible();
  await expect(page.locator('.dalo-detail-card-item')).toHaveText([
    'Descrizione ABIBANCA POPOLARE DEI MONTI',
    /^Descrizione CAB/,
    /^IBANIT69V/,
    'Stato allineamentoIn attesa della banca',
    /^Mandato/,
    /^Mandato valido dal\d\d\/\d\d\/\d\d$/,
    'Mandato valido al-',
    'Nome firmatarioMARIA',
    'Cognome firmatarioBELLINCIONI',
  ]);
  await customer.expectAccessible();

  await customer.signIn('sara.greco', '/7');
  await expect(page.getByText('Nessuna banca')).toBeVisible();
});

test('a customer filters invoices by month, and sees all of them again without the filter', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  const rows = page.locator('zel-elenco-fatture tbody tr', { hasText: '€' });
  await expect(rows).not.toHaveCount(0);
  await atRest(page);
  const all = await rows.count();
  await page.getByRole('button', { name: 'Filtri' }).click();
  const choose = async (field: RegExp, option: string | RegExp) => {
    await page.getByRole('combobox', { name: field }).press('ArrowDown');
    await page.getByRole('option', { name: option }).last().click();
  };
  const apply = button(page, 'Applica filtri');
  await choose(/^Emissione al/, 'gennaio');
  await expect(page.getByText('Scegli l’anno')).toBeVisible();
  await expect(apply).toBeDisabled();
  await choose(/^Anno Emissione al/, /\d/);
  await apply.click();
  await expect(rows).toHaveCount(0);

  await choose(/^Emissione al/, '--');
  await apply.click();
  await expect(rows).toHaveCount(all);
});
