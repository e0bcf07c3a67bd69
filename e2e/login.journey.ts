import { SMS_CODE } from '../stand-in/features/account.ts';
import { PASSWORD } from '../stand-in/people.ts';
import {
  type Customer,
  HOST,
  answerPictures,
  atRest,
  expect,
  openWithClock,
  stored,
  test,
} from './support/test.ts';

test.beforeEach(async ({ page, customer }) => {
  // The browser logs each failed request.
  customer.expectedErrors.push(/status of (400|503)/);
  await page.goto('/login');
});

/** Presses a button twice with the same values: the server fails at first. */
async function pressTwice({ page, server }: Customer, name: string, path: string): Promise<void> {
  await server.fail(path, { status: 503, times: 1 });
  const button = page.getByRole('button', { name, exact: true });
  await button.click();
  await expect(page.getByRole('alert')).toContainText('Si è verificato un errore');
  await button.click();
}

async function signIn({ page }: Customer, username: string, password = PASSWORD): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'ACCEDI' }).click();
}

test('a customer corrects a wrong password and is signed in', async ({ page, customer }) => {
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page.getByText('Inserisci un username')).toBeVisible();
  await expect(page.getByText('Inserisci una password')).toBeVisible();

  const answer = await customer.holdBack('**/api/login');
  await signIn(customer, 'maria.bellincioni', 'Sbagliata1');
  await expect(page.getByRole('button', { name: '…STO VERIFICANDO' })).toBeDisabled();
  answer();
  await expect(page.getByText('La combinazione username/password non è valida.')).toBeVisible();
  await expect(page.getByLabel('Username')).toHaveValue('maria.bellincioni');
  await expect(page.getByLabel('Password', { exact: true })).toHaveAttribute('aria-invalid', 'true');
  await customer.expectAccessible();

  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/');
});

test('a customer replaces an expired password and is signed in', async ({ page, customer }) => {
  await signIn(customer, 'carlo.riva');
  await expect(page.getByRole('heading', { name: 'Password scaduta' })).toBeVisible();
  await expect(page.getByText('Usa almeno 8 caratteri.')).toBeVisible();
  await customer.expectAccessible();

  const password = page.getByLabel('Nuova password', { exact: true });
  const repeated = page.getByLabel('Ripeti nuova password');
  await password.fill('Benvenuto2');
  await repeated.fill('Benvenuto3');
  await page.getByRole('button', { name: 'AGGIORNA PASSWORD' }).click();
  await expect(page.getByText('Le password non corrispondono')).toBeVisible();

  await password.fill(PASSWORD);
  await repeated.fill(PASSWORD);
  await page.getByRole('button', { name: 'AGGIORNA PASSWORD' }).click();
  await expect(
    page.getByText('La password deve essere diversa dalle ultime password utilizzate'),
  ).toBeVisible();

  await password.fill('Benvenuto2');
  await repeated.fill('Benvenuto2');
  await pressTwice(customer, 'AGGIORNA PASSWORD', 'change-password');
  await expect(page.getByText('Password aggiornata!')).toBeVisible();
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page).toHaveURL('/');
});

test('a new password whose answer was lost is called possibly active, and signs the customer in', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await signIn(customer, 'carlo.riva');
  await page.getByLabel('Nuova password', { exact: true }).fill('Benvenuto2');
  await page.getByLabel('Ripeti nuova password').fill('Benvenuto2');
  await page.route('**/change-password', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await page.getByRole('button', { name: 'AGGIORNA PASSWORD' }).click();
  await expect(page.getByRole('alert')).toContainText('Non sappiamo se la nuova password è già attiva');
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'TORNA AL LOGIN' }).click();
  await signIn(customer, 'carlo.riva', 'Benvenuto2');
  await expect(page).toHaveURL('/');
});

test('a customer whose mail address is not verified yet can correct it', async ({ page, customer }) => {
  await signIn(customer, 'elena.marini');
  await expect(
    page.getByText('Abbiamo inviato una email di verifica a elena.marini@example.it.'),
  ).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('button', { name: 'Non è la tua email?' }).click();
  const address = page.getByLabel('Indirizzo email');
  await expect(address).toHaveValue('');
  await address.fill('elena');
  await page.getByRole('button', { name: 'CONTINUA' }).click();
  await expect(page.getByText('Inserisci un indirizzo email valido')).toBeVisible();
  await customer.expectAccessible();

  await customer.server.fail('resend-confirmation-email', {
    status: 400,
    errors: { numberOfRequestExceed: true },
    times: 1,
  });
  await address.fill('elena@example.it');
  await page.getByRole('button', { name: 'CONTINUA' }).click();
  await expect(
    page.getByText("Hai superato il numero massimo di richieste. Riprova tra un'ora."),
  ).toBeVisible();
  await page.getByRole('button', { name: 'ANNULLA' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'ACCEDI' })).toBeEnabled();
});

