import type { Page, Route } from '@playwright/test';
import { PASSWORD } from '../stand-in/people.ts';
import { type Customer, HOST, atRest, expect, linkTo, stored, test } from './support/test.ts';

const confirmation = (token: string) =>
  linkTo('/', { type: '[MailValidate] Check Token', token, systemUserId: 107 });
const recovery = (token: string) =>
  linkTo('/', { type: '[PasswordRecovery] Check Token', token, systemUserId: 101 });

const sections = (page: Page) => page.getByRole('navigation', { name: 'Sezioni' });
const press = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();

async function signIn({ page }: Customer, username: string, password: string): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'ACCEDI' }).click();
}

test.beforeEach(({ customer }) => {
  // The browser logs each failed request.
  customer.expectedErrors.push(/Failed to load resource/);
});

test('a new customer confirms the mail address and is signed in', async ({ page, customer }) => {
  await customer.server.fail('user/confirmation', { status: 503, times: 1 });
  await page.goto(confirmation('E-mail/elena.marini'));
  await expect(page.getByRole('dialog')).toContainText('Sembra ci siano problemi di connessione al server');
  await customer.expectAccessible();
  await press(page, 'Riprova');
  const dialog = page.getByRole('dialog', { name: 'Email confermata' });
  await expect(dialog).toContainText('Ora il tuo account è stato abilitato.');
  await expect(page).toHaveURL('/login');
  await customer.expectAccessible();

  await customer.server.fail('user/info', { status: 503, times: 1 });
  await press(page, 'ACCEDI');
  await expect(dialog.getByRole('alert')).toContainText('Si è verificato un errore inatteso');
  await press(page, 'ACCEDI');
  await expect(sections(page)).toBeVisible();
  await expect(page).toHaveURL('/');

  const { refresh, username } = await stored(page, 'jwt');
  const { fingerprint } = await stored(page, 'auth');
  const renewal = { refresh_token: refresh, username, fingerprint };
  expect(await customer.server.call('POST', 'api/refresh-token', renewal)).toHaveProperty('data');
});

test('a link whose answer was lost says that the address may be confirmed already', async ({
  page,
  context,
  customer,
}) => {
  customer.expectedErrors.push(/ERR_INTERNET_DISCONNECTED/);
  await page.route('**/user/confirmation', async (route) => {
    await route.fetch();
    await atRest(page, 'user/confirmation');
    await context.setOffline(true);
    await route.abort();
  });
  await page.goto(confirmation('E-mail/elena.marini'));
  await expect(page.getByRole('dialog')).toContainText('Sembra ci siano problemi di connessione al server');
  await page.unroute('**/user/confirmation');
  await context.setOffline(false);
  await press(page, 'Riprova');
  await expect(page.getByRole('dialog')).toContainText('Forse hai già confermato');
  await customer.expectAccessible();
  await press(page, 'CHIUDI');
  await signIn(customer, 'elena.marini', PASSWORD);
  await expect(sections(page)).toBeVisible();
});

test('a slow check of a link shows that it is running, and a reload does not repeat it', async ({
  page,
  customer,
}) => {
  const held: Route[] = [];
  await page.route('**/user/confirmation', (route) => void held.push(route));
  const checking = page.getByRole('dialog', { name: 'Sto verificando il link…' });
  await page.goto(confirmation('E-mail/elena.marini'));
  await expect(checking).toBeVisible();
  await expect(page).toHaveURL('/login');
  await customer.expectAccessible('user/confirmation');
  await page.reload();
  await expect(page.getByLabel('Username')).toBeVisible();
  await atRest(page);
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(held).toHaveLength(1);
});

test('the address loses its link, also when the page fails to open', async ({ page, customer }) => {
  await customer.server.fail('api/config', { status: 503, times: 2 });
  const answer = await customer.holdBack('**/api/config**');
  await page.goto(confirmation('E-mail/elena.marini'));
  await expect(page.getByRole('dialog', { name: 'Email confermata' })).toBeVisible();
  answer();
  await expect(page.getByRole('link', { name: 'Riprova', includeHidden: true })).toBeVisible();
  await expect(page).toHaveURL('/login');
});

test('a link works once, and steps through the history do not repeat it', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/assets/favicon.svg');
  await page.goto(confirmation('E-mail/maria.bellincioni'));
  await expect(page.getByRole('dialog')).toContainText('Il tuo indirizzo email è già stato confermato.');
  await press(page, 'CHIUDI');
  await expect(page).toHaveURL('/');
  await page.reload();
  await sections(page).getByRole('link').last().click();
  await expect(page).not.toHaveURL('/');
  await page.goBack();
  await expect(page).toHaveURL('/');
  await page.reload();
  await expect(sections(page)).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();

  await page.goto('about:blank');
  await page.goto(confirmation('E-mail/maria.bellincioni'));
  await expect(page.getByRole('dialog', { name: 'Link non valido' })).toBeVisible();
  await customer.expectAccessible();
  await press(page, 'CHIUDI');
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a link of another customer signs that customer in, and deletes the data of the previous one', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni');
  await page.getByRole('list', { name: 'Le tue forniture' }).getByRole('button').first().click();
  await expect.poll(() => stored(page, 'fornitura')).toHaveProperty('global.idSede');

  await page.goto('about:blank');
  await page.goto(confirmation('E-mail/elena.marini'));
  // At its start, the app also asks for the signed-in customer.
  await atRest(page);
  await customer.server.fail('user/info', { status: 503, times: 1 });
  await press(page, 'ACCEDI');
  await expect(page.getByRole('alert')).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });
  expect(await stored(page, 'jwt')).toMatchObject({ username: 'maria.bellincioni' });

  await press(page, 'ACCEDI');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(sections(page)).toBeVisible();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'elena.marini' } });
  expect(await stored(page, 'jwt')).toMatchObject({ username: 'elena.marini' });
  expect(await stored(page, 'fornitura')).toEqual({ local: {}, global: {} });
});

