/*
 * Opens the page at `/grafici` in a browser and checks what Highcharts draws there: fills, dashes,
 * labels, descriptions and positions. The tests load the page directly, except the last two, which
 * start at `HOST` and follow a link, so that the chart script can be held back or aborted before
 * it is needed. That script is found by its content in `dist-host`, so the host must be built
 * before this module loads. Several checks rely on the page having six charts.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { HOST, atRest, expect, test } from './support/test.ts';

const CHARTS = `${HOST}/grafici`;

/** The address of the script that draws charts. */
const CHART_SCRIPT = `**/${readdirSync('dist-host').find(
  (file) => file.endsWith('.js') && readFileSync(`dist-host/${file}`, 'utf8').includes('Highcharts error'),
)}`;

const PHONE = { width: 390, height: 844 };
const DESKTOP = { width: 1280, height: 900 };

// Each row names the starting size, the size to change to, and whether the starting size offers a
// choice of period. The last value turns round after the change: a phone goes from no 'Dal' field
// to one, a desktop from one to none.
for (const [device, viewport, other, choosesPeriod] of [
  ['a phone', PHONE, DESKTOP, false],
  ['a desktop', DESKTOP, PHONE, true],
] as const) {
  test(`charts on ${device} show values, and patterns beside colours`, async ({ customer, page }) => {
    await page.setViewportSize(viewport);
    await page.goto(CHARTS);
    const chart = (title: string) => page.getByRole('region', { name: title });
    const bands = chart('Consumi fatturati energia elettrica (kWh)');
    const gas = chart('Consumi fatturati gas');
    const curves = chart('Misure (kWh)');

    // Patterns tell parts of a stack apart, and dashes tell lines apart.
    const part = (serie: number) => bands.locator(`.highcharts-series-${serie} .highcharts-point`).first();
    // A plain colour is written as `rgb(…)`, while a pattern is a reference of the form `url(#…)`,
    // so the start of the fill tells them apart.
    await expect(part(1)).toHaveAttribute('fill', /^rgb/);
    await expect(part(2)).toHaveAttribute('fill', /^url/);
    const lines = curves.locator('.highcharts-series-group .highcharts-graph');
    await expect(lines.nth(0)).not.toHaveAttribute('stroke-dasharray');
    await expect(lines.nth(1)).toHaveAttribute('stroke-dasharray');

    await part(3).hover();
    await expect(bands.getByText('F3 (kWh): 66')).toBeVisible();
    // Numbers are in Italian form: 1.170 is one thousand one hundred and seventy, and 38,5 below
    // has a decimal comma.
    await expect(gas.getByRole('img', { name: 'gennaio 2025, 1.170. Prelievi Smc.' })).toBeVisible();
    // Forced, because the button for screen readers is invisible and may let clicks through to the drawn one.
    await gas.getByRole('button', { name: 'Mostra PCS' }).click({ force: true });
    await expect(gas.getByRole('img', { name: 'gennaio 2025, 38,5. PCS.' })).toBeVisible();
    const empty = chart('Consumi fatturati senza dati');
    await expect(empty.locator('.highcharts-no-data')).toHaveText('Nessun dato da mostrare');
    // Attached is enough here: the text must be in the document, whether or not it can be seen.
    await expect(bands.getByText('F3 (kWh): da ')).toBeAttached();

    await expect(curves.getByLabel('Dal')).toHaveCount(choosesPeriod ? 1 : 0);
    await customer.expectAccessible();
    // Without `exact`, labels such as '12 feb' would match too.
    const firstDay = curves.getByText('2 feb', { exact: true });
    if (choosesPeriod) {
      await expect(firstDay).toBeVisible();
      await curves.getByRole('button', { name: '12h' }).click();
      await expect(firstDay).toBeHidden();
    }
    // The page isn't loaded again, so the charts already drawn must adapt to the new size.
    await page.setViewportSize(other);
    await expect(curves.getByLabel('Dal')).toHaveCount(choosesPeriod ? 0 : 1);
    // The zoom outlasts the change of size, so it must be undone before the first day can show
    // again. The run that starts on a phone never zoomed.
    if (choosesPeriod) {
      await curves.getByRole('button', { name: 'Annulla zoom' }).click({ force: true });
    }
    await expect(firstDay).toBeVisible();
  });
}