test('a customer replaces a wrong phone number and verifies it by SMS', async ({ page, customer }) => {
  await signIn(customer, 'dario.costa');
  const code = page.getByLabel('Inserisci il codice');
  await code.focus();
  await code.blur();
  await expect(page.getByText('Codice non corretto')).toBeHidden();
  await code.fill('1');
  await page.getByRole('button', { name: 'Verifica', exact: true }).click();
  await expect(page.getByText('Codice non corretto')).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('button', { name: 'non è il tuo numero di cellulare?' }).click();
  await expect(page.getByRole('heading', { name: 'Inserisci il tuo numero di cellulare' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Modifica' })).toBeDisabled();
  await customer.expectAccessible();
  const country = page.getByLabel('Prefisso internazionale');
  await country.click();
  // Without the focus, the browser closes the list.
  await expect(country).toBeFocused();
  await country.selectOption('Romania (+40)');
  await page.getByLabel('Cellulare').fill('0722 123 456');
  await pressTwice(customer, 'Modifica', 'user/cellulare');

  await expect(page.getByText('Ti abbiamo inviato un SMS al numero +40722123456')).toBeVisible();
  await code.fill(SMS_CODE);
  await pressTwice(customer, 'Verifica', 'otp/login/verify');
  await expect(page).toHaveURL('/');
});

test('the dialog for the code opens with the next try after its script failed to load', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  // The app loads the scripts of the next screens in advance.
  await atRest(page);
  await page.route('**/*.js', (route) => route.abort());
  await signIn(customer, 'dario.costa');
  await expect(page.getByRole('alert')).toContainText('Si è verificato un errore');
  await page.unroute('**/*.js');
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page.getByLabel('Inserisci il codice')).toBeVisible();
});

test('a code by SMS signs the customer in, though the call that sent it got no answer', async ({
  page,
  customer,
}) => {
  await openWithClock(page, '/login');
  const asked = page.waitForRequest('**/otp/login/send');
  await page.route('**/otp/login/send', () => {});
  await signIn(customer, 'dario.costa');
  await asked;
  await page.getByLabel('Inserisci il codice').fill(SMS_CODE);
  await page.clock.runFor(20_000);
  await page.getByRole('button', { name: 'Verifica', exact: true }).click();
  await expect(page).toHaveURL('/');
});

test('a customer who needs a code sees an error when the retailer has set no text for the SMS', async ({
  page,
  customer,
}) => {
  await customer.server.change('config', { zelOtpLogInMessage: null });
  await page.reload();
  await signIn(customer, 'dario.costa');
  await expect(page.getByText('Si è verificato un errore')).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByRole('button', { name: 'ACCEDI' })).toBeEnabled();
});

test('a customer who has forgotten the password gets a mail', async ({ page, customer }) => {
  const refusal = page.getByText('La combinazione username/password non è valida.');
  await signIn(customer, 'maria.bellincioni', 'Sbagliata1');
  await expect(refusal).toBeVisible();
  await page.getByRole('button', { name: 'Non ricordi i dati di accesso?' }).click();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Ho dimenticato la password' }).click();
  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByText('Inserisci il tuo indirizzo email')).toBeVisible();
  await customer.expectAccessible();

  await page.getByLabel('Indirizzo email').fill('maria.bellincioni@example.it');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByText('Mail inviata')).toBeVisible();
  await page.getByRole('button', { name: 'TORNA AL LOGIN' }).click();
  await expect(page.getByRole('button', { name: 'ACCEDI' })).toBeVisible();
  await expect(refusal).toBeHidden();
});

test('a customer who has forgotten the password corrects a wrong user name and gets a mail', async ({
  page,
  customer,
}) => {
  await page.getByRole('button', { name: 'Non ricordi i dati di accesso?' }).click();
  await page.getByRole('button', { name: 'Ho dimenticato la password' }).click();
  const username = page.getByLabel('Username');
  const address = page.getByLabel('Indirizzo email');
  await username.fill('paolo.ferri');
  await address.fill('maria.bellincioni@example.it');
  const answer = await customer.holdBack('**/recovery-password/send');
  await address.press('Enter');
  await expect(page.getByRole('button', { name: '…INVIO EMAIL' })).toBeDisabled();
  await page.keyboard.type('.it');
  answer();
  await expect(page.getByText('Email non trovata')).toBeVisible();
  await expect(address).toHaveValue('maria.bellincioni@example.it');

  await username.fill('maria.bellincioni');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByText('Mail inviata')).toBeVisible();
});

