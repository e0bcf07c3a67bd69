import type { Locator, Page, Request } from '@playwright/test';
import { atRest, expect, test } from './support/test.ts';

const back = (page: Page) => page.getByRole('button', { name: 'Indietro' }).click();
const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name });
const scrolled = (list: Locator) => list.evaluate(({ scrollTop }) => scrollTop);

/** The queries for a field that the app sends from now on. */
function queriesFor(page: Page, field: string): string[] {
  const queries: string[] = [];
  page.on('request', (request) => {
    const body = request.postData() ?? '';
    if (body.includes(`${field}(`)) {
      queries.push(body);
    }
  });
  return queries;
}

/** Scrolls down until the row at this position is drawn, and returns the row. */
async function scrollToRow(list: Locator, position: number): Promise<Locator> {
  const row = list.locator(`[aria-posinset="${position}"]`);
  await expect(async () => {
    await list
      .getByRole('listitem')
      .last()
      .evaluate((last) => last.scrollIntoView({ behavior: 'instant' }));
    await expect(row).toBeVisible({ timeout: 50 });
  }).toPass({ intervals: [20] });
  return row;
}

test('a customer opens a bill far down in a long list, and a step back shows the same place', async ({
  page,
  customer,
}) => {
  const queries = queriesFor(page, 'fatture');
  await customer.signIn('giulia.conti', '/2');
  const list = page.getByRole('list');
  const rows = list.getByRole('listitem');
  await expect(rows.first()).toContainText(
    /[A-Z]{3}( \d{4})? - [A-Z]{3} \d{4}\s*\d+,\d\d\u00a0€.*Non pagata\s*- Scad.: \d\d\/\d\d\/\d{4}/,
  );
  await atRest(page);
  const drawn = await rows.count();
  await customer.expectAccessible();

  const row = await scrollToRow(list, 145);
  expect(queries).toHaveLength(2);
  expect(queries[1]).toContain('offset: 100');
  expect(await rows.count()).toBeLessThan(drawn + 15);

  await row.scrollIntoViewIfNeeded();
  await atRest(page);
  const position = await scrolled(list);
  await row.getByRole('button').click();
  await expect(title(page, 'Dettaglio Bolletta')).toBeVisible();
  await back(page);
  await expect(title(page, 'Bollette')).toBeVisible();
  // At the end of a list, browsers may round the position by a pixel.
  await expect.poll(async () => Math.abs((await scrolled(list)) - position)).toBeLessThan(2);
  expect(queries.filter((query) => query.includes('first'))).toHaveLength(2);
});

test('lists of thousands of supplies and customer records draw only a few rows', async ({
  page,
  customer,
}) => {
  const thousands = <T extends object>(sample: T, change: (position: number) => Partial<T>) =>
    Array.from({ length: 3000 }, (_, position) => ({ ...sample, ...change(position) }));
  const { all } = (await customer.server.change('contratti', {})) as { all: Record<string, unknown>[] };
  await customer.server.change('contratti', {
    all: thousands(all.find(({ idanagrafica }) => idanagrafica === 1003) ?? {}, (position) => ({
      idrigaContratto: position,
      idsede: position,
      indirizzo: `VIA DEI MILLE ${position}`,
    })),
  });
  const { giulia } = (await customer.server.change('people', {})) as { giulia: { anagrafiche: object[] } };
  const longName = 'CONDOMINIO RESIDENZA DEI GIARDINI DI LEVANTE, SCALA';
  giulia.anagrafiche.push(
    ...thousands(giulia.anagrafiche[0], (position) => ({
      idAnagrafica: 9000 + position,
      ragSoc: `${longName} ${position}`,
    })),
  );
  await customer.server.change('people', { giulia });

  await customer.signIn('giulia.conti', '/12');
  await page.getByRole('button', { name: 'Seleziona la sede di fornitura' }).click();
  const sheet = page.getByRole('dialog', { name: 'Forniture' });
  const search = sheet.getByPlaceholder('Cerca una fornitura…');
  const supplies = sheet.getByRole('button');
  await expect(supplies.first()).toBeInViewport();
  await atRest(page);
  expect(await supplies.count()).toBeLessThan(30);
  await supplies.last().scrollIntoViewIfNeeded();
  await expect(search).toBeInViewport();
  const place = await search.boundingBox();
  await search.fill('mille 2999');
  await expect(supplies).toHaveText([/Via Dei Mille 2999/]);
  const isFilled = async () => {
    const [list, row] = await Promise.all(
      [sheet.getByRole('navigation'), supplies].map((one) => one.boundingBox()),
    );
    return list?.height === row?.height;
  };
  await atRest(page);
  expect(await isFilled()).toBe(true);
  expect(await search.boundingBox()).toEqual(place);
  await search.fill('');
  await expect(supplies.nth(5)).toBeInViewport();
  await search.fill('mille 2999');
  await supplies.filter({ hasText: '2999' }).click();
  await page.getByRole('banner').getByRole('button', { name: 'Via Dei Mille 2999' }).click();
  await expect(supplies.filter({ hasText: 'Via Dei Mille 2999' })).toBeInViewport();

  await page.goto('/select-anagrafica');
  const records = page.getByRole('group', { name: 'Anagrafiche' }).getByRole('button');
  await expect(records.first()).toBeInViewport();
  await atRest(page);
  expect(await records.count()).toBeLessThan(120);
  await page
    .getByRole('group', { name: 'Anagrafiche' })
    .evaluate((list) => list.scrollIntoView({ block: 'end' }));
  await expect(records.last()).toContainText('Studio Conti');
  await atRest(page);
  expect(await records.count()).toBeLessThan(120);
});

