import type { Page, Route } from '@playwright/test';
import { PASSWORD } from '../stand-in/people.ts';
import { Customer, HOST, atRest, expect, linkTo, stored, test, answerPictures } from './support/test.ts';

/** Opens the app with an expired access token, on a phone whose clock is `lag` milliseconds slow. */
async function wakeUpLater(
  customer: Customer,
  username: string,
  lag = 0,
  ...otherTabs: Page[]
): Promise<void> {
  await customer.signIn(username, '/assets/favicon.svg');
  await customer.server.change('sessions', { tokenSeconds: -60 });
  const { access_token, refresh_token } = await customer.server.logIn(username);
  await customer.server.change('sessions', { tokenSeconds: 1200 });
  const expired = {
    access: access_token,
    refresh: refresh_token,
    expiration: new Date(Date.now() - 60_000 + lag).toISOString(),
  };
  await customer.page.evaluate((tokens) => {
    const jwt = JSON.parse(localStorage.getItem('vesk-app-jwt') ?? '{}');
    localStorage.setItem('vesk-app-jwt', JSON.stringify({ ...jwt, ...tokens }));
  }, expired);
  await Promise.all([customer.page, ...otherTabs].map((tab) => tab.goto('/')));
}

test('a customer stays signed in after a reload and without a connection, until the server refuses the session', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/, /not authorized/);
  await customer.signIn('maria.bellincioni');
  await page.reload();
  await expect(page.getByRole('img', { name: 'Zanfor' })).toBeVisible();
  await expect(page).toHaveURL('/');

  await customer.server.fail('api/', { status: 0 });
  await page.reload();
  await expect(page.getByRole('link', { name: 'Riprova' })).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
  await customer.server.heal();
  await page.getByRole('link', { name: 'Riprova' }).click();
  await expect(page.getByRole('img', { name: 'Zanfor' })).toBeVisible();
  await expect(page).toHaveURL('/');

  await customer.server.fail('user/info', { status: 401 });
  await customer.server.fail('refresh-token', { status: 401 });
  await page.reload();
  await expect(page).toHaveURL('/login');
  expect(await stored(page, 'auth')).toEqual({ pending: false, isAdmin: false, expiredUser: 101 });
  expect(await stored(page, 'jwt')).toEqual({ expired: false });
});

test('an expired token is renewed before the first calls', async ({ page, customer }) => {
  const calls: string[] = [];
  page.on('response', (response) => {
    const [, path] = response.url().split('/api/');
    if (path && response.request().method() !== 'OPTIONS') {
      calls.push(`${path} ${response.status()}`);
    }
  });
  await wakeUpLater(customer, 'maria.bellincioni');
  await expect.poll(() => calls).toContain('user/info 200');
  expect(calls.indexOf('refresh-token 200')).toBeLessThan(calls.indexOf('user/info 200'));
  expect(calls.filter((call) => !call.endsWith('200'))).toEqual([]);
  await expect(page).toHaveURL('/');
});

test('a customer whose phone has a slow clock stays signed in', async ({ page, customer }) => {
  customer.expectedErrors.push(/status of 401/);
  let refreshes = 0;
  page.on('request', (request) => (refreshes += Number(request.postData()?.includes('refresh_token') ?? 0)));
  await wakeUpLater(customer, 'maria.bellincioni', 3_600_000);
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toContainText('POD: IT001E48271635');
  await expect(page.getByRole('list', { name: 'Bollette da pagare' })).toBeVisible();
  expect(refreshes).toBe(1);
});

test('a customer stays signed in when two tabs open with an expired token', async ({ page, customer }) => {
  const renewals: number[] = [];
  page.context().on('response', (response) => {
    if (response.url().endsWith('refresh-token') && response.request().method() === 'POST') {
      renewals.push(response.status());
    }
  });
  const answer = await customer.holdBack('**/refresh-token');
  const other = await page.context().newPage();
  await wakeUpLater(customer, 'maria.bellincioni', 0, other);
  await atRest(page, 'refresh-token');
  await atRest(other, 'refresh-token');
  answer();
  for (const tab of [page, other]) {
    await expect(tab.getByRole('list', { name: 'Le tue forniture' })).toContainText('POD: IT001E48271635');
  }
  expect(renewals).toEqual([200, 200]);
});

