import type { Page } from '@playwright/test';
import { findChromium } from '../scripts/tools.mjs';
import { PASSWORD } from '../stand-in/people.ts';
import { type Customer, HOST, atRest, expect, linkTo, test, answerPictures } from './support/test.ts';

test.use({
  viewport: { width: 1280, height: 900 },
  // Customers' browsers keep previous pages in a cache for steps back. Playwright switches it off by default.
  launchOptions: { executablePath: findChromium(), ignoreDefaultArgs: ['--disable-back-forward-cache'] },
});

const pageWith = (widget: string, inputs: object) =>
  `${HOST}/${widget}?inputs=${encodeURIComponent(JSON.stringify(inputs))}`;

const open = (customer: Customer, widget: string, inputs: object) =>
  customer.signIn('giulia.conti', pageWith(widget, inputs));

const table = (...fieldRefs: string[]) => ({
  columns: fieldRefs.map((fieldRef) => ({ fieldRef, largeView: 1, mediumView: 1 })),
});

const watchReturn = (page: Page) =>
  page.evaluate(() =>
    addEventListener('pageshow', ({ persisted }) => {
      const { visibility } = getComputedStyle(document.body);
      sessionStorage.setItem('returned', JSON.stringify({ persisted, visibility }));
    }),
  );

/** Checks that the page came from the browser's cache, and whether it was visible at once. */
const expectReturn = async (page: Page, visibility: 'hidden' | 'visible') =>
  expect(await page.evaluate(() => sessionStorage.getItem('returned'))).toBe(
    JSON.stringify({ persisted: true, visibility }),
  );

async function stepAwayAndBack(page: Page): Promise<void> {
  await watchReturn(page);
  await page.goto('/assets/favicon.svg');
  await page.goBack({ waitUntil: 'commit' });
}

const apply = (page: Page) => page.getByRole('button', { name: 'Applica filtri' }).click();

const filters = (page: Page) => page.getByRole('button', { name: /^Filtri/ });

for (const [widget, inputs, openFilters, calculation] of [
  [
    'zel-consumi-fatturati-container',
    { utilities: ['EE', 'GAS'], tableEEConfig: table('competenza', 'tot') },
    async (page: Page) => {
      await filters(page).click();
      await page.getByRole('checkbox', { name: 'Seleziona tutto' }).click();
    },
    /consumi-fatturati/,
  ],
  [
    'zel-misure-elettriche-container',
    {
      enable: { misurehh: true },
      show: { chart: true, table: true, monthsBehind: 1 },
      table: { misurehh: table('pod', 'date') },
    },
    (page: Page) => expect(filters(page)).toHaveAttribute('aria-expanded', 'true'),
    /misure\/curve/,
  ],
] as const) {
  test(`a step back shows calculated values without calculating them again: ${widget}`, async ({
    page,
    customer,
  }) => {
    await open(customer, widget, inputs);
    await openFilters(page);
    await page.locator('zel-sedi-picker tbody').getByRole('checkbox').nth(2).click();
    await apply(page);
    const rows = page.locator('vesk-dalo-table:not(zel-sedi-picker *) tbody');
    await expect(rows.getByRole('row').first()).toBeVisible();
    await atRest(page);
    const shown = [await filters(page).textContent(), await rows.textContent()];

    const asked: string[] = [];
    page.on('request', (request) => calculation.test(request.url()) && asked.push(request.url()));
    await stepAwayAndBack(page);
    await atRest(page);
    await expectReturn(page, 'visible');
    expect([await filters(page).textContent(), await rows.textContent()]).toEqual(shown);
    expect(asked).toEqual([]);
  });
}

test('a step back without a connection still shows the list', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-contatti-table' }).click();
  const anna = page.getByRole('row', { name: 'Anna' });
  await expect(anna).toContainText('Attivo');
  customer.expectedErrors.push(/ERR_FAILED/);
  const refused = page.waitForEvent('requestfailed', (request) => request.url().includes('graphql'));
  await page.route('**/graphql/**', (route) => route.abort());
  await stepAwayAndBack(page);
  await refused;
  await atRest(page);
  await expectReturn(page, 'visible');
  await expect(anna).toContainText('Attivo');
  await expect(page.getByRole('button', { name: 'Riprova' })).toBeHidden();
});

test('a step back after a sign-out in another tab shows no data of the customer', async ({
  customer,
  page,
}) => {
  await customer.signIn('maria.bellincioni');
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
  await watchReturn(page);
  await page.goto(HOST);
  const other = await page.context().newPage();
  await other.goto('/navigation');
  await other.getByText('Esci').click();
  await expect(other).toHaveURL('/login');
  await page.goBack();
  await expect(page).toHaveURL('/login');
  await expectReturn(page, 'hidden');
});

test('a contract that a link has selected does not show for another customer record', async ({
  customer,
  page,
}) => {
  await answerPictures(page);
  const choose = async (tab: Page, name: RegExp) => {
    await tab.goto(`${HOST}/pagina`);
    await tab.getByRole('button', { name: 'Profilo' }).click();
    await tab.getByRole('menuitem', { name: /anagrafica/i }).click();
    await Promise.all([tab.waitForEvent('load'), tab.getByRole('dialog').getByText(name).click()]);
  };
  const contract = page.getByText('IT001E48271896');
  const nothing = page.getByText('Occorre selezionare un contratto');
  await customer.signIn('luca.moretti', HOST);
  await page.getByRole('link', { name: 'zel-lista-contratti', exact: true }).click();
  await page.getByRole('link', { name: 'dettaglio contratto' }).click();
  await expect(page.getByRole('heading', { name: 'zel-dettaglio-contratto' })).toBeVisible();
  await expect(contract).toBeVisible();
  await choose(page, /Anna/i);
  await page.goBack({ waitUntil: 'commit' });
  await expect(nothing).toBeVisible();

  const other = await page.context().newPage();
  await answerPictures(other);
  await choose(other, /Luca/i);
  await expect(contract).toBeVisible();
  await choose(other, /Anna/i);
  await expect(nothing).toBeVisible();
});

