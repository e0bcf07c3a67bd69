/*
 * Follows customers through billed consumption: the overview with its filters and export, the page
 * of a single supply, the container opened by itself, and the chart of charges. The tests steer
 * the server before the step that depends on it: `pollsUntilDone` keeps an extraction running or
 * lets it end, `fail` refuses calls, and `holdBack` delays an answer until it is released.
 * Waiting, failing and late answers can thus be observed without relying on lucky timing.
 */
import { HOST, atRest, expect, test } from './support/test.ts';

test('a customer compares consumption by month, filters it and exports it', async ({ page, customer }) => {
  const chart = page.locator('qor-chart');
  // A hundred polls keep the extraction going while the test looks for its message. The later
  // change to 1 lets it finish.
  await customer.server.change('consumption', { pollsUntilDone: 100 });
  await customer.signIn('giulia.conti', '/3');
  await expect(page.getByText('Estrazione dati...')).toBeVisible();
  await customer.server.change('consumption', { pollsUntilDone: 1 });
  await expect(chart).toContainText('Consumi fatturati energia elettrica (kWh)');
  const rows = page.locator('zel-table-consumi-energia tbody tr');
  await expect(rows).toHaveCount(5);
  await customer.expectAccessible();

  // Matched by its beginning, because the button adds the period and the site to its text once
  // filters apply.
  const filters = page.getByRole('button', { name: /^Filtri/ });
  await filters.click();
  const apply = page.getByRole('button', { name: 'Applica filtri' });
  // Everything is selected at first, so this click clears the selection, and filters can't be
  // applied without a site.
  await page.getByRole('checkbox', { name: 'Seleziona tutto' }).click();
  await expect(apply).toBeDisabled();
  // `exact` keeps 'Seleziona tutto' out of the matches.
  await page.getByRole('checkbox', { name: 'Seleziona', exact: true }).first().click();
  const year = page.getByRole('combobox', { name: 'Anno' }).first();
  await year.click();
  // The list begins with this year. In some months the period begins in the last one already.
  await page.getByRole('option').nth(2).click();
  await customer.expectAccessible();
  await apply.click();
  // The first month may lack its leading zero, the second has two digits: 'dal 1/2024 al 02/2026'
  // would match. One code in brackets shows that a single site is chosen.
  await expect(filters).toContainText(/^Filtri\s*dal 0?\d+\/\d{4} al \d\d\/\d{4} per \(IT001E\d+\) Via /);
  // The filtered period has more months than the five shown before. Ten rows come first, and the
  // button brings five more.
  await expect(rows).toHaveCount(10);
  await page.getByRole('button', { name: 'Carica altro' }).click();
  await expect(rows).toHaveCount(15);

  // On a phone held sideways, the upright names of many months leave room for the columns.
  const portrait = page.viewportSize()!;
  await page.setViewportSize({ width: 844, height: 390 });
  const columns = chart.locator('.highcharts-plot-background');
  // Polled, because the chart may be drawn again only some time after the size changes, and
  // `boundingBox` measures just once.
  await expect.poll(async () => (await columns.boundingBox())!.height).toBeGreaterThan(80);
  await page.setViewportSize(portrait);

  // Keeps the export waiting, so that its dialog stays open for the next checks.
  await customer.server.change('consumption', { pollsUntilDone: 100 });
  await page.getByRole('button', { name: 'Altre azioni' }).click();
  // Listening begins before the click, so that a quick download isn't missed. It is awaited only
  // after the server may finish.
  const download = page.waitForEvent('download');
  await page.getByRole('menuitem', { name: 'Esporta in Excel' }).click();
  const dialog = page.getByRole('dialog', { name: 'Esportazione in corso' });
  await expect(dialog).toBeVisible();
  // Neither Escape nor a click beside the dialog may close it while the export runs.
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  await expect(dialog).toBeVisible();
  await customer.server.change('consumption', { pollsUntilDone: 1 });
  expect((await download).suggestedFilename()).toBe('consumi-ee.xlsx');
  await expect(dialog).toBeHidden();
  // The menu and the dialog are both gone by now, so the focus must return to the button that
  // opened the menu.
  await expect(page.getByRole('button', { name: 'Altre azioni' })).toBeFocused();

  await page.getByRole('tab', { name: 'Gas naturale' }).click();
  await expect(chart).toContainText('Consumi fatturati gas');
  await expect(page.locator('zel-table-consumi-gas tbody tr')).toHaveCount(5);
});

test('consumption that fails to load says so, and loads with the next try', async ({ page, customer }) => {
  customer.expectedErrors.push(/50[03]/);
  await customer.server.change('consumption', { pollsUntilDone: 1 });
  // Only the first call fails, so the click on 'Riprova' gets the data.
  await customer.server.fail('consumi-fatturati/ee', { status: 503, times: 1 });
  await customer.signIn('maria.bellincioni', '/3');
  await expect(page.getByText('Errore nel caricamento dei dati')).toBeVisible();
  // This failure is told in the page itself, not in a dialog.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.locator('qor-chart')).toBeVisible();

  // Here the export fails while its progress is asked for. The waiting dialog must close then, or
  // the customer would be stuck behind it.
  await customer.server.fail('consumi-fatturati/excel/status', { status: 500, times: 1 });
  await page.getByRole('button', { name: 'Altre azioni' }).click();
  await page.getByRole('menuitem', { name: 'Esporta in Excel' }).click();
  await expect(page.getByText('File non trovato!')).toBeVisible();
  await expect(page.getByRole('dialog', { name: 'Esportazione in corso' })).toBeHidden();
});

