import { type Page } from '@playwright/test';
import { HOST, atRest, expect, test } from './support/test.ts';

/** Chooses sites by their positions in the list. */
const chooseSite = (page: Page, view: string, ...positions: number[]) =>
  Promise.all(
    positions.map((position) =>
      page.locator(`${view} zel-sedi-picker tbody`).getByRole('checkbox').nth(position).click(),
    ),
  );

test.use({ viewport: { width: 1280, height: 900 } });

test('a customer reads measures by hour and by month, and exports them', async ({ page, customer }) => {
  await customer.signIn('giulia.conti', HOST);
  await page.getByRole('link', { name: 'zel-misure-elettriche-container' }).click();
  const apply = page.getByRole('button', { name: 'Applica filtri' });
  const chart = page.locator('qor-chart:visible');
  await expect(chart).toContainText('Applica dei filtri per visualizzare le misure');
  // The filters stay open because no site is chosen.
  await apply.click();
  await expect(apply).toBeVisible();

  await chooseSite(page, 'zel-dati-curve', 0);
  await apply.click();
  await expect(chart).toContainText('IT001E');
  await page.getByRole('button', { name: 'Filtri' }).click();
  await chooseSite(page, 'zel-dati-curve', 1);
  await apply.click();
  await expect(chart).toContainText(/Misure \(kWh\).*IT001E\d+.*IT001E\d+/s);
  // The strip for zooming shows the same two lines.
  await expect(chart.locator('.highcharts-navigator-series .highcharts-graph')).toHaveCount(2);
  await expect(page.getByRole('columnheader', { name: '25', exact: true })).toBeVisible();
  await customer.expectAccessible();
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Altre azioni' }).click();
  await page.getByRole('menuitem', { name: 'Esporta in formato colonna' }).click();
  expect((await download).suggestedFilename()).toBe('misure.xlsx');

  for (const [tab, view, series, header] of [
    ['Cos φ', 'zel-dati-cosphi', 'kVarh', 'Tipo Energia'],
    ['Fasce', 'zel-dati-fasce', 'Reattiva F1 (kVarh)', 'F3 (kWh)'],
    ['Sbilancio', 'zel-dati-sbilancio', 'kWh stimati', 'Fonte dati'],
  ]) {
    await page.getByRole('tab', { name: tab }).click();
    await expect(chart).toContainText('Applica dei filtri per visualizzare le misure');
    await chooseSite(page, view, 0);
    await apply.click();
    await expect(chart).toContainText(series);
    await expect(page.getByRole('columnheader', { name: header })).toBeVisible();
  }
  await customer.expectAccessible();

  // The first tab still shows its chart. Seven or more sites are available only as a spreadsheet.
  await page.getByRole('tab', { name: 'Misure' }).click();
  await expect(chart).toContainText('Misure (kWh)');
  await page.getByRole('button', { name: 'Filtri' }).click();
  await page.locator('zel-dati-curve').getByRole('checkbox', { name: 'Seleziona tutto' }).click();
  await apply.click();
  await expect(
    page.getByText('I dati di sette o più sedi sono disponibili solo in esportazione Excel'),
  ).toBeVisible();
  await expect(chart).toBeHidden();
});

test('measures and their settings load with the next try after a failure', async ({ page, customer }) => {
  customer.expectedErrors.push(/status of (403|503)/);
  await customer.server.fail('misure/config/misurehh', { status: 403, times: 1 });
  await customer.server.fail('misure/tipi-fasce', { status: 403, times: 1 });
  await customer.server.fail('misure/curve', { status: 503, times: 1 });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-misure-elettriche-container' }).click();
  const chart = page.locator('qor-chart:visible');
  const again = page.getByRole('button', { name: 'Riprova' }).first();
  await again.click();
  await chooseSite(page, 'zel-dati-curve', 0);
  await page.getByRole('button', { name: 'Applica filtri' }).click();
  await again.click();
  await expect(chart).toContainText('IT001E');

  await page.getByRole('tab', { name: 'Fasce' }).click();
  await chooseSite(page, 'zel-dati-fasce', 0);
  await page.getByRole('button', { name: 'Applica filtri' }).click();
  await again.click();
  await expect(chart).toContainText('F1 (kWh)');
});

test('a chart by hours says that there are no measures', async ({ page, customer }) => {
  await customer.server.fail('misure/cosphi', { isEmpty: true });
  await customer.signIn('giulia.conti', HOST);
  await page.getByRole('link', { name: 'zel-misure-elettriche-container' }).click();
  await page.getByRole('tab', { name: 'Cos φ' }).click();
  await chooseSite(page, 'zel-dati-cosphi', 0);
  await page.getByRole('button', { name: 'Applica filtri' }).click();
  await expect(page.locator('qor-chart:visible')).toContainText('Nessuna misura disponibile');
});

test('a chart by hours fits its card each time the customer turns a tablet', async ({ page, customer }) => {
  const upright = { width: 820, height: 1180 };
  await page.setViewportSize(upright);
  await customer.signIn('giulia.conti', HOST);
  await page.getByRole('link', { name: 'zel-dati-cosphi-chart' }).click();
  const drawing = page.locator('qor-chart .highcharts-root');
  await expect(drawing).toContainText('kVarh');
  const width = (await drawing.getAttribute('width'))!;

  await page.setViewportSize({ width: 1180, height: 820 });
  await expect(page.getByLabel('Dal')).toBeVisible();
  await expect(drawing).not.toHaveAttribute('width', width);
  await page.setViewportSize(upright);
  await expect(drawing).toHaveAttribute('width', width);
  await expect(drawing).not.toContainText('Annulla zoom');
});

test('an export without an answer ends with a message, and can be repeated', async ({ page, customer }) => {
  await page.clock.install();
  await customer.signIn('giulia.conti', HOST);
  for (const [widget, begin] of [
    ['zel-grafici-indici-container', () => Promise.resolve()],
    [
      'zel-misure-elettriche-container',
      async () => {
        await chooseSite(page, 'zel-dati-curve', 0);
        await page.getByRole('button', { name: 'Applica filtri' }).click();
      },
    ],
  ] as const) {
    await page.goto(HOST);
    await page.getByRole('link', { name: widget }).click();
    await begin();
    await atRest(page);
    // Stops the page's clock, because seven seconds after the first press a dialog covers the export button.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 60_000));
    const ask = async () => {
      await page.getByRole('button', { name: 'Altre azioni' }).click();
      await page.clock.runFor(100);
      await page.getByRole('menuitem').first().click();
      await page.clock.runFor(100);
    };
    const file = /excel\?token=/;
    const [asked] = [page.waitForRequest(file), page.route(file, () => {})];
    await ask();
    await asked;
    await ask();
    await expect(page.getByText('Esportazione in corso …')).toBeVisible();
    await page.clock.runFor(60_000);
    await page.clock.resume();
    const notice = page.getByRole('dialog', { name: 'Il server non risponde' });
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await notice.getByRole('button', { name: 'Chiudi' }).click();

    await page.unroute(file);
    const download = page.waitForEvent('download');
    await ask();
    await download;
  }
});