test('a bill that the address names does not show for another customer record', async ({
  customer,
  page,
}) => {
  const bill = page.getByText(/\d{4}\/0048261/);
  await customer.signIn('luca.moretti', '/18?idfattura=48261');
  await expect(bill).toBeVisible();
  const other = await page.context().newPage();
  await other.goto('/select-anagrafica');
  await other.getByRole('button', { name: /Anna/i }).click();
  await expect(page.getByText('Occorre selezionare una fattura')).toBeVisible();
  await expect(bill).toBeHidden();
});

test('a step back shows a list with its latest changes', async ({ customer, page }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-contatti-table' }).click();
  const anna = page.getByRole('row', { name: 'Anna' });
  await expect(anna).toContainText('Attivo');
  await anna.getByRole('link', { name: 'dettaglio' }).click();
  await page.getByRole('radio', { name: 'Non Attivo' }).check();
  await page.getByRole('button', { name: 'Salva' }).click();
  await expect(page.getByText('Non attivo', { exact: true })).toBeVisible();
  await page.goBack({ waitUntil: 'commit' });
  await expect(anna).toContainText('Non attivo');
});

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function fillIn(page: Page, username: string): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
}

for (const [begun, address, begin] of [
  [
    'a new password',
    linkTo('/', { type: '[PasswordRecovery] Check Token', token: 'password/maria.bellincioni' }),
    (page: Page) => expect(page.getByRole('dialog', { name: 'Nuova password' })).toBeVisible(),
  ],
  [
    'a confirmation that signs in',
    linkTo('/', { type: '[MailValidate] Check Token', token: 'E-mail/elena.marini' }),
    (page: Page) => expect(page.getByRole('dialog', { name: 'Email confermata' })).toBeVisible(),
  ],
  [
    'an expired password',
    '/login',
    async (page: Page) => {
      await fillIn(page, 'carlo.riva');
      await press(page, 'ACCEDI');
      await expect(page.getByRole('heading', { name: 'Password scaduta' })).toBeVisible();
    },
  ],
  ['a sign-in that was not sent', '/login', (page: Page) => fillIn(page, 'maria.bellincioni')],
  [
    'a recovery',
    '/login',
    async (page: Page) => {
      await press(page, 'Non ricordi i dati di accesso?');
      await press(page, 'Ho dimenticato la password');
      await page.getByLabel('Username').fill('maria.bellincioni');
    },
  ],
  [
    'a link that signs in',
    '/login',
    async (page: Page, { server }: Customer) => {
      const { access_token: token } = await server.logIn('paolo.ferri');
      await page.goto(linkTo('/', { type: '[auth] SharedLogin', token }));
      await expect(page.getByRole('dialog', { name: 'Vuoi accedere come paolo.ferri?' })).toBeVisible();
    },
  ],
  [
    'a link that is being checked',
    '/login',
    async (page: Page) => {
      await page.route('**/recovery-password/check-token', () => {});
      await page.goto(
        linkTo('/', { type: '[PasswordRecovery] Check Token', token: 'password/maria.bellincioni' }),
      );
      await expect(page.getByRole('dialog', { name: 'Sto verificando il link…' })).toBeVisible();
    },
  ],
  ['a sign-in on a web page', `${HOST}/zel-login`, (page: Page) => fillIn(page, 'maria.bellincioni')],
] as const) {
  test(`a step back shows the next person nothing of ${begun}`, async ({ page, customer }) => {
    customer.expectedErrors.push(/status of 400/);
    await page.goto(address);
    await begin(page, customer);
    await stepAwayAndBack(page);
    await expect(page.getByLabel('Username')).toHaveValue('');
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
    await atRest(page);
    await expect(page.getByRole('dialog')).toBeHidden();
    await expectReturn(page, 'hidden');
  });
}

test('a step back closes the form in which a customer changes the password', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/13');
  await press(page, 'Modifica password');
  await page.getByLabel('Password attuale').fill(PASSWORD);
  await stepAwayAndBack(page);
  await expect(page.getByRole('button', { name: 'Modifica password' })).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expectReturn(page, 'hidden');
});

for (const [what, address, repeated, visibility] of [
  [
    'to sign up',
    pageWith('zel-registrazione', { fieldsConfig: { user_confermapassword: { visible: true } } }),
    'Ripeti password',
    'visible',
  ],
  [
    'for a contract',
    `${pageWith('zelk-adesione', { tokenAcceptanceMode: 'ALL' })}&token=casa-prezzo-fisso`,
    'Ripeti la password',
    'hidden',
  ],
] as const) {
  test(`a step back keeps what a visitor has typed ${what}, except passwords`, async ({ page }) => {
    await page.goto(address);
    const name = page.getByLabel('Nome', { exact: true });
    const passwords = ['Password', repeated].map((label) => page.getByLabel(label, { exact: true }));
    await name.fill('Elena');
    for (const password of passwords) {
      await password.fill(PASSWORD);
    }
    await stepAwayAndBack(page);
    for (const password of passwords) {
      await expect(password).toHaveValue('');
    }
    await expect(name).toHaveValue('Elena');
    await expectReturn(page, visibility);
  });
}