test('the page of a supply shows the right consumption when the customer quickly changes the supply', async ({
  page,
  customer,
}) => {
  await customer.server.change('consumption', { pollsUntilDone: 1 });
  await customer.signIn('maria.bellincioni');
  await page.getByText('Via Giuseppe Garibaldi').first().click();
  const chart = page.locator('qor-chart');
  await expect(chart).toContainText('Consumi fatturati energia elettrica');
  await expect(page.getByRole('tab')).toHaveCount(0);

  // Changes the supply through the button in the banner, which is recognised by the address it
  // shows.
  const choose = async (name: RegExp) => {
    await page
      .getByRole('banner')
      .getByRole('button', { name: /Via |Piazza / })
      .click();
    await page.getByRole('dialog').getByRole('button', { name }).first().click();
  };
  const answer = await customer.holdBack('**/consumi-fatturati/gas/data');
  // Set up before the choice, as the request may leave at once.
  const asked = page.waitForRequest('**/consumi-fatturati/gas/data');
  await choose(/PDR/);
  // The gas request must be on its way before the supply changes again. Otherwise there would be
  // no late answer to test.
  await asked;
  await choose(/POD/);
  await expect(chart).toContainText('Consumi fatturati energia elettrica');
  answer();
  // Gives the late gas answer time to take effect. Without this wait, the next check could pass
  // before the answer had been handled.
  await atRest(page);
  await expect(chart).toContainText('Consumi fatturati energia elettrica');
  // The answer that came too late must not keep gas from showing when it is chosen again.
  await choose(/PDR/);
  await expect(chart).toContainText('Consumi fatturati gas');
});

test('the page of a supply shows no consumption while no supply is selected', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni', '/12');
  await expect(page.getByText('Occorre selezionare una fornitura')).toBeVisible();
  // Before the page is at rest, missing consumption could simply mean that it is still loading.
  await atRest(page);
  await expect(page.locator('zel-consumi-fatturati-container')).toHaveText('');
});

test('a customer with several records can export consumption only after choosing sites', async ({
  page,
  customer,
}) => {
  await customer.server.change('consumption', { pollsUntilDone: 1 });
  const inputs = { utilities: ['EE'], visibilitaEstesaCapogruppo: 2, tableEEConfig: { columns: [] } };
  // The inputs travel as JSON in the address, and `URLSearchParams` escapes their quotes and
  // braces.
  const query = new URLSearchParams({ inputs: JSON.stringify(inputs) });
  await customer.signIn('giulia.conti', `${HOST}/zel-consumi-fatturati-container?${query}`);
  const chart = page.locator('qor-chart');
  await expect(chart).toContainText('Applica dei filtri per visualizzare i consumi');
  // A locator searches anew at each use, so this one also serves when the menu is opened a second
  // time.
  const exporting = page.getByRole('menuitem', { name: 'Esporta in Excel' });
  await page.getByRole('button', { name: 'Altre azioni' }).click();
  await expect(exporting).toBeDisabled();
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Filtri' }).click();
  await page.getByRole('checkbox', { name: 'Seleziona', exact: true }).first().click();
  await page.getByRole('button', { name: 'Applica filtri' }).click();
  await page.getByRole('button', { name: 'Altre azioni' }).click();
  await expect(exporting).toBeEnabled();
  await expect(chart).not.toContainText('Applica dei filtri');
});

test('charges that fail to load leave the choice of a site usable, and load with the next try', async ({
  page,
  customer,
}) => {
  customer.expectedErrors.push(/status of 500/);
  // Two failures cover both loads of electricity: the first on opening the page, the second on
  // returning from the PDR to the POD. The third call, made by 'Riprova', succeeds. Gas loads in
  // between without using up a failure.
  await customer.server.fail('carica/consumi-energia', { status: 500, times: 2 });
  await customer.signIn('giulia.conti', HOST);
  await page.getByRole('link', { name: 'zel-consumo-carica' }).click();
  const failure = page.getByText('Errore nel reperimento dei dati per i consumi carica');
  const chart = page.locator('qor-chart');
  await expect(failure).toBeVisible();
  const site = page.getByRole('combobox', { name: 'Sede di riferimento' });
  // Opens the list from the keyboard, which must work although the chart has failed.
  await site.press('ArrowDown');
  await page.getByRole('option', { name: 'PDR' }).first().click();
  await expect(chart).toContainText('smc');
  await expect(site).toContainText('PDR: 0308');
  await site.press('ArrowDown');
  await page.getByRole('option', { name: 'POD' }).first().click();
  await expect(failure).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(chart).toContainText('kWh');
});