test('a token that expired without a connection is renewed when the server is back', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.server.fail('refresh-token', { status: 0 });
  await wakeUpLater(customer, 'maria.bellincioni');
  const again = page.getByRole('link', { name: 'Riprova' });
  await expect(again).toBeVisible();
  await customer.server.heal();
  await again.click();
  await expect
    .poll(async () => Date.parse((await stored(page, 'jwt')).expiration))
    .toBeGreaterThan(Date.now());
  await expect(page.getByRole('navigation', { name: 'Sezioni' })).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
});

test('a link of another front end signs a customer in after a question', async ({ page, customer }) => {
  customer.expectedErrors.push(/not authorized/);
  const { access_token } = await customer.server.logIn('maria.bellincioni');
  const actions = [{ token: access_token, type: '[auth] SharedLogin' }];
  await page.goto(`/#vskdo=${encodeURIComponent(btoa(JSON.stringify(actions)))}`);
  // Anybody can write such a link: without the question, customers could enter their data in another account.
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come maria.bellincioni?' });
  await question.getByRole('button', { name: 'Accedi' }).click();
  await expect(page).toHaveURL('/');
  await expect(page.getByRole('img', { name: 'Zanfor' })).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
});

test('a sign-in link whose check is cut off can be checked again', async ({ page, customer }) => {
  customer.expectedErrors.push(/Failed to load resource/);
  const { access_token: token } = await customer.server.logIn('maria.bellincioni');
  const checking = page.getByRole('dialog', { name: 'Sto verificando il link…' });
  const failure = page.getByRole('dialog', { name: 'Accesso non riuscito' });
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come maria.bellincioni?' });
  for (const address of ['/', `${HOST}/zel-elenco-fatture`]) {
    const held = new Promise<Route>((hold) => void page.route('**/shared-login', hold, { times: 1 }));
    await page.goto(linkTo(address, { type: '[auth] SharedLogin', token }));
    await expect(checking).toBeVisible();
    await (await held).abort();
    await expect(failure).toContainText('problemi di connessione');
    await expect(checking).toBeHidden();
    await customer.expectAccessible();
    await failure.getByRole('button', { name: 'Riprova' }).click();
    await question.getByRole('button', { name: 'Annulla' }).click();
    await page.reload();
    await expect(page.getByRole('button', { name: /accedi/i }).first()).toBeVisible();
    await expect(page.getByRole('dialog')).toBeHidden();
  }
});

test('a sign-in link asks before it replaces the signed-in customer', async ({ page, customer }) => {
  const open = async (username: string) => {
    const { access_token: token } = await customer.server.logIn(username);
    await page.goto('about:blank');
    await page.goto(linkTo('/', { type: '[auth] SharedLogin', token }));
  };
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come paolo.ferri?' });
  await customer.signIn('maria.bellincioni');
  await selectSupply(page);
  const session = await stored(page, 'jwt');

  await open('paolo.ferri');
  await expect(question).toBeVisible();
  await expect(page).toHaveURL('/');
  await customer.expectAccessible();
  await question.getByRole('button', { name: 'Annulla' }).click();
  await expect(question).toBeHidden();
  expect(await stored(page, 'jwt')).toEqual(session);
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });

  await open('paolo.ferri');
  await question.getByRole('button', { name: 'Accedi' }).click();
  await expect.poll(async () => (await stored(page, 'jwt')).username).toBe('paolo.ferri');
  await expect(page.getByRole('navigation', { name: 'Sezioni' })).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'paolo.ferri' } });
  expect(await stored(page, 'fornitura')).toEqual({ local: {}, global: {} });

  const { refresh } = await stored(page, 'jwt');
  await open('paolo.ferri');
  await expect.poll(async () => (await stored(page, 'jwt')).refresh).not.toBe(refresh);
  await expect(question).toBeHidden();
});

test('a sign-in link with an invalid token says so, and the customer stays signed in', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 401/, /not authorized/);
  const link = linkTo('/', { type: '[auth] SharedLogin', token: 'a.b.c' });
  await page.goto(link);
  await expect(page.getByRole('alert')).toContainText('Si è verificato un errore inaspettato.');

  await customer.signIn('maria.bellincioni', '/assets/favicon.svg');
  await page.goto(link);
  const notice = page.getByRole('dialog', { name: 'Accesso non riuscito' });
  await expect(notice).toBeVisible();
  await customer.expectAccessible();
  await notice.getByRole('button').click();
  await expect(page.getByRole('navigation', { name: 'Sezioni' })).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
});

test('a tab shows the new customer after a sign-in in another tab', async ({ customer, page }) => {
  await customer.signIn('maria.bellincioni', '/13');
  await expect(page.getByText('Bellincioni', { exact: true })).toBeVisible();
  const other = new Customer(await page.context().newPage(), customer.server);
  await other.signIn('paolo.ferri', '/assets/favicon.svg');
  await expect(page.getByText('Ferri', { exact: true })).toBeVisible();
});

