import type { Page } from '@playwright/test';
import type { AdesioneConfig } from '../vesk-common/src/lib/adesione/models/adesione.ts';
import { type Customer, HOST, expect, test } from './support/test.ts';

const PAGE = `${HOST}/zelk-adesione?inputs=${encodeURIComponent('{"tokenAcceptanceMode":"ALL"}')}`;
const MAIN = `http://localhost:${process.env.STAND_IN_PORT}/api`;
const SECOND = `http://localhost:${process.env.ENROLLMENT_PORT}/api/v1/retailer`;

/** What the server knows of each way to pay: by it the form asks for an account or a card. */
const PAYMENTS = 'pagamenti/tipi-pagamento';

/** Opens the last step of a contract, as a mailed link does. */
async function openPayment({ page, server }: Customer, Pagamento: object = {}): Promise<void> {
  let authority = '';
  const post = async (url: string, body: object) => {
    const reply = await fetch(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'x-env': server.world, Authorization: authority },
      body: JSON.stringify(body),
    });
    return reply.json();
  };
  const { IdStage, Token } = await post(`${SECOND}/contratto`, { IdAdesione: 501, Pagamento });
  await post(`${SECOND}/contratto/${IdStage}/state?token=${Token}`, { step: '2' });
  authority = `Retailer ${Token}`;
  await post(`${MAIN}/contracts-recovery/${IdStage}/email/send-email-contract-recovery-token`, {
    returnUrl: PAGE,
    emailAddress: 'anna.serra@example.it',
  });
  await page.goto((await server.mailedLinks()).at(-1)!);
  await expect(page.getByRole('heading', { name: 'Come paghi' })).toBeVisible();
}

const iban = (page: Page) => page.getByLabel('IBAN', { exact: true });

test.beforeEach(({ customer }) => {
  // The browser's own note of each failure.
  customer.expectedErrors.push(/Failed to load resource/);
});

test('the account is asked for until it is known that the payment needs none', async ({ page, customer }) => {
  await customer.server.fail(PAYMENTS, { status: 500, but: 'in-common' });
  await openPayment(customer, { IdTipoPagamento: 1 });
  await expect(iban(page)).toBeVisible();
  await customer.server.heal();
  await expect(iban(page)).toBeHidden();
});

test('a contract that does not load again is tried again, and no link is blamed for it', async ({
  page,
  customer,
}) => {
  await openPayment(customer);
  await customer.server.fail('retailer/contratto', { status: 503 });
  await page.reload();
  await expect(
    page.getByText("Si è verificato un errore durante il caricamento dell'adesione"),
  ).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await customer.server.heal();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByRole('heading', { name: 'Come paghi' })).toBeVisible();
});

test('what was typed is still there once the phone is turned, wherever the step has the field then', async ({
  page,
}) => {
  // Phones have the field in its own section, wider pages in the next one.
  await page.route('**/contracts/tokens/casa-prezzo-fisso', async (route) => {
    const reply = await route.fetch();
    const offer = (await reply.json()) as AdesioneConfig;
    const [, you, contacts] = offer.template.layout[0].children.map(({ children }) => children[0].children);
    contacts.push({ ...you[0], size: { ...you[0].size, xs: '0' } });
    you[0] = { ...you[0], size: { xs: '12', sm: '0', md: '0', lg: '0' } };
    await route.fulfill({ response: reply, json: offer });
  });
  await page.goto(`${PAGE}&token=casa-prezzo-fisso`);
  const nameIn = (section: string) =>
    page
      .locator('section', { has: page.getByRole('heading', { name: section }) })
      .getByRole('textbox', { name: 'Nome', exact: true });
  await nameIn('Chi sei').fill('Anna');
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(nameIn('Come ti contattiamo')).toHaveValue('Anna');
  await nameIn('Come ti contattiamo').fill('Ada');
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(nameIn('Chi sei')).toHaveValue('Ada');
});