test('the form for a forgotten password sends an unknown user name only once', async ({ page }) => {
  await page.getByRole('button', { name: 'Non ricordi i dati di accesso?' }).click();
  await page.getByRole('button', { name: 'Ho dimenticato la password' }).click();
  await page.getByLabel('Indirizzo email').fill('maria.bellincioni@example.it');
  const username = page.getByLabel('Username');
  const send = page.getByRole('button', { name: 'INVIA' });
  let calls = 0;
  page.on('request', (request) => (calls += Number(request.url().includes('recovery-password'))));
  await send.click();
  await expect(page.getByText('Inserisci il tuo username')).toBeVisible();
  await username.fill('maria');
  await send.click();
  await expect(page.getByText('Username non trovato')).toBeVisible();
  const before = calls;
  await send.click();
  await expect(username).toBeFocused();
  await expect(page.getByText('Username non trovato')).toBeVisible();
  expect(calls).toBe(before);

  // Phone keyboards add a blank.
  await username.fill('maria.bellincioni ');
  await send.click();
  await expect(page.getByText('Mail inviata')).toBeVisible();
});

test('a customer who has forgotten the user name gets a mail', async ({ page, customer }) => {
  await page.getByRole('button', { name: 'Non ricordi i dati di accesso?' }).click();
  await page.getByRole('button', { name: "Ho dimenticato l'username" }).click();
  await page.getByLabel('Codice cliente').fill('1002');
  await page.getByLabel('Indirizzo email').fill('maria.bellincioni@example.it');
  await page.getByRole('button', { name: 'INVIA' }).click();
  await expect(page.getByText('Codice cliente non trovato')).toBeVisible();
  await expect(page.getByText('Email non trovata')).toBeVisible();

  await page.getByLabel('Codice cliente').fill('1001');
  await pressTwice(customer, 'INVIA', 'recovery-username');
  await expect(page.getByText('Mail inviata')).toBeVisible();
});

test('a sign-in succeeds with the next try after the server failed', async ({ page, customer }) => {
  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await pressTwice(customer, 'ACCEDI', 'user/info');
  await expect(page).toHaveURL('/');
});

test('a sign-in without an answer ends with an error after a minute, and succeeds with the next try', async ({
  page,
}) => {
  await openWithClock(page, '/login');
  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  for (const path of ['**/api/login', '**/user/info']) {
    const asked = page.waitForRequest(path);
    await page.route(path, () => {});
    await page.getByRole('button', { name: 'ACCEDI' }).click();
    await asked;
    await page.clock.runFor(60_000);
    await expect(page.getByRole('alert')).toContainText('Si è verificato un errore');
    await page.unroute(path);
  }
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page).toHaveURL('/');
});

for (const [username, notice] of [
  ['franco.neri', 'Attivazione in corso'],
  ['rita.sala', "L'utente non è attivo."],
  ['irene.lodi', 'Inserisci il tuo numero di cellulare'],
]) {
  test(`a customer whose account can’t be used yet is told why: ${notice}`, async ({ page, customer }) => {
    await signIn(customer, username);
    await expect(page.getByText(notice)).toBeVisible();
    await customer.expectAccessible();
  });
}

for (const widget of ['zel-login', 'zel-login-modal']) {
  test(`a customer who replaces an expired password on a web page is led to the page after sign-ins: ${widget}`, async ({
    page,
    customer,
  }) => {
    await customer.server.change('config', { zelLoginRedirectUrl: '/dettaglio' });
    await page.goto(`${HOST}/${widget}`);
    await signIn(customer, 'carlo.riva');
    await page.getByLabel('Nuova password', { exact: true }).fill('Benvenuto2');
    await customer.expectAccessible();
    await page.getByLabel('Ripeti nuova password').fill('Benvenuto2');
    await page.getByRole('button', { name: 'AGGIORNA PASSWORD' }).click();
    await page.getByRole('button', { name: 'ACCEDI' }).click();
    await expect(page).toHaveURL(`${HOST}/dettaglio`);
  });
}

test('a customer who confirms the phone number in the dialog of "zel-login" is signed in', async ({
  page,
  customer,
}) => {
  // The page after the sign-in shows the customer's picture.
  await answerPictures(page);
  await page.goto(`${HOST}/zel-login`);
  await signIn(customer, 'dario.costa');
  await page.getByLabel('Inserisci il codice').fill(SMS_CODE);
  await page.getByRole('button', { name: 'Verifica', exact: true }).click();
  await expect.poll(() => stored(page, 'auth')).toMatchObject({ user: { username: 'dario.costa' } });
});
