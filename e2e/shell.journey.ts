import { expect, linkTo, test } from './support/test.ts';

const LOGIN = { name: 'ACCEDI' };

test('a customer signs in, and stays signed in after a reload', async ({ page, customer }) => {
  await page.goto('/');
  await expect(page.getByRole('button', LOGIN)).toBeVisible();
  await expect(page.getByRole('banner')).toBeHidden();
  await expect(page.getByRole('navigation')).toBeHidden();
  await customer.expectAccessible();

  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByLabel('Password', { exact: true }).fill('Benvenuto1');
  await page.getByRole('button', LOGIN).click();
  const sections = page.getByRole('navigation', { name: 'Sezioni' });
  await expect(sections).toBeVisible();
  await expect(page).toHaveURL('/');
  await customer.expectAccessible();

  await page.reload();
  await expect(sections).toBeVisible();
  await expect(page).toHaveURL('/');
  // A step back leaves the app: it doesn't lead to the login form.
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

for (const address of ['/2', '/select-anagrafica']) {
  test(`the address ${address} leads to the login page without a session`, async ({ page }) => {
    await page.goto(address);
    await expect(page.getByRole('button', LOGIN)).toBeVisible();
  });
}

test('a customer changes the customer record, and a sign-out deletes all personal data', async ({
  page,
  customer,
}) => {
  await customer.signIn('giulia.conti');
  await page.getByRole('link', { name: 'Menu' }).click();
  await expect(page.getByText('STUDIO CONTI AMMINISTRAZIONI')).toBeVisible();
  await customer.expectAccessible();

  await page.getByRole('link', { name: 'CAMBIA ANAGRAFICA' }).click();
  await expect(page.getByRole('heading', { name: 'Cambia Anagrafica' })).toBeVisible();
  await customer.expectAccessible();
  const records = page.getByRole('group', { name: 'Anagrafiche' }).getByRole('button');
  await expect(records).toHaveText([/Aurora/, /Le Querce/, /Via Verdi/, /Rossi/, /Studio/]);
  await page.getByLabel('Digita per cercare...').fill('ros mario');
  await expect(records).toHaveText(['Rossi Mario']);
  await page.getByRole('button', { name: 'Pulisci' }).click();
  await records.filter({ hasText: 'Condominio Aurora' }).click();
  await page.waitForURL('/');
  await page.getByRole('link', { name: 'Menu' }).click();
  await expect(page.getByText('CONDOMINIO AURORA')).toBeVisible();

  await page.getByRole('link', { name: 'Lista Forniture' }).click();
  await page.getByRole('main').getByText(/^Via /).first().click();
  await expect(page.getByRole('banner').getByRole('button', { name: /^Via / })).toBeVisible();
  await page.getByRole('link', { name: 'Menu' }).click();
  const stored = () => page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
  expect(await stored()).toMatch(/Via /);
  await page.getByText('Esci').click();
  await expect(page.getByRole('button', LOGIN)).toBeVisible();
  expect(await stored()).not.toMatch(/giulia|access|CONDOMINIO|Via /i);
  await page.goBack();
  await expect(page.getByRole('button', LOGIN)).toBeVisible();
});

test('a customer chooses the supply that a page shows', async ({ page, customer }) => {
  await customer.signIn('giulia.conti', '/12');
  const strip = page.getByRole('banner').getByRole('button', { name: /fornitura|Via / });
  await customer.server.fail('contratti(', { status: 400, times: 1 });
  customer.expectedErrors.push(/400/);
  await strip.click();
  const sheet = page.getByRole('dialog', { name: 'Forniture' });
  await customer.expectAccessible();
  await sheet.getByRole('button', { name: 'Riprova' }).click();
  await sheet.getByPlaceholder('Cerca una fornitura…').fill('mille 120');
  await expect(sheet.getByRole('button')).toHaveCount(2);
  await customer.expectAccessible();
  await sheet.getByRole('button', { name: 'PDR' }).click();
  await expect(sheet).toBeHidden();
  await expect(strip).toContainText(/Via Dei Mille 1200308/);
  await customer.expectAccessible();

  await strip.click();
  await expect(sheet.getByRole('button')).not.toHaveCount(0);
});

test('supplies that fail to load are loaded with the next try, and a link’s text about a supply does not show', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/503/);
  await customer.signIn('maria.bellincioni');
  await customer.server.fail('contratti(', { status: 503 });
  // Anybody can write a link, so the app doesn't show its description.
  const fornitura = { idSede: 9001, description: 'Fornitura sospesa: chiama lo 06 1234' };
  await page.goto(linkTo('/12', { fornitura, mode: 'local', type: '[Fornitura] Use' }));
  const strip = page.getByRole('banner').getByRole('button', { name: 'Seleziona la sede di fornitura' });
  await strip.click();
  const sheet = page.getByRole('dialog', { name: 'Forniture' });
  const retry = sheet.getByRole('button', { name: 'Riprova' });
  await expect(retry).toBeVisible();
  await customer.server.heal();
  await retry.click();
  await expect(sheet.getByRole('button', { name: /Garibaldi/ }).first()).toBeVisible();
});

