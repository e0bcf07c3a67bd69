import type { NavItem } from '../src/app/navigation/models/nav-item.ts';
import { NAV_ITEMS } from '../src/app/navigation/models/nav-items.ts';
import { type Customer, HOST, expect, test } from './support/test.ts';

const PARTS = 12;
/** They draw only what the page puts into them, or nothing. */
const EMPTY = ['/zel-content', '/zel-mobile-friendly'];
/** It only advertises: nobody misses it. */
const BANNER = '/zel-tolvamo';

const WIDE = { width: 1280, height: 900 };
const PHONE = { width: 390, height: 844 };

/** Who the customer is, and what the retailer has switched on. Without these there is no screen at all. */
const START = 'user/info|token|moduli|config';
const TROUBLES = {
  refused: { status: 400 },
  'cut off': { status: 0 },
  'without entries': { isEmpty: true },
} as const;

interface Screen {
  address: string;
  /** Shows it anew: its calls are made again. */
  reopen: () => Promise<unknown>;
  expectShown: (isTrouble: boolean) => Promise<void>;
}

/** It can be used at both widths, and stands whatever happens to its calls. */
async function visit(customer: Customer, screen: Screen): Promise<void> {
  const { page, server } = customer;
  const expectReady = async (isTrouble: boolean) => {
    await screen.expectShown(isTrouble);
    await expect(page.getByRole('progressbar')).toHaveCount(0);
  };
  await page.goto('about:blank');
  await page.goto(screen.address);
  await expectReady(false);
  await customer.expectAccessible();
  await page.setViewportSize(page.viewportSize()!.width === WIDE.width ? PHONE : WIDE);
  await customer.expectAccessible();
  for (const [trouble, how] of Object.entries(TROUBLES)) {
    await test.step(trouble, async () => {
      await server.fail('', { but: START, ...how });
      await screen.reopen();
      await expectReady(true);
      await server.heal();
    });
  }
}

test.beforeEach(({ customer }) => {
  // The browser notes them itself. The pictures of people are among them, which come from elsewhere.
  customer.expectedErrors.push(/^Failed to load resource/);
});

/** Several pages show the same. */
const pages = new Map<string, string>();
function gather(items: readonly NavItem[], above: string): void {
  for (const { ID, link, children } of items) {
    const address = `${above}/${ID}`;
    pages.set(link.id, address);
    gather(children ?? [], address);
  }
}
gather(NAV_ITEMS, '');

for (const [name, address] of pages) {
  test(`the page ${name || 'home'}`, async ({ customer, page }) => {
    await customer.signIn('maria.bellincioni', '/navigation');
    const expectShown = () => expect(page.getByRole('main')).not.toBeEmpty();
    await visit(customer, { address, reopen: () => page.reload(), expectShown });
  });
}

for (let part = 0; part < PARTS; part++) {
  test(`widgets of web pages, part ${part + 1}`, async ({ customer, page }) => {
    await customer.signIn('maria.bellincioni', HOST);
    const listed = page.getByRole('listitem').getByRole('link');
    await expect(listed).not.toHaveCount(0);
    const links = await listed.evaluateAll((all) => all.map((link) => (link as HTMLAnchorElement).href));
    const widget = page.locator(
      'mat-dialog-container, host-widget-page > h2 + *, host-widget-page > h2 + * *',
    );
    const reopen = async () => {
      // A step back only closes a dialog.
      if (await page.getByRole('dialog').count()) {
        return page.reload();
      }
      await page.getByRole('link', { name: 'Un dettaglio' }).click();
      await page.waitForURL('**/dettaglio');
      return page.goBack();
    };
    for (const address of links.filter((_, index) => index % PARTS === part)) {
      const path = new URL(address).pathname;
      const expectShown = async (isTrouble: boolean) => {
        const visible = isTrouble && path === BANNER ? undefined : !EMPTY.includes(path);
        await expect(widget.filter({ visible }).first()).toBeAttached();
        await expect(page.getByRole('button', { name: 'ACCEDI' }), 'who signed in').toBeVisible({
          visible: path.includes('login'),
        });
      };
      await test.step(path, () => visit(customer, { address, reopen, expectShown }));
    }
  });
}
