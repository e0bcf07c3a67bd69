import type { Locator } from '@playwright/test';
import { HOST, atRest, expect, test } from './support/test.ts';

const FORM = `${HOST}/modulo`;

for (const [device, viewport] of [
  ['a phone', { width: 390, height: 844 }],
  ['a desktop', { width: 1280, height: 900 }],
] as const) {
  test(`a form on ${device} shows errors at its fields, and is sent after its checks`, async ({
    customer,
    page,
  }) => {
    await page.clock.install();
    await page.setViewportSize(viewport);
    await page.goto(FORM);
    const choose = async (label: string, choice: string) => {
      await page.getByRole('combobox', { name: label }).click();
      await page.getByRole('option', { name: choice, exact: true }).click();
    };
    const send = () => page.getByRole('button', { name: 'Salva' }).click();

    // Fields are as wide as the form.
    const end = (element: Locator) => element.evaluate((drawn) => drawn.getBoundingClientRect().right);
    const title = page.getByRole('heading', { name: 'Domiciliazione' });
    await atRest(page);
    expect(await end(page.locator('mat-form-field', { hasText: 'Comune' }))).toBe(await end(title));

    // Empty fields show an error, also in a closed section. The first one gets the focus.
    await expect(page.getByLabel('IBAN')).toBeHidden();
    await page.getByRole('button', { name: 'Banca', exact: true }).click();
    await send();
    await expect(page.getByRole('combobox', { name: 'Banca' })).toBeFocused();
    await expect(page.getByText('Campo obbligatorio')).toHaveCount(4);
    await customer.expectAccessible();

    // One choice shows more fields. Another one loads the choices of the next field.
    await choose('Banca', '[Nuova banca]');
    await choose('Provincia', 'RE');
    await choose('Comune', 'Scandiano');
    await page.getByLabel('Email').fill('maria@example.it');
    await page.getByLabel('Importo massimo').fill('1.200,50');
    await page.getByLabel('Autorizzo').check();

    // The form waits until it has looked up the bank.
    await page.getByLabel('IBAN').fill('IT6');
    await send();
    await expect(page.getByText('Banca non trovata')).toBeVisible();
    await page.getByLabel('IBAN').fill('IT60 X054 2811 1010 0000 0123 456');
    // The form takes half a second to save. The clock stops, so that the test sees it.
    await page.clock.pauseAt(Date.now() + 60_000);
    await send();
    await page.clock.runFor(100);
    await expect(page.getByRole('button', { name: 'Sto salvando…' })).toBeVisible();
    await page.clock.resume();
    await expect(page.getByRole('status').filter({ hasText: '"limit": 1200.5' })).toContainText(
      '"town": "Scandiano"',
    );
  });
}