test('a step back from a page that failed to load shows the previous page', async ({ page, customer }) => {
  customer.expectedErrors.push(/500/);
  await customer.signIn('maria.bellincioni', '/20');
  await expect(page.getByRole('button', { name: /Garibaldi/ }).first()).toBeVisible();
  await customer.server.fail('graphql', { status: 500 });
  const supply = page.getByRole('main').getByRole('button', { name: /Garibaldi.*0308/ });
  await supply.click();
  const retry = page.getByRole('link', { name: 'Riprova' });
  await expect(retry).toBeVisible();
  await page.goBack();
  await expect(supply).toBeVisible();

  await supply.click();
  await expect(retry).toBeVisible();
  await customer.server.heal();
  await retry.click();
  await expect(page.getByText('Offerta: Gas')).toBeVisible();
  await page.getByRole('button', { name: 'Indietro' }).dblclick();
  await expect(supply).toBeVisible();
});

test('a page that loads slowly shows progress, and opens with the next try after a failure', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  // This page needs no settings. The app loads them with the next page.
  await customer.signIn('maria.bellincioni', '/navigation');
  const bills = page.getByRole('link', { name: 'Bollette' });
  await bills.waitFor();
  await customer.server.fail('api/config', { status: 500, times: 1 });
  const answer = await customer.holdBack('**/api/config**');
  await bills.click();
  await expect(page.getByRole('img', { name: 'Caricamento in corso' })).toBeVisible();
  answer();
  const retry = page.getByRole('link', { name: 'Riprova' });
  await expect(retry).toBeVisible();
  await expect(page).toHaveURL('/2');
  await page.goBack();
  await expect(page).toHaveURL('/navigation');

  await customer.server.fail('api/config', { status: 500, times: 1 });
  await bills.click();
  await retry.click();
  await expect(page.getByRole('main').getByRole('listitem').first()).toBeVisible();
  await expect(page).toHaveURL('/2');
});

test('the app shows progress while its settings load, and starts with the next try after a failure', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/404/, /not authorized/);
  const answer = await customer.holdBack('**/api/config**');
  await page.goto('/login');
  await expect(page.getByRole('img', { name: 'Caricamento in corso' })).toBeVisible();
  answer();
  await expect(page.getByRole('button', LOGIN)).toBeVisible();

  await customer.server.fail('api/config', { status: 404 });
  await page.reload();
  const retry = page.getByRole('link', { name: 'Riprova' });
  for (let inVain = 0; inVain < 2; inVain++) {
    await Promise.all([page.waitForEvent('load'), retry.click()]);
    await expect(retry).toBeVisible();
  }
  await customer.server.heal();
  await retry.click();
  await expect(page.getByRole('button', LOGIN)).toBeVisible();
});

for (const path of ['config', 'config/moduli']) {
  test(`the app offers another try when "${path}" gets no answer at the start`, async ({
    page,
    customer,
  }) => {
    await page.clock.install();
    await customer.signIn('maria.bellincioni');
    const retry = page.getByRole('link', { name: 'Riprova' });
    await customer.leaveUnanswered(`**/api/${path}`, async () => {
      await page.reload();
      await expect(retry).toBeVisible();
    });
    await retry.click();
    await expect(page.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
  });
}

test('the app starts with a stored session before the server has answered about the user', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni');
  await page.route('**/api/user/info', () => {});
  await page.reload();
  await expect(page.getByRole('list', { name: 'Le tue forniture' })).toBeVisible();
});

test('a new page starts at its top, and a step back shows the previous page at the same place', async ({
  page,
  customer,
}) => {
  await page.setViewportSize({ width: 390, height: 400 });
  await customer.signIn('giulia.conti', '/navigation');
  const content = page.getByRole('main');
  const scrolled = () => content.evaluate(({ scrollTop }) => scrollTop);
  await page.getByRole('link', { name: 'CAMBIA ANAGRAFICA' }).click();
  await expect(page.getByRole('heading', { name: 'Cambia Anagrafica' })).toBeVisible();
  await expect.poll(scrolled).toBe(0);
  await page.getByRole('button', { name: 'Indietro' }).click();
  await expect.poll(scrolled).toBeGreaterThan(0);
});

test('the app embeds only sites that its build allows', async ({ page, customer }) => {
  const refusal = /^Framing .* violates .* "frame-src/;
  customer.expectedErrors.push(refusal);
  await page.goto('/');
  await expect(page.getByRole('button', LOGIN)).toBeVisible();
  const refused = page.waitForEvent('console', (message) => refusal.test(message.text()));
  await page.evaluate((src) => {
    document.body.append(Object.assign(document.createElement('iframe'), { src }));
  }, `http://localhost:${process.env.STAND_IN_PORT}/`);
  await refused;
});
