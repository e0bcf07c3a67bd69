import type { Page, Route } from '@playwright/test';
import { PASSWORD } from '../stand-in/people.ts';
import { Customer, HOST, atRest, expect, linkTo, stored, test } from './support/test.ts';

/** The app as it wakes up after the access token has expired, on a phone whose clock may lag (milliseconds). */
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

test('a session outlives reloads and a lost connection, and ends when the server refuses it', async ({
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
  expect(await stored(page, 'auth')).toEqual({ pending: false, isAdmin: false });
  expect(await stored(page, 'jwt')).toEqual({ expired: false });
});

test('an expired token is replaced before the first calls go out', async ({ page, customer }) => {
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

test('a phone whose clock lags keeps its customer signed in', async ({ page, customer }) => {
  customer.expectedErrors.push(/status of 401/);
  let refreshes = 0;
  page.on('request', (request) => (refreshes += Number(request.postData()?.includes('refresh_token') ?? 0)));
  await wakeUpLater(customer, 'maria.bellincioni', 3_600_000);
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toContainText('POD: IT001E48271635');
  await expect(page.getByRole('list', { name: 'Bollette da pagare' })).toBeVisible();
  expect(refreshes).toBe(1);
});

test('two tabs that wake up together keep their customer signed in', async ({ page, customer }) => {
  const renewals: number[] = [];
  page.context().on('response', (response) => {
    if (response.url().endsWith('refresh-token') && response.request().method() === 'POST') {
      renewals.push(response.status());
    }
  });
  await customer.server.fail('refresh-token', { delay: 1000 });
  const other = await page.context().newPage();
  await wakeUpLater(customer, 'maria.bellincioni', 0, other);
  for (const tab of [page, other]) {
    await expect(tab.getByRole('list', { name: 'Le tue forniture' })).toContainText('POD: IT001E48271635');
  }
  expect(renewals).toEqual([200, 200]);
});

test('a token that expired without a connection is replaced when the server is back', async ({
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

test('a renewal without an answer holds no tab up, and its late answer serves all', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 401/);
  await page.clock.install();
  const tabs = [page, await page.context().newPage()];
  await customer.leaveUnanswered('**/refresh-token', async () => {
    await wakeUpLater(customer, 'maria.bellincioni', 0, tabs[1]);
    for (const tab of tabs) {
      await expect(tab.getByText('Riprova').first()).toBeVisible();
    }
  });
  for (const tab of tabs) {
    await tab.getByText('Riprova').first().click();
  }
  for (const tab of tabs) {
    await expect(tab.getByRole('list', { name: 'Le tue forniture' })).toContainText('POD: IT001E48271635');
  }
});

test('a link of another front end hands its session over, to somebody who is signed out', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/not authorized/);
  const { access_token } = await customer.server.logIn('maria.bellincioni');
  const actions = [{ token: access_token, type: '[auth] SharedLogin' }];
  await page.goto(`/#vskdo=${encodeURIComponent(btoa(JSON.stringify(actions)))}`);
  // Anybody can write a link, and what is entered then is theirs.
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come maria.bellincioni?' });
  await question.getByRole('button', { name: 'Accedi' }).click();
  await expect(page).toHaveURL('/');
  await expect(page.getByRole('img', { name: 'Zanfor' })).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
});

test('a link that nobody answers signs in after a reload, or another try', async ({ page, customer }) => {
  customer.expectedErrors.push(/Failed to load resource/);
  const { access_token: token } = await customer.server.logIn('maria.bellincioni');
  const checking = page.getByRole('dialog', { name: 'Sto verificando il link…' });
  const failure = page.getByRole('dialog', { name: 'Accesso non riuscito' });
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come maria.bellincioni?' });
  for (const address of ['/', `${HOST}/zel-elenco-fatture`]) {
    const held: Route[] = [];
    await page.route('**/shared-login', (route) => void held.push(route), { times: 2 });
    await page.goto(linkTo(address, { type: '[auth] SharedLogin', token }));
    await expect(checking).toBeVisible();
    await page.reload();
    await expect(checking).toBeVisible();
    await held[1].abort();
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

test('a link makes nobody another customer unasked', async ({ page, customer }) => {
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

  await open('paolo.ferri');
  await expect.poll(async () => (await stored(page, 'jwt')).refresh).not.toBe(session.refresh);
  await expect(question).toBeHidden();
});

test('a link with a worthless token says so, and ends no session', async ({ page, customer }) => {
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

test('a tab whose customer has changed in another one follows, and gives nobody their session back', async ({
  customer,
  page,
}) => {
  await customer.signIn('maria.bellincioni', '/13');
  await expect(page.getByText('Bellincioni', { exact: true })).toBeVisible();
  const other = new Customer(await page.context().newPage(), customer.server);
  await other.signIn('paolo.ferri', '/assets/favicon.svg');
  await expect(page.getByText('Ferri', { exact: true })).toBeVisible();
});

test('a sign-in leads every tab that shows the form home', async ({ customer, page }) => {
  await page.goto('/signup');
  await page.goto('/login');
  await expect(page.getByLabel('Username')).toBeVisible();
  const other = new Customer(await page.context().newPage(), customer.server);
  await other.signIn('maria.bellincioni', '/assets/favicon.svg');
  await expect(page).toHaveURL('/');
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/signup');
});

for (const widget of ['zel-login', 'zel-login-modal']) {
  test(`a sign-in leads on every web page that holds nothing but the login: ${widget}`, async ({
    customer,
    page,
  }) => {
    await customer.server.change('config', { zelLoginRedirectUrl: '/dettaglio' });
    await page.goto(`${HOST}/${widget}`);
    await page.getByLabel('Username').fill('maria');
    const list = await page.context().newPage();
    await list.goto(HOST);
    await list.getByRole('link', { name: 'zel-contatti-table' }).click();
    await expect(list.getByLabel('Username')).toBeVisible();
    const other = new Customer(await page.context().newPage(), customer.server);
    await other.signIn('maria.bellincioni', `${HOST}/assets/favicon.svg`);
    await expect(page).toHaveURL(`${HOST}/dettaglio`);
    await expect(list.getByRole('row', { name: 'Anna' })).toBeVisible();
  });
}

test('of two sign-ins at once the later one counts in both tabs, and nothing of the other stays', async ({
  page,
}) => {
  const other = await page.context().newPage();
  const submit = async (tab: Page, username: string) => {
    await tab.getByLabel('Username').fill(username);
    await tab.getByLabel('Password', { exact: true }).fill(PASSWORD);
    await tab.getByRole('button', { name: 'ACCEDI' }).click();
  };
  for (const tab of [page, other]) {
    await tab.goto('/login');
  }
  const held = new Promise<Route>((hold) => void other.route('**/user/info', hold, { times: 1 }));
  await submit(other, 'paolo.ferri');
  const answer = await held;
  await submit(page, 'maria.bellincioni');
  await selectSupply(page);
  await page.goto('/13');
  await expect(page.getByText('Bellincioni', { exact: true })).toBeVisible();
  await answer.continue();
  await expect(page.getByText('Ferri', { exact: true })).toBeVisible();
  await expect(other).toHaveURL('/');
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'paolo.ferri' } });
  expect(await stored(page, 'jwt')).toMatchObject({ username: 'paolo.ferri' });
  expect(await stored(page, 'fornitura')).toEqual({ local: {}, global: {} });
});

test('a refused sign-in leaves its tab to whom another one has signed in meanwhile', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 400/);
  const other = new Customer(await page.context().newPage(), customer.server);
  await page.goto('/login');
  const held = new Promise<Route>((hold) => void page.route('**/api/login', hold, { times: 1 }));
  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByLabel('Password', { exact: true }).fill('Sbagliata1');
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  const answer = await held;
  await other.signIn('maria.bellincioni', '/13');
  await expect(other.page.getByText('Bellincioni', { exact: true })).toBeVisible();
  await answer.continue();
  await expect(page).toHaveURL('/');
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
});

test('a tab whose customer record has changed in another one follows, and does not switch it back', async ({
  customer,
  page,
}) => {
  await customer.signIn('giulia.conti', '/navigation');
  await expect(page.getByRole('link', { name: 'CAMBIA ANAGRAFICA' })).toBeVisible();
  const other = await page.context().newPage();
  await other.goto('/select-anagrafica');
  await other.getByRole('button', { name: /Aurora/ }).click();
  await expect(page.getByText(/Aurora/i)).toBeVisible();
});

/** The first one, as the current supply of the whole app. */
async function selectSupply(page: Page): Promise<void> {
  await page.getByRole('list', { name: 'Le tue forniture' }).getByRole('button').first().click();
  await expect.poll(() => stored(page, 'fornitura')).toHaveProperty('global.idSede');
}

test('a change of customer record forgets the supply that another tab has selected', async ({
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

test('who signs in again, with another customer record, finds no supply of the one before', async ({
  customer,
  page,
}) => {
  await page.route('**/avatar/**', (route) => route.fulfill({ path: 'src/assets/default-user.png' }));
  await page.setViewportSize({ width: 1280, height: 900 });
  await customer.server.change('config', { zelLoginRedirectUrl: '/pagina' });
  await customer.signIn('luca.moretti', `${HOST}/pagina`);
  await page.getByRole('button', { name: 'Profilo' }).click();
  await page.getByRole('menuitem', { name: /anagrafica/i }).click();
  await page.getByRole('dialog').getByText(/Anna/i).click();
  await expect.poll(() => stored(page, 'auth')).toHaveProperty('anagrafica.idAnagrafica', 1041);
  await page
    .getByRole('row', { name: 'Viale Dei Tigli 5' })
    .getByRole('button', { name: 'dettaglio' })
    .first()
    .click();
  await expect.poll(() => stored(page, 'fornitura')).toHaveProperty('local.idSede');
  await page.goto(`${HOST}/zel-login`);
  await signInAgain(customer, 'luca.moretti');
  await expect(page).toHaveURL(`${HOST}/pagina`);
  expect(await stored(page, 'auth')).toMatchObject({ anagrafica: { idAnagrafica: 1004 } });
  expect(await stored(page, 'fornitura')).toEqual({ local: {}, global: {} });
});

for (const username of ['paolo.ferri', 'maria.bellincioni']) {
  test(`who signs in over a session is in, although another tab ends it meanwhile: ${username}`, async ({
    customer,
    page,
  }) => {
    await customer.signIn('maria.bellincioni', '/login');
    const other = await page.context().newPage();
    await other.goto('/navigation');
    const held = new Promise<Route>((hold) => void page.route('**/api/login', hold, { times: 1 }));
    await signInAgain(customer, username);
    const answer = await held;
    await other.getByText('Esci').click();
    await expect(other).toHaveURL('/login');
    await answer.continue();
    for (const tab of [page, other]) {
      await expect(tab).toHaveURL('/');
      await expect(tab.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
    }
    expect(await stored(page, 'auth')).toMatchObject({ user: { username } });
    expect(await stored(page, 'jwt')).toMatchObject({ username });
  });
}

test('a step through the history brings nobody the data of somebody else', async ({ customer, page }) => {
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

test('a wrong password ends no session', async ({ customer, page }) => {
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

test('who changes records while the session is renewed sees that it is under way', async ({
  customer,
  page,
}) => {
  let answer = () => {};
  const answered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/refresh-token', (route) => answered.then(() => route.continue()));
  await wakeUpLater(customer, 'giulia.conti');
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'CAMBIA ANAGRAFICA' }).click();
  await page.getByRole('button', { name: /Aurora/ }).click();
  await expect(page.getByText('Cambio in corso...')).toBeVisible();
  await customer.expectAccessible('refresh-token');
  answer();
  await expect(page).toHaveURL('/');
});

test('who signs out, or changes records, needs no configuration for it', async ({ customer, page }) => {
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

/** The server ends the session with the next call that is made while the page does something. */
async function runOut({ page, server }: Customer, doSomething: () => Promise<unknown>): Promise<void> {
  await server.fail('', { status: 401, but: 'config|moduli' });
  await doSomething();
  await expect(page.getByLabel('Username')).toBeVisible();
  await server.heal();
}

async function signInAgain({ page }: Customer, username = 'maria.bellincioni'): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'ACCEDI' }).click();
}

test('who signs in after a session that ran out is back where it did, with what was selected there', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  await customer.signIn('maria.bellincioni');
  await page.getByRole('list', { name: 'Le tue forniture' }).getByRole('button').first().click();
  const supply = page.getByRole('button', { name: 'IT001E48271635' });
  // Home names its code, too.
  await expect(page).not.toHaveURL('/');
  await expect(supply).toBeVisible();
  const address = page.url();
  await runOut(customer, () => page.reload());
  await signInAgain(customer);
  await expect(page).toHaveURL(address);
  await expect(supply).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/');

  await page.setViewportSize({ width: 1280, height: 900 });
  // Where any other sign-in leads to.
  await customer.server.change('config', { zelLoginRedirectUrl: '/dettaglio' });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  await page.getByRole('link', { name: 'dettaglio movimenti' }).first().click();
  const movement = page.getByText('Incasso bollettino');
  await expect(movement).toBeVisible();
  await runOut(customer, () => page.reload());
  await signInAgain(customer);
  await expect(movement).toBeVisible();
});

test('who signs in again in a new tab acts for the same customer record, in all tabs', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  await customer.signIn('giulia.conti', '/select-anagrafica');
  await page.getByRole('button', { name: /Aurora/ }).click();
  await expect(page).toHaveURL('/');
  const before = (await stored(page, 'auth')).anagrafica;
  await page.goto('/2');
  await runOut(customer, () => page.reload());
  const other = new Customer(await page.context().newPage(), customer.server);
  await other.page.goto('/');
  await signInAgain(other, 'giulia.conti');
  await expect(page).toHaveURL('/2');
  await expect(other.page).toHaveURL('/');
  expect((await stored(page, 'auth')).anagrafica).toEqual(before);
});

for (const [what, address, write] of [
  [
    'a new address',
    '/13',
    async (page: Page) => {
      await page.getByRole('button', { name: 'Modifica Email' }).click();
      await page.getByRole('dialog').getByRole('textbox').fill('maria@example.it');
      return page.getByRole('dialog').getByRole('button', { name: 'Modifica' });
    },
  ],
  [
    'a request',
    '/4',
    async (page: Page) => {
      await page.getByRole('button', { name: 'Chiedi informazioni' }).click();
      await page.getByRole('textbox', { name: 'Oggetto' }).fill('Nuovo contatore');
      await page.getByRole('textbox', { name: 'Descrizione' }).fill('Quando arriva?');
      return page.getByRole('button', { name: 'Invia', exact: true });
    },
  ],
] as const) {
  test(`who was sending ${what} when the session ran out hears that it was cut off, once`, async ({
    customer,
    page,
  }) => {
    customer.expectedErrors.push(/status of 401/);
    const notice = page.getByRole('dialog', { name: 'Invio interrotto' });
    await customer.signIn('maria.bellincioni', address);
    const send = await write(page);
    await runOut(customer, () => send.click());
    await signInAgain(customer);
    await expect(notice).toBeVisible();
    await expect(page).toHaveURL(address);
    await customer.expectAccessible();
    await notice.getByRole('button').click();
    await expect(notice).toBeHidden();

    await runOut(customer, () => page.reload());
    await signInAgain(customer);
    await expect(page).toHaveURL(address);
    await atRest(page);
    await expect(notice).toBeHidden();
  });

  test(`who was sending ${what} when they chose another record in another tab hears that it was cut off`, async ({
    customer,
    page,
  }) => {
    await customer.signIn('luca.moretti', address);
    const send = await write(page);
    const other = await page.context().newPage();
    await other.goto('/select-anagrafica');
    const sent = page.waitForRequest(/user\/info|ticket/);
    await page.route(/user\/info|ticket/, () => {}, { times: 1 });
    await send.click();
    await sent;
    await other.getByRole('button', { name: /Anna/i }).click();
    await expect(page.getByRole('dialog', { name: 'Invio interrotto' })).toContainText(
      'Hai cambiato anagrafica',
    );
    await expect(page).toHaveURL(address);
  });
}

test('a contract that was begun waits for its customer alone when their session runs out', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/status of 401/);
  const inputs = { tokenAcceptanceMode: 'ONLY', includedTokens: ['casa-prezzo-fisso'] };
  const offer = `${HOST}/zelk-adesione?${new URLSearchParams({ token: 'casa-prezzo-fisso', inputs: JSON.stringify(inputs) })}`;
  const name = page.getByLabel('Nome', { exact: true });
  const kept = page.getByRole('dialog');
  const runOutHere = async () => {
    await customer.server.fail('user/info', { status: 401 });
    await customer.server.fail('refresh-token', { status: 401 });
    await page.reload();
    await expect(name).toHaveValue('');
    await expect(kept).toHaveCount(0);
    await customer.server.heal();
  };
  await customer.signIn('maria.bellincioni', offer);
  await name.fill('Anna');
  await runOutHere();
  await page.goto(`${HOST}/zel-login-modal`);
  await signInAgain(customer);
  await page.getByRole('button', { name: 'Continua' }).click();
  await expect(name).toHaveValue('Anna');

  await runOutHere();
  await customer.signIn('paolo.ferri', offer);
  await expect(name).toHaveValue('');
  await expect(kept).toHaveCount(0);
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('Anna');
});
