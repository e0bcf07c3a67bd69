import { writeFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import type { AdesioneConfig } from '../vesk-common/src/lib/adesione/models/adesione.ts';
import { type Customer, HOST, atRest, expect, test } from './support/test.ts';

const PAGE = `${HOST}/zelk-adesione?inputs=${encodeURIComponent('{"tokenAcceptanceMode":"ALL"}')}`;
const MAIN = `http://localhost:${process.env.STAND_IN_PORT}/api`;
const ENROLLMENT = `http://localhost:${process.env.ENROLLMENT_PORT}/api/v1/retailer`;

/** The ways to pay. They decide whether the form asks for a bank account or a card. */
const PAYMENTS = 'pagamenti/tipi-pagamento';

/** Opens the last step of a contract by a mailed link. */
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
  const { IdStage, Token } = await post(`${ENROLLMENT}/contratto`, { IdAdesione: 501, Pagamento });
  await post(`${ENROLLMENT}/contratto/${IdStage}/state?token=${Token}`, { step: '2' });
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
  // The browser logs each failed request.
  customer.expectedErrors.push(/Failed to load resource/);
});

test('the IBAN field shows until the server has said that the payment needs no account', async ({
  page,
  customer,
}) => {
  await customer.server.fail(PAYMENTS, { status: 500, but: 'in-common' });
  await openPayment(customer, { IdTipoPagamento: 1 });
  await expect(iban(page)).toBeVisible();
  await customer.server.heal();
  await expect(iban(page)).toBeHidden();
});

test('a contract that fails to load after a reload loads with the next try, without a message about its link', async ({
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

test('a field keeps its text when the phone is turned and the field moves to another section', async ({
  page,
}) => {
  // The field is in the section "Chi sei" on phones, and in "Come ti contattiamo" on wider pages.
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

test('the help of a required field opens while the field is empty, and beside its error', async ({
  page,
}) => {
  await page.goto(`${PAGE}&token=casa-prezzo-fisso`);
  const help = page.getByRole('button', { name: 'Dove lo trovo?' }).first();
  await atRest(page);
  await page.getByLabel('Codice fiscale', { exact: true }).focus();
  for (const press of [() => help.click(), () => help.press('Enter')]) {
    await press();
    await expect(page.getByText('È scritto sulla tua tessera sanitaria.')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByText('Campo obbligatorio')).toBeVisible();
  }
});

test('a file that is dragged across the text of the upload box arrives', async ({
  page,
  customer,
}, testInfo) => {
  await openPayment(customer);
  const text = page.getByText('Trascina qui il file');
  await text.scrollIntoViewIfNeeded();
  const box = (await text.boundingBox())!;
  const file = testInfo.outputPath('carta.pdf');
  await writeFile(file, '%PDF');
  const devTools = await page.context().newCDPSession(page);
  const drag = (type: 'dragEnter' | 'dragOver' | 'drop', shift: number) =>
    devTools.send('Input.dispatchDragEvent', {
      type,
      x: box.x + shift,
      y: box.y + box.height / 2,
      data: { items: [], files: [file], dragOperationsMask: 1 },
    });
  await drag('dragEnter', 1);
  for (const shift of [2, 3, 4, 5]) {
    await drag('dragOver', shift);
    await expect(page.getByText('Rilascia il file per caricarlo.')).toBeVisible();
  }
  await drag('drop', 5);
  await expect(page.getByText('File carta.pdf caricato!')).toBeVisible();
});
