import { setTimeout } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { PASSWORD } from '../stand-in/people.ts';
import { HOST, answerPictures, atRest, expect, linkTo, openWithClock, stored, test } from './support/test.ts';

const PROVIDER = { name: 'Continua con Identità Serena' };
const sections = (page: Page) => page.getByRole('navigation', { name: 'Sezioni' });

/** Signs in at the provider as the person with this name. */
async function signInAs(page: Page, name: string): Promise<void> {
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', PROVIDER).click();
  const provider = await opened;
  await provider.getByRole('button', { name }).click();
}

test.beforeEach(async ({ page, customer }) => {
  await customer.server.change('moduli', { 'fen-hvx-x-063': true });
  await page.goto('/login');
  await expect(page.getByRole('button', PROVIDER)).toBeVisible();
});

test('a customer signs in with an identity provider, and a sign-out ends the session there, too', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/not authorized/, /status of 503/);
  await customer.server.fail('oauth/configurations', { status: 503, times: 1 });
  await page.reload();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await signInAs(page, 'Maria Bellincioni');
  await expect(sections(page)).toBeVisible();
  await expect(page).toHaveURL('/');

  await page.goto('/navigation');
  // The app waits up to five seconds for the provider before it starts anew.
  await page.route('**/.well-known/**', async (route) => {
    await setTimeout(100);
    await route.continue();
  });
  const signedOut = page.waitForEvent('popup');
  await page.getByText('Esci').click();
  await signedOut;
  await expect(page.getByRole('button', PROVIDER)).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('id_token'))).toBeNull();
});

test('a customer links a new identity of the provider to the account with the same mail address', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of (400|503)/);
  await signInAs(page, 'Paolo Ferri');
  const dialog = page.getByRole('dialog', { name: 'Associa il tuo utente' });
  await expect(dialog).toContainText('paolo.ferri@example.it');
  await dialog.getByLabel('Username').fill('paolo.ferri');
  await dialog.getByLabel('Password').fill('sbagliata');
  await dialog.getByRole('button', { name: 'Associa account' }).click();
  await expect(dialog.getByRole('alert')).toContainText('Le credenziali per questa email non sono corrette');
  await customer.expectAccessible();

  await customer.server.fail('associate-with-credentials', { status: 503, times: 1 });
  await dialog.getByLabel('Password').fill(PASSWORD);
  await dialog.getByRole('button', { name: 'Associa account' }).click();
  await expect(dialog.getByRole('alert')).toContainText('Si è verificato un errore inatteso');

  const answer = await customer.holdBack('**/associate-with-credentials');
  await dialog.getByRole('button', { name: 'Associa account' }).click();
  await expect(dialog.getByRole('button', { name: 'Associa account' })).toBeDisabled();
  answer();
  await expect(sections(page)).toBeVisible();
});