test('a building administrator confirms the account and is signed in', async ({ page, customer }) => {
  const type = '[MailValidate] Check Token Amministratore Condominio';
  await page.goto(linkTo('/', { type, token: 'ValidazioneAmmCondominio/franco.neri' }));
  await expect(page.getByRole('dialog', { name: 'Account confermato' })).toContainText(
    "L'account è stato verificato correttamente.",
  );
  await press(page, 'ACCEDI');
  await expect(sections(page)).toBeVisible();
  await expect(customer.page).toHaveURL('/');
});

test('a customer replaces a forgotten password and signs in with the new one', async ({ page, customer }) => {
  await page.goto(recovery('password/maria.bellincioni'));
  const dialog = page.getByRole('dialog', { name: 'Nuova password' });
  await expect(dialog.getByText('Usa almeno 8 caratteri.')).toBeVisible();
  await expect(page).toHaveURL('/login');
  await press(page, 'CAMBIA PASSWORD');
  await expect(dialog.getByText('Inserisci una password')).toBeVisible();
  await expect(dialog.getByText('Inserisci nuovamente la password')).toBeVisible();
  await customer.expectAccessible();

  const password = dialog.getByLabel('Password', { exact: true });
  const repeated = dialog.getByLabel('Ripeti password');
  await repeated.fill('Benvenuto2');
  await password.fill(PASSWORD);
  await expect(dialog.getByText('Le password non corrispondono')).toBeVisible();
  await repeated.fill(PASSWORD);
  await press(page, 'CAMBIA PASSWORD');
  await expect(dialog).toContainText('La password deve essere diversa dalle ultime password utilizzate');

  await password.fill('Benvenuto2');
  await repeated.fill('Benvenuto2');
  await customer.server.fail('user/change-password', { status: 503, times: 1 });
  await press(page, 'CAMBIA PASSWORD');
  await expect(dialog.getByRole('alert')).toContainText('Si è verificato un errore inatteso');
  const answer = await customer.holdBack('**/user/change-password');
  await repeated.press('Enter');
  await expect(dialog.getByRole('button', { name: '…STO CAMBIANDO PASSWORD' })).toBeDisabled();
  await page.keyboard.press('Escape');
  answer();
  await expect(page.getByText('Nuova password impostata')).toBeVisible();
  await customer.expectAccessible();
  await press(page, 'CHIUDI');

  await signIn(customer, 'maria.bellincioni', 'Benvenuto2');
  await expect(sections(page)).toBeVisible();
});

test('a signed-in customer changes the password', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-edit-password-profilo' }).click();
  const dialog = page.getByRole('dialog', { name: 'Modifica password' });
  await press(page, 'Modifica');
  for (const text of [
    'Inserisci la tua attuale password',
    'Inserisci la nuova password',
    'Inserisci nuovamente la password',
  ]) {
    await expect(dialog.getByText(text)).toBeVisible();
  }
  await customer.expectAccessible();

  await dialog.getByLabel('Password attuale').fill('Sbagliata1');
  await dialog.getByLabel('Nuova password', { exact: true }).fill('Benvenuto2');
  await dialog.getByLabel('Conferma nuova password').fill('Benvenuto2');
  await press(page, 'Modifica');
  await expect(dialog.getByText('La password non è valida')).toBeVisible();

  await dialog.getByLabel('Password attuale').fill(PASSWORD);
  await customer.server.fail('change-password', {
    status: 400,
    errors: { minutesBetweenPasswordChanges: 5 },
    times: 1,
  });
  await press(page, 'Modifica');
  await expect(dialog.getByText('devi attendere 5 minuti')).toBeVisible();
  await customer.server.fail('change-password', { status: 400, times: 1 });
  await dialog.getByLabel('Conferma nuova password').press('Enter');
  await expect(page.getByText('Il cambio password non è andato a buon fine')).toBeVisible();
  await press(page, 'Riprova');
  await press(page, 'Modifica');
  await expect(page.getByText('Nuova password impostata')).toBeVisible();
  await press(page, 'CHIUDI');
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await stored(page, 'auth')).toMatchObject({ user: { username: 'maria.bellincioni' } });

  expect(await customer.server.logIn('maria.bellincioni', 'Benvenuto2')).toHaveProperty('access_token');
});
