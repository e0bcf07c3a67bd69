import type { Page } from '@playwright/test';
import { PASSWORD } from '../stand-in/people.ts';
import { HOST, atRest, expect, linkTo, stored, test } from './support/test.ts';

/** Bills of the sample customer: their payment gateways differ. */
const BILLS = { due: 48001, late: 48002, gas: 48009, paidInPart: 48010 };
/** One of somebody whose stored card has expired. */
const EXPIRED_CARD = 48017;

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Presses a button that opens the gateway, as impatient customers do, and gives its page. */
async function toGateway(page: Page, name: string): Promise<Page> {
  const opened = page.waitForEvent('popup');
  await button(page, name).dblclick();
  return opened;
}

/** A customer who closes the gateway looks at the app again. */
async function closeGateway(page: Page, gateway: Page): Promise<void> {
  await gateway.close();
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
}

/** Does something and gives what the app then tells the server of the payment. */
async function reportAfter(page: Page, act: () => Promise<unknown>): Promise<unknown> {
  const report = page.waitForRequest('**/payment/checkout-client-result');
  await act();
  return (await report).postDataJSON();
}

test('a customer reads a bill and keeps its documents', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/2');
  await page.getByRole('button', { name: /1\.234,56/ }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Dettaglio Bolletta' })).toBeVisible();
  const values = page.locator('.dalo-detail-card-item');
  await expect(values).toHaveText([
    /^Numero Fattura\d{4}\/0048002$/,
    /^Competenza[A-Z]{3}( \d{4})? - [A-Z]{3} \d{4}$/,
    /^Totale a Pagare1\.234,56\s€$/,
    /^Stato Pagamento.*Non pagata\s*$/,
    /^Data Emissione\d\d\/\d\d\/\d\d$/,
    /^Data Scadenza\d\d\/\d\d\/\d\d$/,
    'Modalità PagamentoBollettino postale',
    'Data Pagamento-',
  ]);
  await customer.expectAccessible();

  for (const [name, file] of [
    ['Scarica fattura', /^Fattura \d{4}-0048002\.pdf$/],
    ['Scarica dettaglio', /^Dettaglio \d{4}-0048002\.pdf$/],
  ] as const) {
    const download = page.waitForEvent('download');
    await button(page, name).click();
    expect((await download).suggestedFilename()).toMatch(file);
  }

  customer.expectedErrors.push(/status of 500/);
  await customer.server.fail('auth-operation-token', { status: 500 });
  await button(page, 'Scarica fattura').click();
  await expect(dialog(page, 'Fattura non trovata!')).toContainText(
    'La fattura al momento non è disponibile, riprova più tardi.',
  );
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await customer.expectAccessible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Scarica fattura')).toBeVisible();
});

test('a customer without a connection learns that nobody answers', async ({ page, customer }) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  await expect(button(page, 'Scarica fattura')).toBeVisible();
  await page.context().setOffline(true);
  await button(page, 'Scarica fattura').click();
  await dialog(page, 'Il server non risponde').getByRole('button', { name: 'Chiudi' }).click();

  await page.context().setOffline(false);
  const download = page.waitForEvent('download');
  await button(page, 'Scarica fattura').click();
  await download;
});