test('lists with large letters cut no text off, and scroll without jumps', async ({ page, customer }) => {
  const enlarge = () => page.evaluate(() => (document.documentElement.style.fontSize = '150%'));
  await customer.signIn('maria.bellincioni', '/7');
  await enlarge();
  const lines = page.getByRole('listitem').locator('span');
  await expect(lines.getByText('IT69V0987166280000000123602').last()).toBeVisible();
  await atRest(page);
  const cut = await lines.evaluateAll((all) =>
    all
      .filter(({ clientWidth, scrollWidth }) => scrollWidth > clientWidth)
      .map(({ textContent }) => textContent),
  );
  expect(cut).toEqual([]);

  const { all } = (await customer.server.change('contratti', {})) as { all: { indirizzo: string }[] };
  await customer.server.change('contratti', {
    all: all.map((row, position) =>
      position % 3 ? row : { ...row, indirizzo: `${row.indirizzo}, SCALA B`.repeat(3) },
    ),
  });
  await customer.signIn('giulia.conti', '/20');
  const list = page.getByRole('list');
  await expect(list.getByRole('listitem').first()).toBeVisible();
  await enlarge();
  const scrollBy = async (top: number) => {
    await list.evaluate((element, by) => element.scrollBy({ top: by, behavior: 'instant' }), top);
    await atRest(page);
  };
  await scrollBy(8000);
  const jumps: number[] = [];
  for (let step = 0; step < 10; step++) {
    const row = await list.evaluateHandle((element) => {
      const { top, height } = element.getBoundingClientRect();
      return document.elementFromPoint(100, top + height / 2)!.closest('[role=listitem]')!;
    });
    const position = () => row.evaluate((drawn) => drawn.getBoundingClientRect().top);
    const before = await position();
    await scrollBy(-200);
    jumps.push(Math.round((await position()) - before));
  }
  expect(new Set(jumps)).toEqual(new Set([200]));
});

test('a list that fails to load, at its start or further down, loads with the next try', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/400/, /500/);
  await customer.server.fail('contratti(', { status: 400, times: 1 });
  await customer.signIn('giulia.conti', '/20');
  const retry = page.getByRole('button', { name: 'Riprova' });
  await expect(page.getByText('Si è verificato un errore inatteso')).toBeVisible();
  await customer.expectAccessible();
  await retry.click();

  await customer.server.fail('offset: 100', { status: 500, times: 1 });
  const list = page.getByRole('list');
  await scrollToRow(list, 100);
  await retry.click();
  await scrollToRow(list, 240);
  await expect(retry).toBeHidden();
});

test('a call that fails after the customer has left its page shows no error on the next page', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/500/);
  const isBills = (request: Request) => Boolean(request.postData()?.includes('dataScadenza asc'));
  const asked = page.waitForRequest(isBills);
  const left = page.waitForEvent('requestfailed', isBills);
  const answerBills = await customer.holdBack('**/graphql/**', 'dataScadenza asc');
  await customer.signIn('maria.bellincioni');
  await asked;
  await page.getByRole('link', { name: 'Lista Forniture' }).click();
  expect((await left).failure()?.errorText).toBe('net::ERR_ABORTED');
  answerBills();

  // The page of a supply stays loaded while its bills are open.
  await customer.server.fail('prodotto', { status: 500, times: 1 });
  const answerSupply = await customer.holdBack('**/graphql/**', 'prodotto');
  const failed = page.waitForResponse((response) => response.status() === 500);
  await page.getByRole('button', { name: /Garibaldi.*0308/ }).click();
  await page.getByRole('link', { name: 'Vedi tutte: Ultima Bolletta' }).click();
  answerSupply();
  await failed;
  await expect(page.getByRole('listitem').first()).toBeVisible();
  await back(page);
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('Offerta: Gas')).toBeVisible();
});

test('a supply shows its own bills', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/20');
  await page.getByRole('button', { name: 'Piazza' }).click();
  await expect(title(page, 'Dettaglio Fornitura')).toBeVisible();
  await expect(page.getByText('Non ci sono bollette')).toBeVisible();
  await customer.expectAccessible();
  await back(page);

  await page.getByRole('button', { name: /Garibaldi.*0308/ }).click();
  await expect(page.getByText('Offerta: Gas Casa Prezzo Fisso 24 mesi')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Ultima Lettura' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Inserisci lettura' })).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('link', { name: 'Vedi tutte: Ultima Bolletta' }).click();
  await expect(page.getByRole('listitem')).toHaveCount(8);

  await page.getByRole('banner').getByRole('button', { name: 'Garibaldi' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Piazza' }).click();
  await expect(page.getByText('Nessuna bolletta')).toBeVisible();
  await customer.expectAccessible();
  await back(page);
  await expect(page.getByText('Offerta: Gas Casa Prezzo Fisso 24 mesi')).toBeVisible();
});

for (const [name, address, row, detail, none] of [
  ['sites', '/26', 'Tipo sede: Legale', 'Dettaglio Sede', 'Nessuna sede'],
  ['banks', '/7', /IT\d\d/, 'Dettaglio banca', 'Nessuna banca'],
  ['contracts', '/9', 'Non attivo', 'Dettaglio Contratto', 'Nessun elemento'],
] as const) {
  test(`a customer opens one of their ${name}, and a new customer is told that there are none`, async ({
    page,
    customer,
  }) => {
    await customer.signIn('maria.bellincioni', address);
    await page.getByRole('listitem').filter({ hasText: row }).first().getByRole('button').click();
    await expect(title(page, detail)).toBeVisible();
    await back(page);
    await customer.expectAccessible();
    await customer.signIn('sara.greco', address);
    await expect(page.getByText(none)).toBeVisible();
    await customer.expectAccessible();
  });
}
