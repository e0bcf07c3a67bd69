import { HOST, expect, linkTo, test } from './support/test.ts';

const LIST = `${HOST}/`;
const NAME = 'zel-lista-dichiarazione-iva';

test('a customer finds a VAT declaration and reads it, also after a refusal and a reload', async ({
  customer,
  page,
}) => {
  await customer.signIn('giulia.conti', LIST);
  await page.getByRole('link', { name: NAME, exact: true }).click();
  await page.getByRole('button', { name: 'Cerca' }).click();
  await page.getByRole('searchbox').fill('gas');
  await expect(page.getByRole('row')).toHaveCount(2);
  await page.getByRole('row').last().click();
  await customer.expectAccessible();

  const open = page.getByRole('link', { name: 'dettaglio', exact: true });
  const [address] = ((await open.getAttribute('href')) ?? '').split('#');
  const dichiarazioneiva = { iddichiarazione: 902, idanagrafica: 1003 };
  await expect(open).toHaveAttribute(
    'href',
    linkTo(address, { dichiarazioneiva, mode: 'local', type: '[DichiarazioneIva] Use' }),
  );
  customer.expectedErrors.push(/status of 403/);
  await customer.server.fail('iddichiarazione: 902', { status: 403, times: 1 });
  await open.click();
  await expect(page.getByText('Si è verificato un errore inatteso')).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  const limit = page.getByText('8.000,00\u00a0€');
  await expect(limit).toBeVisible();
  await customer.expectAccessible();
  await page.reload();
  await expect(limit).toBeVisible();
});

test('a customer without VAT declarations is told so', async ({ customer, page }) => {
  await customer.signIn('sara.greco', LIST);
  await page.getByRole('link', { name: NAME, exact: true }).click();
  await expect(page.getByText('Nessun elemento trovato.')).toBeVisible();
  await customer.expectAccessible();
});