test('a customer links a new identity on a web page, though the session check of the provider fails', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await answerPictures(page);
  // This frame answers as if the customer had signed out. Real ones do so because browsers hide their cookie.
  await page.route('**/.well-known/**', async (route) => {
    const document = await (await route.fetch()).json();
    await route.fulfill({ json: { ...document, check_session_iframe: `${document.issuer}/session` } });
  });
  await page.route('**/openid/session', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<script>onmessage = ({ source, origin }) => source.postMessage('changed', origin)</script>`,
    }),
  );
  await openWithClock(page, `${HOST}/zel-user-status-bar`);
  await page.getByRole('button', { name: 'LOGIN' }).click();
  await page.evaluate(() => (window.open = () => null));
  await page.getByRole('button', PROVIDER).click();
  await page.getByRole('button', { name: 'Paolo Ferri' }).click();
  const dialog = page.getByRole('dialog', { name: 'Associa il tuo utente' });
  await dialog.getByLabel('Username').fill('paolo.ferri');
  await dialog.getByLabel('Password').fill(PASSWORD);
  await page.clock.runFor(10_000);
  await atRest(page);
  await dialog.getByRole('button', { name: 'Associa account' }).click();
  await expect(page.getByRole('button', { name: 'Profilo' })).toBeVisible();
});

test('a person without an account is led from the provider to the sign-up page', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await signInAs(page, 'Elena Sala');
  await expect(page).toHaveURL(/\/signup/);
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue('Elena');
  await expect(page.getByText('elena.sala@example.it')).toHaveCount(2);
});

test('a customer who cancels at the provider can still sign in there or with a password', async ({
  page,
  customer,
}) => {
  await signInAs(page, 'Annulla');
  await expect(page.getByText('Errore in fase di autenticazione OAuth')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: 'ACCEDI' })).toBeEnabled();
  await expect(page.getByText('Errore in fase di autenticazione OAuth')).toBeHidden();

  customer.expectedErrors.push(/status of (400|500)/);
  await signInAs(page, 'Paolo Ferri');
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Inserisci un username')).toBeHidden();
  await customer.server.fail('user/info', { status: 500, times: 1 });
  await signInAs(page, 'Maria Bellincioni');
  await expect(page.getByRole('alert')).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('id_token'))).toBeNull();
  await signInAs(page, 'Maria Bellincioni');
  await expect(sections(page)).toBeVisible();
});

test('a customer whose sign-in with a provider is refused is told why, also without a password form', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await customer.server.change('config', { zelOAuthLoginOnly: true });
  await page.reload();
  await customer.server.fail('oauth/login', {
    status: 400,
    errors: { credential: { userNotActive: true } },
    times: 1,
  });
  await signInAs(page, 'Maria Bellincioni');
  await expect(page.getByRole('alert')).toContainText("L'utente non è attivo.");
  await customer.expectAccessible();

  const opened = page.waitForEvent('popup');
  await page.getByRole('button', PROVIDER).click();
  await expect(page.getByRole('alert')).toBeHidden();
  await (await opened).getByRole('button', { name: 'Maria Bellincioni' }).click();
  await expect(sections(page)).toBeVisible();
});

test('the answer of the provider is used only once on a web page that loads slowly', async ({
  page,
  customer,
}) => {
  await answerPictures(page);
  await page.goto(`${HOST}/zel-user-status-bar`);
  await page.getByRole('button', { name: 'LOGIN' }).click();
  await page.evaluate(() => (window.open = () => null));
  await page.getByRole('button', PROVIDER).click();
  // The web page shows and writes its address while the sign-in is under way.
  const answerSettings = await customer.holdBack('**/moduli');
  const answerSignIn = await customer.holdBack('**/oauth/login');
  const asked = page.waitForRequest('**/oauth/login');
  await page.getByRole('button', { name: 'Maria Bellincioni' }).click();
  await asked;
  answerSettings();
  await atRest(page, 'oauth/login');
  answerSignIn();
  await expect(page.getByRole('button', { name: 'Profilo' })).toBeVisible();
  await atRest(page);
  await expect(page).toHaveURL(`${HOST}/zel-user-status-bar`);
  await expect(page.getByText('Errore in fase di autenticazione OAuth')).toBeHidden();
});

test('a customer signs in with a provider on a web page, also when the browser opens no other window', async ({
  page,
}) => {
  await answerPictures(page);
  await page.goto(`${HOST}/zel-user-status-bar`);
  const login = page.getByRole('button', { name: 'LOGIN' });
  await login.click();
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', PROVIDER).click();
  await (await opened).close();
  // The page may not know yet that its other window is closed.
  await expect(async () => {
    await page.evaluate(() => window.dispatchEvent(new Event('focus')));
    await expect(page.getByRole('button', PROVIDER)).toBeEnabled({ timeout: 1000 });
  }).toPass();

  await page.evaluate(() => (window.open = () => null));
  await page.getByRole('button', PROVIDER).click();
  await page.getByRole('button', { name: 'Maria Bellincioni' }).click();
  const profile = page.getByRole('button', { name: 'Profilo' });
  await expect(profile).toBeVisible();
  // The page loads anew after a sign-in, so the menu may close again.
  await expect(async () => {
    const signOut = page.getByRole('menuitem', { name: 'Esci' });
    // On a busy machine, a click may succeed after its time limit.
    if (await login.isVisible()) {
      return;
    }
    if (await signOut.isHidden()) {
      await profile.click({ timeout: 2000 });
    }
    await signOut.click({ timeout: 2000 });
  }).toPass();
  await expect(login).toBeVisible();
});

test('a customer whose sign-in with a provider is refused on a web page is told why there', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 400/);
  await page.goto(`${HOST}/zel-user-status-bar`);
  await page.getByRole('button', { name: 'LOGIN' }).click();
  await page.evaluate(() => (window.open = () => null));
  await page.getByRole('button', PROVIDER).click();
  const errors = { credential: { userNotActive: true } };
  await customer.server.fail('oauth/login', { status: 400, errors, times: 1 });
  await page.getByRole('button', { name: 'Maria Bellincioni' }).click();
  await expect(page.getByText("L'utente non è attivo.")).toBeVisible();
});

test('an address with an incomplete answer of the provider opens no window of the provider', async ({
  page,
  customer,
}) => {
  let opened = 0;
  page.on('popup', () => opened++);
  await customer.signIn('paolo.ferri', '/?state=;7');
  await expect(sections(page)).toBeVisible();
  await atRest(page);
  expect(opened).toBe(0);
});

test('a sign-in with a provider asks nothing, and deletes the data of the previous customer', async ({
  page,
  customer,
}) => {
  await customer.signIn('paolo.ferri', '/login');
  await page.evaluate(() => localStorage.setItem('vesk-app-catasto-7001', '{"unsent":true}'));
  await signInAs(page, 'Maria Bellincioni');
  await expect.poll(() => stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
  expect(await stored(page, 'catasto-7001')).toEqual({});
});

test('a sign-out ends the session at the provider, also after a forged answer', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/wrong state/);
  await signInAs(page, 'Maria Bellincioni');
  await expect(sections(page)).toBeVisible();
  await page.goto('/navigation?code=1&state=x;7');
  await expect(page.getByText('Errore in fase di autenticazione OAuth')).toBeVisible();
  const signedOut = page.waitForEvent('popup');
  await page.getByText('Esci').click();
  await signedOut;
});

test('a sign-in with a provider that a link has started asks before it replaces the customer', async ({
  page,
  customer,
}) => {
  const opened = page.waitForEvent('popup');
  await page.goto('about:blank');
  await page.goto(linkTo('/login', { type: '[OAuth] login with config id', oAuthConfigId: 7 }));
  const provider = await opened;
  await customer.signIn('paolo.ferri');
  await expect(sections(page)).toBeVisible();
  await provider.getByRole('button', { name: 'Maria Bellincioni' }).click();
  const question = page.getByRole('dialog', { name: 'Vuoi accedere come maria.bellincioni?' });
  await question.getByRole('button', { name: 'Annulla' }).click();
  await expect(page).toHaveURL('/');
  await expect(sections(page)).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'paolo.ferri' } });
});
