/*
 * Opens the links that customers get by mail while they conclude a contract, and offers whose
 * settings fail to load. `mailedLink` calls the two servers directly to prepare a contract and
 * obtain a real link, without going through the form. `openWithoutAnswer` then opens such a link,
 * loses the first answer and tries again, with a clock that the test moves. What the server says
 * to that second try decides which dialog the customer must see.
 */
import type { Page, Route } from '@playwright/test';
import { type Customer, HOST, atRest, expect, linkTo, test } from './support/test.ts';

/**
 * Both ports are read when this module loads, so the environment must have them by then.
 */
const MAIN = `http://localhost:${process.env.STAND_IN_PORT}/api`;
const ENROLLMENT = `http://localhost:${process.env.ENROLLMENT_PORT}/api/v1/retailer`;

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true });

/** Fills in a contract up to its last step, lets the server mail a link, and returns the link. */
async function mailedLink({ server }: Customer, call: string, page = '/'): Promise<string> {
  // `post` reads this at each call. The first two calls go out before it is set, and the one that
  // sends the mail carries the contract's token.
  let authority = '';
  const post = async (url: string, body?: object) => {
    const reply = await fetch(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'x-env': server.world, Authorization: authority },
      body: JSON.stringify(body ?? null),
    });
    return reply.json();
  };
  await server.change('enrollment confirmations', { signByPhone: false, signByEmail: true });
  const contract = { IdAdesione: 501, ContattoLegale: { Email: 'anna.serra@example.it' } };
  // The order matters: creating the contract yields the number and the token that the later calls
  // need.
  const { IdStage, Token } = await post(`${ENROLLMENT}/contratto`, contract);
  await post(`${ENROLLMENT}/contratto/${IdStage}/state?token=${Token}`, { step: '2' });
  authority = `Retailer ${Token}`;
  await post(`${MAIN}/${call.replace('*', IdStage)}`, {
    returnUrl: page,
    emailAddress: contract.ContattoLegale.Email,
  });
  // Takes the newest link, since a test may have had one mailed before.
  return (await server.mailedLinks()).at(-1)!;
}

const CONFIRMATION = 'contracts-validation/*/email/send-contract-confirmation-token';
const VERIFICATION = 'contracts-validation/*/email/send-email-verification-token';
const RECOVERY = 'contracts-recovery/*/email/send-email-contract-recovery-token';

/** Opens a link that the server accepts, but doesn't answer for a minute. Then the customer tries again. */
async function openWithoutAnswer(page: Page, link: string, call: string, then?: () => Promise<unknown>) {
  // Must precede the page's load, so that its timers run on the clock that is moved below.
  await page.clock.install();
  const taken = new Promise<void>((resolve) => {
    const take = async (route: Route) => {
      // Passes the request to the server, which uses the link, but never hands the reply to the
      // page.
      await route.fetch();
      // Runs after the server has accepted the first try, so what it changes affects only later
      // ones.
      await then?.();
      resolve();
    };
    // Intercepts a single call. The second try reaches the server and gets its answer.
    void page.route(`**/${call}`, take, { times: 1 });
  });
  await page.goto(link);
  // Time may move on only when the server has taken the link. Otherwise the page could give up
  // before the situation under test exists.
  await taken;
  // The skipped minute would also end the calls for the page's settings, so they must have their answers.
  await atRest(page, call);
  await page.clock.fastForward(60_000);
  await dialog(page, 'Link non verificato').getByRole('button', { name: 'Riprova' }).click();
}

test.beforeEach(({ customer }) => {
  // The browser logs each failed request.
  customer.expectedErrors.push(/Failed to load resource/);
});