test('a link in an e-mail downloads an archive of bills once, to somebody signed out too', async ({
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

  await page.clock.install();
  const asked = page.waitForRequest('**/download-center/download?*');
  await page.route('**/download-center/download?*', () => {});
  await page.goto('about:blank');
  await page.goto(link('buono', '2099-01-01T00:00:00'));
  await asked;
  // Whatever comes of it, a step back asks for nothing again.
  await expect(page).toHaveURL('/login');
  await expect(dialog(page, 'Sto verificando il link…')).toBeVisible();
  await page.clock.runFor(60_000);
  await page.unroute('**/download-center/download?*');
  const late = page.waitForEvent('download');
  await dialog(page, 'Il server non risponde').getByRole('button', { name: 'Riprova' }).click();
  await late;
});

for (const [kind, id] of Object.entries(BILLS).slice(0, 3)) {
  test(`a customer pays a bill at the third try (${kind})`, async ({ page, customer }) => {
    await page.clock.install();
    await customer.server.change('moduli', { 'fen-hvx-x-047': false });
    await customer.signIn('maria.bellincioni', `/18?idfattura=${id}`);
    const failed = dialog(page, 'Pagamento non riuscito!');

    const abandoned = await toGateway(page, 'Paga');
    await expect(abandoned.getByRole('heading')).toContainText(`00${id}`);
    await closeGateway(page, abandoned);
    // The server may still hear of a payment.
    await page.clock.runFor(40_000);
    await expect(button(page, 'Paga')).toBeDisabled();
    await expect(failed).toBeHidden();
    await page.clock.runFor(30_000);
    await expect(failed).toContainText("C'è stato un problema con il pagamento, riprova più tardi.");
    await button(page, 'Chiudi').click();
    await expect(failed).toBeHidden();

    const refusing = await toGateway(page, 'Paga');
    const refused = await reportAfter(page, () =>
      refusing.getByRole('button', { name: 'rifiutata' }).click(),
    );
    expect(refused).toMatchObject({ IsPaid: false, RawData: expect.stringContaining('esito=KO') });
    await expect(failed).toBeVisible();
    await customer.expectAccessible();
    await page.keyboard.press('Escape');
    await expect(failed).toBeHidden();
    await expect(page).toHaveURL('/18');

    const accepting = await toGateway(page, 'Paga');
    const paid = await reportAfter(page, () => accepting.getByRole('button', { name: 'Paga' }).click());
    expect(paid).toMatchObject({ IsPaid: true });
    const succeeded = dialog(page, 'Pagamento effettuato!');
    await expect(succeeded).toContainText('Il pagamento si è concluso con successo.');
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await customer.expectAccessible();
    await button(page, 'Chiudi').click();
    await expect(page).toHaveURL('/18');
    await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
    await expect(button(page, 'Paga')).toBeHidden();

    await page.getByRole('link', { name: 'Home' }).click();
    await expect(page.getByRole('list', { name: 'Bollette da pagare' })).toBeVisible();
    await page.goBack();
    await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  });
}

/** Pays at the gateway and closes it before it has led back to the app. */
async function payWithoutWaiting(page: Page): Promise<void> {
  const gateway = await toGateway(page, 'Paga');
  const codTrans = await gateway.locator('[name=codTrans]').inputValue();
  await page.request.get(new URL(`/gateway/end?esito=OK&codTrans=${codTrans}`, gateway.url()).href);
  await closeGateway(page, gateway);
}

test('a payment counts though the customer closed the gateway without waiting, and left the bill', async ({
  page,
  customer,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', '/2');
  const row = page.getByRole('button', { name: /1\.234,56/ });
  await row.click();
  await payWithoutWaiting(page);
  await button(page, 'Indietro').click();
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await expect(row).toContainText(/\bPagata\b/);

  await row.click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  await expect(button(page, 'Paga')).toBeHidden();
});

test('nobody is told how a payment ended before the server can tell', async ({ page, customer }) => {
  const calls: (string | undefined)[] = [];
  page.on('request', (request) => calls.push(/\/api\/payment\/(.*)/.exec(request.url())?.[1]));
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.late}`);
  await expect(button(page, 'Paga')).toBeVisible();
  await customer.server.fail(`idfattura: ${BILLS.late}`, { status: 0 });
  const cutOff = page.waitForEvent('requestfailed');
  await payWithoutWaiting(page);
  await cutOff;
  await expect(button(page, 'Paga')).toBeDisabled();
  await customer.expectAccessible();

  await customer.server.heal();
  await page.getByRole('link', { name: 'Home' }).click();
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  const unpaid = page.getByRole('list', { name: 'Bollette da pagare' });
  await expect(unpaid).toContainText('184,32');
  await expect(unpaid).not.toContainText('1.234,56');
  expect(calls.filter(Boolean)).toEqual(['invoice-checkout']);
});

test('the outcome of a payment is told once, and reported when the server can be reached', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const gateway = await toGateway(page, 'Paga');
  await customer.server.fail('checkout-client-result', { status: 0 });
  const refused = await reportAfter(page, () => gateway.getByRole('button', { name: 'rifiutata' }).click());
  const failed = dialog(page, 'Pagamento non riuscito!');
  await expect(failed).toBeVisible();
  await expect(page).toHaveURL(`/18?idfattura=${BILLS.due}`);

  await customer.server.heal();
  expect(await reportAfter(page, () => page.reload())).toEqual(refused);
  // Nobody has closed it: who was quick to leave may not have read it.
  await failed.getByRole('button', { name: 'Chiudi' }).click();
  await page.reload();
  await expect(button(page, 'Paga')).toBeVisible();
  await page.getByRole('link', { name: 'Home' }).click();
  await expect(page.getByRole('list', { name: 'Bollette da pagare' })).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Paga')).toBeVisible();
  await expect(failed).toBeHidden();
});

test('who closes the gateway learns how it ended once the server knows, and can’t pay again meanwhile', async ({
  page,
  customer,
}) => {
  const calls: (string | undefined)[] = [];
  page.on('request', (request) => calls.push(/\/api\/payment\/(.*)/.exec(request.url())?.[1]));
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.server.change('gateway', { isBusy: true });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.late}`);
  await payWithoutWaiting(page);
  await expect(button(page, 'Paga')).toBeDisabled();
  await page.reload();
  await expect(button(page, 'Paga')).toBeDisabled();
  await customer.server.change('gateway', { isBusy: false });
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  expect(calls.filter(Boolean)).toEqual(['invoice-checkout']);
});

