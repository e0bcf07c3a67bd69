import type { Locator, Page } from '@playwright/test';
import { atRest, expect, test } from './support/test.ts';

const section = (page: Page, name: string) => page.getByRole('list', { name });
const next = (page: Page) => page.getByRole('button', { name: 'Scheda successiva: Le tue forniture' });
const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name });

/** The browser's score for parts of the page that moved by themselves; 0 when nothing moved. */
const jumps = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        new PerformanceObserver((list) => {
          const shifts = list.getEntries() as unknown as { value: number }[];
          resolve(shifts.reduce((total, { value }) => total + value, 0));
        }).observe({ type: 'layout-shift', buffered: true });
        setTimeout(() => resolve(0), 500);
      }),
  );

/** Swipes over a list from right to left. The finger rests before it lets go. */
async function swipe(page: Page, list: Locator): Promise<void> {
  const { x, y, width, height } = (await list.boundingBox())!;
  const finger = await page.context().newCDPSession(page);
  const at = (part: number) => [{ x: x + width * part, y: y + height / 2 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0.8) });
  for (let part = 0.7; part > 0.2; part -= 0.1) {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(part) });
  }
  await page.waitForTimeout(100);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('the home page shows supplies, and unpaid bills by due date', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni');
  await expect(section(page, 'Le tue forniture')).toContainText('POD: IT001E48271635');
  const bills = section(page, 'Bollette da pagare').getByRole('listitem');
  await expect(bills.first()).toContainText('Da pagare entro il');
  await atRest(page);
  const days = await bills.allTextContents();
  const due = days.map((text) =>
    text
      .match(/(\d\d)\/(\d\d)\/(\d{4})/)!
      .slice(1)
      .reverse()
      .join('-'),
  );
  expect(due).toEqual([...due].sort());
  await expect(page.getByRole('link', { name: 'Vedi tutte' })).toHaveCount(3);
  expect(await jumps(page)).toBeLessThan(0.01);
  await customer.expectAccessible();

  await page.getByRole('link', { name: 'Vedi tutte: Bollette da pagare' }).click();
  await expect(title(page, 'Bollette')).toBeVisible();
});

test('cards have room for the letters that a phone enlarges', async ({ page, customer }) => {
  // Plays an Android phone, whose web view enlarges the letters but no length in rem.
  await page.addInitScript(() => {
    const enlargeLetters = (value: number) =>
      document.documentElement.style.setProperty('text-size-adjust', `${100 * value}%`);
    document.addEventListener('readystatechange', () => enlargeLetters(1.3), { once: true });
    const TextZoom = {
      getPreferred: () => ({ value: 1.3 }),
      set: ({ value }: { value: number }) => enlargeLetters(value),
    };
    const methods = Object.keys(TextZoom).map((name) => ({ name, rtype: 'promise' }));
    Object.assign(window, {
      CapacitorCustomPlatform: { name: 'android' },
      Capacitor: {
        PluginHeaders: [{ name: 'TextZoom', methods }],
        nativePromise: async (_: string, method: keyof typeof TextZoom, options: { value: number }) =>
          TextZoom[method](options),
      },
    });
  });
  await customer.signIn('maria.bellincioni');
  const cards = page.getByRole('listitem').getByRole('button');
  await expect(cards.filter({ hasText: 'Da pagare entro il' }).first()).toBeVisible();
  await atRest(page);
  const cut = await cards.evaluateAll((all) =>
    all
      .filter(({ clientHeight, scrollHeight }) => scrollHeight > clientHeight)
      .map((card) => card.textContent),
  );
  expect(cut).toEqual([]);
});

test('a tap opens only the card in the middle', async ({ page, customer }) => {
  await customer.signIn('maria.bellincioni');
  const supplies = section(page, 'Le tue forniture');
  const cards = supplies.getByRole('listitem');
  await expect(cards).toHaveCount(3);
  await atRest(page);
  const { x, y, height } = (await supplies.boundingBox())!;
  await page.mouse.click(x + 385, y + height / 2);
  await expect(page).toHaveURL('/');

  await swipe(page, supplies);
  await expect(cards.nth(1)).toHaveClass(/is-active/);
  await cards.nth(1).getByRole('button').click();
  await expect(title(page, 'Dettaglio Fornitura')).toBeVisible();
  await expect(page.getByRole('banner')).toContainText('03081000518832');
});

test('a customer with hundreds of supplies finds the same card after turning the phone and a step back', async ({
  page,
  customer,
}) => {
  await page.setViewportSize({ width: 390, height: 400 });
  await customer.signIn('giulia.conti');
  const cards = section(page, 'Le tue forniture').getByRole('listitem');
  const current = cards.and(page.locator('.is-active'));
  await atRest(page);
  await next(page).focus();
  for (let position = 2; position <= 12; position += 1) {
    await page.keyboard.press('Enter');
    await expect(current).toHaveAttribute('aria-posinset', String(position));
  }
  await atRest(page);
  expect(await cards.count()).toBeLessThan(20);
  // The customer turns the phone when the cards stand still.
  for (const width of [390, 844, 390]) {
    await page.setViewportSize({ width, height: 400 });
    const middle = () => current.boundingBox().then((card) => card && card.x + card.width / 2);
    await expect.poll(middle).toBe(width / 2);
    await expect(current).toHaveAttribute('aria-posinset', '12');
  }

  const content = page.getByRole('main');
  await content.evaluate((element) => element.scrollTo(0, 40));
  await current.getByRole('button').press('Enter');
  await expect(title(page, 'Dettaglio Fornitura')).toBeVisible();
  await page.getByRole('button', { name: 'Indietro' }).click();
  await expect(current).toHaveAttribute('aria-posinset', '12');
  await expect.poll(() => content.evaluate(({ scrollTop }) => scrollTop)).toBe(40);
});

test('a new customer without supplies sees messages instead of an empty page', async ({ page, customer }) => {
  await customer.signIn('sara.greco');
  await expect(page.getByText('Non ci sono ancora forniture')).toBeVisible();
  await expect(page.getByText('Non ci sono bollette', { exact: true })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Vedi tutte: Le tue forniture' })).toBeHidden();
  await customer.expectAccessible();
});

test('the home page shows the bills though the server refuses the supplies', async ({ page, customer }) => {
  customer.expectedErrors.push(/400/);
  await customer.server.fail('contratti(', { status: 400, times: 1 });
  await customer.signIn('maria.bellincioni');
  await expect(section(page, 'Bollette da pagare')).toBeVisible();
  await expect(page.getByText('Non ci sono ancora forniture')).toBeHidden();
  await expect(page.getByRole('img', { name: 'Caricamento in corso' })).toHaveCount(0);
});

test('bills that fail to load on the home page are loaded with the next try', async ({ page, customer }) => {
  customer.expectedErrors.push(/503/);
  await customer.server.fail('dataScadenza asc', { status: 503, times: 1 });
  // If the bills failed before the other cards are there, the offline page would replace the home page.
  const answerBills = await customer.holdBack('**/graphql/**', 'dataScadenza asc');
  await customer.signIn('maria.bellincioni');
  await expect(section(page, 'Le tue forniture')).toBeVisible();
  answerBills();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(section(page, 'Bollette da pagare')).toBeVisible();
});