test('a link confirms a mail address with and without a sign-in, and a reload does not repeat it', async ({
  page,
  customer,
}) => {
  await page.goto(await mailedLink(customer, VERIFICATION, '/fatture'));
  const outcome = dialog(page, 'Validazione completata');
  await expect(outcome).toContainText('Adesso puoi proseguire con il contratto.');
  // The mail asked for a return to '/fatture', but nobody is signed in yet, so the sign-in page
  // comes first.
  await expect(page).toHaveURL('/login');
  await customer.expectAccessible();
  await outcome.getByRole('button', { name: 'CHIUDI' }).click();
  await expect(outcome).toBeHidden();
  // The link must have been used up by now, or the reload would check it again and show the dialog
  // once more.
  await page.reload();
  await expect(page.getByLabel('Username')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();

  await customer.signIn('maria.bellincioni', await mailedLink(customer, VERIFICATION));
  await expect(outcome).toBeVisible();
  await expect(page).toHaveURL('/');
});

test('a link whose answer was lost says that the address may be confirmed already', async ({
  page,
  customer,
}) => {
  const check = 'check-email-verification-token';
  // Has no `times`, so each later check is refused. The first was accepted unseen, which is why
  // the dialog can only say that the address may be confirmed.
  const refuse = () => customer.server.fail(check, { status: 400 });
  await openWithoutAnswer(page, await mailedLink(customer, VERIFICATION), check, refuse);
  await expect(dialog(page, 'Forse hai già confermato')).toContainText('Prova a proseguire');
  await customer.expectAccessible();
});

test('a link opens a contract with the second try, after the first one got no answer', async ({
  page,
  customer,
}) => {
  // No change follows the first try here, so the server accepts the link a second time and the
  // contract opens.
  const link = await mailedLink(customer, RECOVERY, `${HOST}/zelk-adesione`);
  await openWithoutAnswer(page, link, 'check-email-recovery-contract-token');
  await expect(page.getByRole('heading', { name: 'Come paghi' })).toBeVisible();
});

// The page needs both settings, so each is made to fail on its own.
for (const path of ['config', 'config/moduli']) {
  test(`an offer keeps its address when "${path}" fails, and opens with the next try`, async ({
    page,
    customer,
  }) => {
    const inputs = encodeURIComponent('{"tokenAcceptanceMode":"ALL"}');
    const offer = `${HOST}/zelk-adesione?token=casa-prezzo-fisso&inputs=${inputs}`;
    await customer.server.fail(`api/${path}`, { status: 503, times: 1 });
    await page.goto(offer);
    const retry = page.getByRole('button', { name: 'Riprova' });
    await expect(retry).toBeVisible();
    // The address holds the offer's token and inputs. If it changed, the next try would have
    // nothing to open.
    await expect(page).toHaveURL(offer);
    await customer.expectAccessible();
    await retry.click();
    await expect(page.getByRole('radio', { name: 'Cambiare fornitore' })).toBeVisible();
  });
}

test('a contract is called complete only after the server has confirmed it', async ({ page, customer }) => {
  const { server } = customer;
  const check = 'check-contract-confirmation-token';
  // The check is accepted without an answer, then refused for good, while `import` fails only
  // once. The second try thus ends in doubt. The click on 'Riprova' after it can succeed although
  // the check still refuses.
  await server.fail('import', { status: 503, times: 1 });
  const refuse = () => server.fail(check, { status: 400 });
  await openWithoutAnswer(page, await mailedLink(customer, CONFIRMATION), check, refuse);
  const unsure = dialog(page, 'Si è verificato un errore inatteso');
  await expect(unsure).toContainText('Non abbiamo la conferma che il contratto sia completo.');
  await customer.expectAccessible();
  await unsure.getByRole('button', { name: 'Riprova' }).click();
  await expect(dialog(page, 'Contratto completato')).toContainText('A breve riceverai una mail');
  await customer.expectAccessible();
});

test('a link that opens no contract says why', async ({ page, customer }) => {
  const open = async (link: string) => {
    // Leaves the app first, so that each link starts it afresh and no earlier dialog can satisfy
    // the next check.
    await page.goto('about:blank');
    await page.goto(link);
  };
  const unknown = { token: 'link|x|1', authToken: 'x' };
  await open(linkTo('/', { type: '[ZELK] Contract Recovery Request', ...unknown }));
  await expect(dialog(page, 'Link non valido')).toBeVisible();
  await open(linkTo('/', { type: '[ZELK] Confirm Contract', ...unknown }));
  await expect(dialog(page, 'Link non valido')).toBeVisible();

  // One link serves twice. At first its check reports an expired token. That failure is then
  // spent, so the second opening passes the check and fails at 'contracts/tokens', which calls for
  // a different message.
  const link = await mailedLink(customer, RECOVERY);
  await customer.server.fail('check-email-recovery-contract-token', {
    status: 400,
    errors: { tokenExpired: true },
    times: 1,
  });
  await open(link);
  await expect(dialog(page, 'Link scaduto')).toBeVisible();
  await customer.server.fail('contracts/tokens', { status: 404, times: 1 });
  await open(link);
  await expect(dialog(page, 'Errore nel recupero del contratto')).toBeVisible();
  await customer.expectAccessible();
});
