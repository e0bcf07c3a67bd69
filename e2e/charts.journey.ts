import { expect, test } from './support/test.ts';

const CHARTS = `http://localhost:${process.env.HOST_PORT}/grafici`;

for (const [device, viewport, choosesPeriod] of [
  ['a phone', { width: 390, height: 844 }, false],
  ['a desktop', { width: 1280, height: 900 }, true],
] as const) {
  test(`somebody reads charts on ${device}`, async ({ customer, page }) => {
    await page.setViewportSize(viewport);
    await page.goto(CHARTS);
    const chart = (title: string) => page.getByRole('region', { name: title }).first();
    const bands = chart('Consumi fatturati energia elettrica (kWh)');

    // Parts of a stack and lines are known by more than their colours.
    const fill = (serie: number) => bands.locator(`.highcharts-series-${serie} .highcharts-point`).first();
    await expect(fill(1)).toHaveAttribute('fill', /var/);
    await expect(fill(2)).toHaveAttribute('fill', /url/);
    const lines = chart('Misure (kWh)').locator('.highcharts-series-group .highcharts-graph');
    await expect(lines.nth(0)).not.toHaveAttribute('stroke-dasharray');
    await expect(lines.nth(1)).toHaveAttribute('stroke-dasharray');

    await fill(1).hover();
    await expect(bands.getByText('F1 (kWh): 68')).toBeVisible();
    await chart('Consumi fatturati gas').getByRole('button', { name: 'Mostra PCS' }).click();
    await expect(chart('Consumi fatturati gas').getByRole('img', { name: /38,5. PCS/ })).toHaveCount(12);

    await expect(page.getByText('Nessun dato da mostrare')).toBeVisible();
    await expect(page.getByText('7gg')).toHaveCount(choosesPeriod ? 1 : 0);
    await customer.expectAccessible();
  });
}
