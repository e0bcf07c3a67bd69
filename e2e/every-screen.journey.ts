import type { NavItem } from '../src/app/navigation/models/nav-item.ts';
import { NAV_ITEMS } from '../src/app/navigation/models/nav-items.ts';
import { type Customer, expect, test } from './support/test.ts';

const HOST = `http://localhost:${process.env.HOST_PORT}`;
const PARTS = 24;
/** They draw only what the page puts into them, or nothing. */
const EMPTY = ['/zel-content', '/zel-mobile-friendly'];
/** It only advertises: nobody misses it. */
const BANNER = '/zel-tolvamo';

const WIDE = { width: 1280, height: 900 };
const PHONE = { width: 390, height: 844 };

const pages = (items: readonly NavItem[] | null, above = ''): string[] =>
  (items ?? []).flatMap(({ ID, children = [] }) => [`${above}/${ID}`, ...pages(children, `${above}/${ID}`)]);

/** Who the customer is, and what the retailer has switched on. Without these there is no screen at all. */
const START = 'user/info|token|moduli|config';
const TROUBLES = {
  refused: { status: 400 },
  'cut off': { status: 0 },
  'without entries': { isEmpty: true },
} as const;

/** The screen can be used at both widths, and stands whatever happens to its calls. */
async function visit(
  customer: Customer,
  address: string,
  expectShown: (isTrouble: boolean) => Promise<void>,
): Promise<void> {
  const { page, server } = customer;
  const open = async (isTrouble: boolean) => {
    await page.goto('about:blank');
    await page.goto(address);
    await expectShown(isTrouble);
    await expect(page.getByRole('progressbar')).toHaveCount(0);
  };
  await open(false);
  await customer.expectAccessible();
  await page.setViewportSize(page.viewportSize()!.width === WIDE.width ? PHONE : WIDE);
  await customer.expectAccessible();
  for (const [trouble, how] of Object.entries(TROUBLES)) {
    await server.fail('', { but: START, ...how });
    await test.step(trouble, () => open(true));
    await server.heal();
  }
}

test.beforeEach(({ customer }) => {
  // The browser notes them itself. The pictures of people are among them, which come from elsewhere.
  customer.expectedErrors.push(/^Failed to load resource/);
});

for (const { ID, label, children = [] } of NAV_ITEMS) {
  test(`page ${ID}, ${label}, and those below it`, async ({ customer, page }) => {
    await customer.signIn('maria.bellincioni', '/navigation');
    for (const path of [`/${ID}`, ...pages(children, `/${ID}`)]) {
      await test.step(path, () =>
        visit(customer, path, async () => {
          await expect(page.getByRole('main')).not.toBeEmpty();
        }),
      );
    }
  });
}

for (let part = 0; part < PARTS; part++) {
  test(`every widget of web pages, part ${part + 1}`, async ({ customer, page }) => {
    await customer.signIn('maria.bellincioni', HOST);
    const listed = page.getByRole('listitem').getByRole('link');
    await expect(listed).not.toHaveCount(0);
    const links = await listed.evaluateAll((all) => all.map((link) => (link as HTMLAnchorElement).href));
    for (const link of links.filter((_, index) => index % PARTS === part)) {
      const path = new URL(link).pathname;
      const widget = page.locator(
        'mat-dialog-container, host-widget-page > h2 + *, host-widget-page > h2 + * *',
      );
      await test.step(path, () =>
        visit(customer, link, async (isTrouble) => {
          const visible = !EMPTY.includes(path) && !(isTrouble && path === BANNER);
          await expect(widget.filter({ visible }).first()).toBeAttached();
          await expect(page.getByRole('button', { name: 'ACCEDI' }), 'who signed in').toBeVisible({
            visible: path.includes('login'),
          });
        }),
      );
    }
  });
}