test('a bill that was paid can’t be paid again while the gateway settles, on whatever page', async ({
  page,
  customer,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.server.change('gateway', { isBusy: true });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const gateway = await toGateway(page, 'Paga');
  await gateway.getByRole('button', { name: 'Paga' }).click();
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await expect(button(page, 'Paga')).toBeDisabled();
  await expect(page.getByText('Pagamento ricevuto: lo stiamo registrando')).toBeVisible();
  await customer.expectAccessible();
  await page.reload();
  await expect(button(page, 'Paga')).toBeDisabled();
  await page.goto(`/18?idfattura=${BILLS.late}`);
  await expect(button(page, 'Paga')).toBeEnabled();

  await page.goto('/navigation');
  await page.getByText('Esci').click();
  await expect(page).toHaveURL('/login');
  await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).not.toContain(`${BILLS.due}`);
});

test('who is told that a payment failed, and pays again as the server was late, learns that it went through', async ({
  page,
  customer,
}) => {
  await page.clock.install();
  customer.expectedErrors.push(/status of 400/, /^The payment/);
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.server.change('gateway', { isBusy: true });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  await payWithoutWaiting(page);
  await page.clock.runFor(70_000);
  await dialog(page, 'Pagamento non riuscito!').getByRole('button', { name: 'Chiudi' }).click();

  // Else the page may be the first to ask.
  await page.evaluate(() => Object.defineProperty(document, 'hidden', { value: true }));
  await customer.server.change('gateway', { isBusy: false });
  const { access } = await stored(page, 'jwt');
  const query = `{ fatture(idfattura: ${BILLS.due}) { codiceStatoPagamento } }`;
  const askServer = () => customer.server.call('POST', 'graphql/batch', [{ query, variables: {} }], access);
  await expect.poll(async () => JSON.stringify(await askServer())).toContain('"codiceStatoPagamento":1');
  await button(page, 'Paga').click();
  await dialog(page, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('who comes back from the gateway to a session that has run out learns the outcome after the sign-in', async ({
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
  await page.reload();
  await expect(page.getByRole('navigation', { name: 'Sezioni' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(taken).toHaveLength(1);
});

test('an address that somebody else wrote tells of no payment', async ({ page, customer }) => {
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

test('on a web page a payment leads back to the bill, and its outcome is told and reported once', async ({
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
  for (const [answer, outcome] of [
    ['Carta rifiutata', 'Pagamento non riuscito!'],
    ['Paga', 'Pagamento effettuato!'],
  ]) {
    await button(page, 'Paga').click();
    await expect(page).toHaveTitle('Cassa Serena');
    await button(page, answer).click();
    await dialog(page, outcome).getByRole('button', { name: 'Chiudi' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(page.getByText(/^\d{4}\/0048001$/)).toBeVisible();
  }
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  expect(reports.map(({ IsPaid }) => IsPaid)).toEqual([false, true]);
  expect(reports[1].RawData).toContain('&mail=cassa%40example.it&orario=12%3A30&messaggio=Message+OK');
});

test('who steps back to the gateway after a refusal learns each time how it ended', async ({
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

test('who steps back from the gateway can’t pay again at once: they may have paid there', async ({
  page,
  customer,
}) => {
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.server.change('gateway', { isBusy: true });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-fattura-detail', exact: true }).click();
  await button(page, 'Paga').click();
  await button(page, 'Carta rifiutata').click();
  await dialog(page, 'Pagamento non riuscito!').getByRole('button', { name: 'Chiudi' }).click();
  await button(page, 'Paga').click();
  await expect(page).toHaveTitle('Cassa Serena');
  // Another gateway is open in another tab.
  const other = await page.context().newPage();
  await other.goto(HOST);
  await other.getByRole('link', { name: 'zel-fattura-detail', exact: true }).click();
  await button(other, 'Paga').click();
  await expect(other).toHaveTitle('Cassa Serena');
  await page.goBack();
  await expect(page.getByText('Ci risulta un pagamento in corso')).toBeVisible();
  await expect(button(page, 'Paga')).toBeDisabled();
});

test('on a web page the outcome is told and reported once, in whichever tab it arrives', async ({
  page,
  customer,
}) => {
  const reports: string[] = [];
  page
    .context()
    .on('request', (request) => request.url().includes('client-result') && reports.push(request.url()));
  await customer.server.change('moduli', { 'fen-hvx-x-047': false });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-fattura-detail', exact: true }).click();
  await button(page, 'Paga').click();
  const codTrans = await page.locator('[name=codTrans]').inputValue();
  const other = await page.context().newPage();
  await other.goto(new URL(`/gateway/end?esito=OK&codTrans=${codTrans}`, page.url()).href);
  await dialog(other, 'Pagamento effettuato!').getByRole('button', { name: 'Chiudi' }).click();
  await page.bringToFront();
  // The page is shown as it was left: it doesn't load again.
  await page.goBack({ waitUntil: 'commit' });
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(reports).toHaveLength(1);
});

test('a customer learns that a bill is being paid, or was paid already', async ({ page, customer }) => {
  await customer.server.change('carte', { 1001: null });
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.paidInPart}`);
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

test('a customer pays with the stored card, and removes it', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', `/18?idfattura=${BILLS.due}`);
  const checkout = page.waitForRequest('**/payment/invoice-checkout');
  await (await toGateway(page, 'Paga 1-Click')).close();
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
  await goOn.click();
  await expect(button(page, 'Paga')).toBeVisible();
  await expect(button(page, 'Opzioni pagamento')).toBeHidden();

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
    /^IBANIT60X/,
    'Stato allineamentoIn attesa della banca',
    /^Mandato/,
    'Mandato valido dal01/03/24',
    'Mandato valido al-',
    'Nome firmatarioMARIA',
    'Cognome firmatarioBELLINCIONI',
  ]);
  await customer.expectAccessible();

  await customer.signIn('sara.greco', '/7');
  await expect(page.getByText('Nessuna banca')).toBeVisible();
});

test('who has filtered invoices by a month sees all of them again', async ({ page, customer }) => {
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
  await expect(apply).toBeDisabled();
  await choose(/^Anno Emissione al/, /\d/);
  await apply.click();
  await expect(rows).toHaveCount(0);

  await choose(/^Emissione al/, '--');
  await apply.click();
  await expect(rows).toHaveCount(all);
});
