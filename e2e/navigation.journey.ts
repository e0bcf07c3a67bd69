import { PASSWORD } from '../stand-in/people.ts';
import { atRest, expect, linkTo, test } from './support/test.ts';

test('the menu lists the sections that the retailer has switched on', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni');
  const sections = page.getByRole('navigation', { name: 'Sezioni' }).getByRole('link');
  await sections.last().click();
  await expect(page.getByText('Maria Bellincioni')).toBeVisible();
  await expect(page.getByText('maria.bellincioni@example.it')).toBeVisible();
  const entries = page.getByRole('navigation', { name: 'Menu' }).getByRole('listitem');
  await expect(entries).toContainText([
    'Profilo',
    'Sedi',
    'Contratti',
    'Bollette',
    'Assistenza',
    'Consumi fatturati',
    'Banche',
    'Documenti',
    'Esci',
  ]);
  await expect(sections).toHaveCount(4);
  await customer.expectAccessible();

  await customer.server.change('moduli', { 'fen-hva-x-003': false });
  await page.reload();
  await expect(entries).toHaveCount(8);
  await expect(entries.filter({ hasText: 'Assistenza' })).toHaveCount(0);
  await expect(sections).toHaveCount(3);
  await page.goto('/4');
  await expect(page.getByRole('heading', { name: 'Assistenza' })).toBeVisible();
});

test('a page below another one opens from its address, and so does the page above', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni', '/12/17');
  const title = page.getByRole('banner').getByRole('heading');
  await expect(title).toHaveText('Storico Autoletture');
  await page.getByRole('button', { name: 'Seleziona la sede di fornitura' }).click();
  const supplies = page.getByRole('dialog', { name: 'Forniture' }).getByRole('button');
  await expect(supplies).toHaveText([/PDR/, /PDR/]);
  await supplies.first().click();
  await customer.expectAccessible();

  await page.goto('/12');
  await expect(title).toHaveText('Dettaglio Fornitura');
});

test('a step back from a supply shows the list at the same place, without loading it again', async ({
  page,
  customer,
}) => {
  const queries: string[] = [];
  page.on('request', (request) => queries.push(request.postData() ?? ''));
  await customer.signIn('giulia.conti', '/20');
  const title = page.getByRole('banner').getByRole('heading');
  await expect(title).toHaveText('Forniture');
  const supplies = page.getByRole('main').getByText(/^Via Dei Mille/);
  const supply = supplies.getByText('Via Dei Mille 8', { exact: true }).first();
  await supply.scrollIntoViewIfNeeded();
  const scrollTop = () => page.getByRole('list').evaluate(({ scrollTop }) => scrollTop);
  await atRest(page);
  const before = await scrollTop();
  expect(before).toBeGreaterThan(0);
  await supply.click();
  await expect(title).toHaveText('Dettaglio Fornitura');
  await expect(supplies).toHaveCount(0);
  await expect(page.getByText('Tipo pagamento')).toBeVisible();

  // A late call of this page must not count as one of the list.
  await atRest(page);
  queries.length = 0;
  await page.getByRole('button', { name: 'Indietro' }).click();
  await expect(title).toHaveText('Forniture');
  await expect.poll(scrollTop).toBe(before);
  await expect(supply).toBeInViewport();
  expect(queries.filter((query) => query.includes('contratti('))).toEqual([]);
});

test('a step back to the page of a supply shows the supply that was chosen there last', async ({
  page,
  customer,
}) => {
  await customer.signIn('maria.bellincioni', '/20');
  await page.getByRole('main').getByText('Via Giuseppe Garibaldi 145/B').first().click();
  const strip = page.getByRole('banner').getByRole('button', { name: /Via|Piazza/ });
  await expect(strip).toContainText('Via Giuseppe Garibaldi 145/B');
  await strip.click();
  await page.getByRole('dialog', { name: 'Forniture' }).getByRole('button', { name: 'Piazza' }).click();
  await expect(strip).toContainText('Piazza Santa Maria Maggiore');

  await page.getByRole('link', { name: 'Lista Forniture' }).click();
  await page.getByRole('main').getByText('Via Giuseppe Garibaldi 145/B').first().click();
  await expect(strip).toContainText('Via Giuseppe Garibaldi 145/B');
  await page.goBack();
  await page.goBack();
  await expect(page.getByRole('banner').getByRole('heading')).toHaveText('Dettaglio Fornitura');
  await expect(strip).toContainText('Piazza Santa Maria Maggiore');
});

