import { HOST, expect, test } from './support/test.ts';

test.describe('on a wide page', () => {
  test.use({ viewport: { width: 1280, height: 900 } });

  test('a customer compares the forecasts of up to six sites', async ({ page, customer }) => {
    await customer.signIn('giulia.conti', HOST);
    await page.getByRole('link', { name: 'zel-show-previsioni-consumo' }).click();
    const apply = page.getByRole('button', { name: 'Applica filtri' });
    await apply.click();
    await expect(page.getByText('È necessario selezionare un periodo')).toBeVisible();
    await customer.expectAccessible();

    await page.getByRole('textbox', { name: 'Dal' }).fill('25.10.2025');
    await page.getByRole('textbox', { name: 'Al', exact: true }).fill('26.10.2025');
    const sites = page.locator('zel-sedi-picker tbody').getByRole('checkbox');
    for (let position = 0; position < 5; position++) {
      await sites.nth(position).click();
    }
    await page.getByRole('button', { name: 'Pagina successiva' }).first().click();
    await sites.nth(0).click();
    await expect(sites.nth(1)).toBeDisabled();
    await apply.click();
    const table = page.locator('zel-previsioni-curve-table');
    await expect(table).toContainText('1 - 10 di 12');
    // The day on which the clocks go back has 25 hours.
    await expect(table.getByRole('row', { name: /25\/10\/25 sabato kWh( [\d,]+){24}$/ })).toHaveCount(5);
    await expect(table.getByRole('row', { name: /26\/10\/25 domenica kWh( [\d,]+){25}$/ })).toHaveCount(5);
    await customer.expectAccessible();

    const download = page.waitForEvent('download');
    await page.getByRole('button', { name: 'Altre azioni' }).click();
    await page.getByRole('menuitem', { name: 'Esporta in Excel' }).click();
    expect((await download).suggestedFilename()).toBe('Curve previsioni consumo.xlsx');
  });
});

test('production forecasts that fail to load are loaded with the next try', async ({ page, customer }) => {
  customer.expectedErrors.push(/status of 503/);
  await customer.server.fail('produzione/curve', { status: 503, times: 1 });
  await customer.signIn('paolo.ferri', HOST);
  await page.getByRole('link', { name: 'zel-show-previsioni-produzione' }).click();
  await page.getByRole('button', { name: 'Mese precedente' }).click();
  await page.locator('zel-sedi-picker tbody').getByRole('checkbox').first().click();
  await page.getByRole('button', { name: 'Applica filtri' }).click();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.locator('zel-previsioni-curve-table')).toContainText('IT001E');
  await customer.expectAccessible();
});