test('a phone draws few points of long lines, no strip below them, and descriptions in later tasks', async ({
  page,
}) => {
  // Notes which parts Highcharts adds in the same task as a new chart, also those that it removes again.
  await page.addInitScript(() => {
    const drawings: string[][] = [];
    Object.assign(window, { drawings });
    // The callback gets the changes of a finished task in one batch. Each batch with a new chart
    // adds one list to `drawings`, empty if neither part came with it.
    new MutationObserver((changes) => {
      const added = changes.flatMap(({ addedNodes }) => [...addedNodes]);
      const has = (part: string) =>
        added.some((node) => node instanceof Element && node.matches(`.highcharts-${part}`));
      if (has('root')) {
        drawings.push(['navigator-series', 'a11y-proxy-group'].filter(has));
      }
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto(CHARTS);
  // Waits until the late descriptions of all six charts exist. Read earlier, `drawings` could
  // still lack some charts.
  await expect(page.locator('.highcharts-a11y-proxy-group-legend')).toHaveCount(6);
  expect(await page.evaluate('drawings')).toEqual(Array(6).fill([]));

  const line = page.getByRole('region', { name: 'Misure (kWh)' }).locator('.highcharts-graph').first();
  // Two weeks of hourly values are 336 points. A path `M… L… L…` has three points and splits into
  // three pieces, so fewer than 336 pieces mean that points were left out.
  const hours = 14 * 24;
  expect((await line.getAttribute('d'))!.split('L').length).toBeLessThan(hours);
});

test('the parts of a column keep their colours under a contrast theme', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await page.goto(CHARTS);
  const part = (serie: number) =>
    page.locator(`qor-chart:first-of-type .highcharts-series-${serie} .highcharts-point`).first();
  const colour = await part(1).getAttribute('fill');
  await expect(part(3)).toHaveAttribute('fill', /^rgb/);
  // If the theme painted the parts alike, both fills would be equal.
  await expect(part(3)).not.toHaveAttribute('fill', colour!);
});

test('charts keep their positions while their script loads, and have room for larger letters', async ({
  customer,
  page,
}) => {
  await page.goto(HOST);
  // This changes the open document only, so the charts must be reached through the link:
  // `page.goto` would load a new document without the larger letters.
  await page.evaluate(() => (document.documentElement.style.fontSize = '150%'));
  // Must come before the click, or the script could arrive before the empty places are measured.
  const answer = await customer.holdBack(CHART_SCRIPT);
  const charts = page.locator('qor-chart');
  const places = () => charts.evaluateAll((all) => all.map((chart) => chart.getBoundingClientRect().top));
  const drawn = charts.locator('.highcharts-root');
  await page.getByRole('link', { name: 'Grafici', exact: true }).click();
  await expect(charts).toHaveCount(6);
  await expect(drawn).toHaveCount(0);
  await atRest(page, '.js');
  const before = await places();
  answer();
  await expect(drawn).toHaveCount(6);
  await atRest(page);
  expect(await places()).toEqual(before);

  // Highcharts adds these arrows when a legend doesn't fit and must be paged.
  await expect(page.locator('.highcharts-legend-navigation')).toHaveCount(0);
  const months = charts.first().locator('.highcharts-xaxis-labels text');
  await expect(months).toHaveText([
    'ottobre 2025',
    'novembre 2025',
    'dicembre 2025',
    'gennaio 2026',
    'febbraio 2026',
  ]);
  // Left and right edges in reading order rise steadily unless labels overlap. Edges 10, 60, 70,
  // 120 are sorted, but 10, 75, 70, 120 are not, as the second label begins inside the first. The
  // copy matters because `sort` changes its own array.
  const edges = await months.evaluateAll((all) =>
    all.map((month) => month.getBoundingClientRect()).flatMap(({ left, right }) => [left, right]),
  );
  expect(edges).toEqual([...edges].sort((one, other) => one - other));
});

test('a chart whose script fails to load is drawn with the next try', async ({ customer, page }) => {
  customer.expectedErrors.push(/ERR_FAILED/);
  await page.route(CHART_SCRIPT, (route) => route.abort());
  await page.goto(HOST);
  await page.getByRole('link', { name: 'Grafici', exact: true }).click();
  const again = page.getByRole('button', { name: 'Riprova' });
  await expect(again).not.toHaveCount(0);
  await customer.expectAccessible();
  // The next try would be aborted as well while the route is in place.
  await page.unroute(CHART_SCRIPT);
  await again.first().click();
  await expect(page.locator('.highcharts-root').first()).toBeVisible();
});