test('a tab shows the new customer record after a change in another tab', async ({ customer, page }) => {
  await customer.signIn('giulia.conti', '/navigation');
  await expect(page.getByRole('link', { name: 'CAMBIA ANAGRAFICA' })).toBeVisible();
  const other = await page.context().newPage();
  await other.goto('/select-anagrafica');
  await other.getByRole('button', { name: /Aurora/ }).click();
  await expect(page.getByText(/Aurora/i)).toBeVisible();
});

/** Selects the first supply for the whole app. */
async function selectSupply(page: Page): Promise<void> {
  await page.getByRole('list', { name: 'Le tue forniture' }).getByRole('button').first().click();
  await expect.poll(() => stored(page, 'fornitura')).toHaveProperty('global.idSede');
}

test('a change of the customer record clears the supply that another tab has selected', async ({
  customer,
  page,
}) => {
  await customer.signIn('luca.moretti');
  const other = await page.context().newPage();
  await other.goto('/select-anagrafica');
  const record = other.getByRole('button', { name: /Anna/i });
  await expect(record).toBeVisible();
  await selectSupply(page);
  await record.click();
  await expect(other).toHaveURL('/');
  expect(await stored(other, 'fornitura')).toEqual({ local: {}, global: {} });
});

test('a sign-in that changes the customer record clears the selected supply', async ({ customer, page }) => {
  await answerPictures(page);
  await page.setViewportSize({ width: 1280, height: 900 });
  await customer.server.change('config', { zelLoginRedirectUrl: '/pagina' });
  await customer.signIn('luca.moretti', `${HOST}/pagina`);
  await page.getByRole('button', { name: 'Profilo' }).click();
  await page.getByRole('menuitem', { name: /anagrafica/i }).click();
  await page.getByRole('dialog').getByText(/Anna/i).click();
  await expect.poll(() => stored(page, 'auth')).toHaveProperty('anagrafica.idAnagrafica', 1041);
  await expect(page.getByRole('row', { name: 'Viale Dei Tigli 5' }).first()).toBeVisible();
  await atRest(page);
  await page.evaluate(() =>
    localStorage.setItem('vesk-app-fornitura', '{"local":{},"global":{"idSede":7041}}'),
  );
  await page.goto(`${HOST}/zel-login`);
  await signInAgain(customer, 'luca.moretti');
  await expect(page).toHaveURL(`${HOST}/pagina`);
  expect(await stored(page, 'auth')).toMatchObject({ anagrafica: { idAnagrafica: 1004 } });
  expect(await stored(page, 'fornitura')).toEqual({ local: {}, global: {} });
});

test('a link to a site shows it after a sign-in on a web page', async ({ customer, page }) => {
  const inputs = encodeURIComponent(
    JSON.stringify({ detailConfig: { fields: [{ fieldRef: 'indirizzo' }] } }),
  );
  await page.goto(
    linkTo(`${HOST}/zel-dettaglio-sede?inputs=${inputs}`, {
      fornitura: { idSede: 7001 },
      mode: 'local',
      type: '[Fornitura] Use',
    }),
  );
  await signInAgain(customer, 'maria.bellincioni');
  await expect(page.locator('zel-dettaglio-sede')).toContainText('Garibaldi', { ignoreCase: true });
});

test('a step through the history to an unconfirmed sign-in link keeps the signed-in customer', async ({
  customer,
  page,
}) => {
  const { access_token: token } = await customer.server.logIn('paolo.ferri');
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come paolo.ferri?' });
  await customer.signIn('maria.bellincioni');
  await page.goto('about:blank');
  await page.goto(linkTo('/', { type: '[auth] SharedLogin', token }));
  await expect(question).toBeVisible();
  await page.goBack();
  const answered = page.waitForResponse(
    (response) => response.url().endsWith('user/info') && response.request().method() === 'GET',
  );
  await page.goForward();
  expect(await (await answered).json()).toMatchObject({ userInfo: { username: 'maria.bellincioni' } });
});

test('a customer who is signed in stays so after a wrong password on the login page', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await customer.signIn('maria.bellincioni', '/login');
  const session = await stored(page, 'jwt');
  await page.getByLabel('Username').fill('paolo.ferri');
  await page.getByLabel('Password', { exact: true }).fill('Sbagliata1');
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page.getByText('La combinazione username/password non è valida.')).toBeVisible();
  expect(await stored(page, 'jwt')).toEqual(session);
  await page.goto('/');
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
});