test('each page in the history shows the bill that was opened on it', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/2');
  const bills = page.getByRole('main').getByRole('listitem').getByRole('button');
  const [first, second] = [page.getByText('/0048001'), page.getByText('/0048002')];
  await bills.nth(0).click();
  await expect(page).toHaveURL('/2/19');
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'Bollette' }).click();
  await bills.nth(1).click();
  await expect(page).toHaveURL('/2/19');
  await page.reload();
  await expect(second).toBeVisible();

  for (const address of ['/2', '/navigation', '/2/19']) {
    await page.goBack();
    await expect(page).toHaveURL(address);
  }
  await expect(first).toBeVisible();
  // The address is the same, but it belongs to another history entry.
  await page.evaluate(() => history.go(3));
  await expect(second).toBeVisible();
});

for (const address of ['/2/bollette', '/0']) {
  test(`the unknown address ${address} opens the home page`, async ({ page, customer }) => {
    await customer.signIn('maria.bellincioni', address);
    await expect(page).toHaveURL('/');
    await expect(page.getByRole('heading', { name: 'Le tue forniture' })).toBeVisible();
  });
}

test('a page whose scripts fail to load says so, and opens with the next try', async ({ page, customer }) => {
  customer.expectedErrors.push(/ERR_FAILED/, /dynamically imported module/, /NG0750/);
  const cut = () => page.route('**/*.js', (route) => route.abort());
  const supply = () => page.getByRole('main').getByText('Via Giuseppe Garibaldi 145/B').first();
  const title = page.getByRole('banner').getByRole('heading');
  await customer.signIn('maria.bellincioni');
  await supply().waitFor();
  await atRest(page);
  await cut();
  await supply().click();
  await expect(page.getByRole('link', { name: 'Riprova' })).toBeVisible();
  await page.unroute('**/*.js');
  await page.getByRole('link', { name: 'Riprova' }).click();
  await expect(page.getByText('Tipo pagamento')).toBeVisible();

  // Starts the app anew, so that the scripts of the next page are not loaded yet.
  await page.goto('/20');
  await supply().waitFor();
  await atRest(page);
  await cut();
  await supply().click();
  await expect(title).toHaveText('Dettaglio Fornitura');
  const again = page.getByRole('main').getByRole('button', { name: 'Riprova' }).last();
  await expect(again).toBeVisible();
  await customer.expectAccessible();
  const strip = page.getByRole('banner').getByRole('button', { name: 'Riprova' });
  await page.getByRole('banner').getByRole('button', { name: /^Via/ }).click();
  await expect(strip).toBeVisible();
  await page.unroute('**/*.js');
  await again.click();
  await expect(page.getByText('Tipo pagamento')).toBeVisible();
  await strip.click();
  await expect(page.getByRole('dialog', { name: 'Forniture' })).toBeVisible();
});

for (const visitor of ['a customer who is signed out', 'a customer whose session has ended']) {
  test(`a link leads ${visitor} through the login page to the site that it names`, async ({
    page,
    customer,
  }) => {
    if (visitor.includes('ended')) {
      customer.expectedErrors.push(/401/);
      await customer.signIn('maria.bellincioni', '/assets/favicon.svg');
      await customer.server.fail('user/info', { status: 401, times: 1 });
      await customer.server.fail('refresh-token', { status: 401, times: 1 });
    }
    const fornitura = { idSede: 9001 };
    await page.goto(linkTo('/26/27', { fornitura, mode: 'local', type: '[Fornitura] Use' }));
    await expect(page).toHaveURL('/login');
    await page.getByLabel('Username').fill('maria.bellincioni');
    await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
    await page.getByRole('button', { name: 'ACCEDI' }).click();
    await expect(page).toHaveURL('/26/27');
    await expect(page.getByText('Legale,Invio Fatture')).toBeVisible();

    // The next start opens the home page again.
    await page.goto('/');
    await expect(page.getByRole('heading', { name: 'Le tue forniture' })).toBeVisible();
  });
}