test('a change of the customer record shows progress while the session is renewed', async ({
  customer,
  page,
}) => {
  const answer = await customer.holdBack('**/refresh-token');
  await wakeUpLater(customer, 'giulia.conti');
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'CAMBIA ANAGRAFICA' }).click();
  await page.getByRole('button', { name: /Aurora/ }).click();
  await expect(page.getByText('Cambio in corso...')).toBeVisible();
  await customer.expectAccessible('refresh-token');
  answer();
  await expect(page).toHaveURL('/');
});

test('a customer can change records and sign out though the configuration fails to load', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 503/, /not authorized/);
  await customer.signIn('giulia.conti', '/select-anagrafica');
  await customer.server.fail('api/config', { status: 503, but: 'moduli' });
  await page.reload();
  await page.getByRole('button', { name: /Aurora/ }).click();
  await expect(page).toHaveURL('/');
  await page.goto('/navigation');
  await page.getByText('Esci').click();
  await expect(page).toHaveURL('/login');
});

/** Reloads the page while the server refuses all tokens, which ends the session. */
async function runOut({ page, server }: Customer): Promise<void> {
  await server.fail('', { status: 401, but: 'config|moduli' });
  // Waits only until the new page begins, because the app may leave for the sign-in before the page has loaded.
  await page.reload({ waitUntil: 'commit' });
  await expect(page.getByLabel('Username')).toBeVisible();
  await server.heal();
}

async function signInAgain({ page }: Customer, username = 'maria.bellincioni'): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'ACCEDI' }).click();
}

test('a customer whose session ran out returns to the same page and selection after the sign-in', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  await customer.signIn('maria.bellincioni');
  await page.getByRole('list', { name: 'Le tue forniture' }).getByRole('button').first().click();
  const supply = page.getByRole('button', { name: 'IT001E48271635' });
  // The home page shows the code of the supply, too.
  await expect(page).not.toHaveURL('/');
  await expect(supply).toBeVisible();
  const address = page.url();
  await runOut(customer);
  await signInAgain(customer);
  await expect(page).toHaveURL(address);
  await expect(supply).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/');

  await page.setViewportSize({ width: 1280, height: 900 });
  // An ordinary sign-in leads to this page.
  await customer.server.change('config', { zelLoginRedirectUrl: '/dettaglio' });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  await page.getByRole('link', { name: 'dettaglio movimenti' }).first().click();
  const movement = page.getByText('Incasso carta di credito');
  await expect(movement).toBeVisible();
  await runOut(customer);
  await signInAgain(customer);
  await expect(movement).toBeVisible();
});

test('a customer whose session ran out has the same customer record after the sign-in', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  await customer.signIn('giulia.conti', '/select-anagrafica');
  await page.getByRole('button', { name: /Aurora/ }).click();
  await expect(page).toHaveURL('/');
  const before = (await stored(page, 'auth')).anagrafica;
  await page.goto('/2');
  await runOut(customer);
  await signInAgain(customer, 'giulia.conti');
  await expect(page).toHaveURL('/2');
  expect((await stored(page, 'auth')).anagrafica).toEqual(before);
});

test('a contract that was begun is kept when the session runs out, and deleted for another customer', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  const inputs = { tokenAcceptanceMode: 'ONLY', includedTokens: ['casa-prezzo-fisso'] };
  const offer = `${HOST}/zelk-adesione?${new URLSearchParams({ token: 'casa-prezzo-fisso', inputs: JSON.stringify(inputs) })}`;
  const name = page.getByLabel('Nome', { exact: true });
  await customer.signIn('maria.bellincioni', offer);
  await name.fill('Anna');
  const other = await page.context().newPage();
  await other.goto(offer);
  await other.getByLabel('Nome', { exact: true }).fill('Carlo');
  await customer.server.fail('user/info', { status: 401 });
  await customer.server.fail('refresh-token', { status: 401 });
  const reloaded = other.waitForEvent('load');
  await page.reload();
  await expect(name).toHaveValue('Anna');
  await reloaded;
  await expect(other.getByLabel('Nome', { exact: true })).toHaveValue('Carlo');
  await other.close();
  await customer.server.heal();
  await page.goto(`${HOST}/zel-login`);
  await signInAgain(customer);
  await expect(name).toHaveValue('Anna');

  await customer.signIn('paolo.ferri', offer);
  await expect(name).toHaveValue('');
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('Anna');
});
