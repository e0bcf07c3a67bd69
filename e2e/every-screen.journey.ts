import type { Page } from '@playwright/test';
import type { NavItem } from '../src/app/navigation/models/nav-item.ts';
import { NAV_ITEMS } from '../src/app/navigation/models/nav-items.ts';
import { type Customer, HOST, atRest, expect, test } from './support/test.ts';

const PARTS = 20;
/** They draw only what the page puts into them, or nothing. */
const EMPTY = ['/zel-content', '/zel-mobile-friendly'];
/** It only advertises: nobody misses it. */
const BANNER = '/zel-tolvamo';

/** It shows how far something else is. */
const BUSY = '/zel-excel-dialog';
/** One asks the customer to send again what got no answer, the other does so in its list. */
const ASKING = ['/zel-validazione-otp', '/zel-notifiche'];

const WIDE = { width: 1280, height: 900 };
const PHONE = { width: 390, height: 844 };

/** Who the customer is, and what the retailer has switched on. Without these there is no screen at all. */
const START = 'user/info|token|moduli|config';
const TROUBLES = {
  refused: { status: 400 },
  'without entries': { isEmpty: true },
} as const;
const SERVERS = `localhost:(${process.env.STAND_IN_PORT}|${process.env.ENROLLMENT_PORT})/`;
/** The calls that get no answer. After a minute each fails as one whose connection is cut. */
const UNANSWERED = new RegExp(`${SERVERS}(?![^?]*(${START}))`);

interface Screen {
  address: string;
  /** Shows it anew: its calls are made again. */
  reopen: () => Promise<unknown>;
  expectShown: (isTrouble: boolean) => Promise<void>;
}

/** Without charts, which also say what the mouse points to, and how long ago something was. */
const textOf = (page: Page) =>
  page.locator('main, mat-dialog-container').evaluateAll((all) =>
    all.map((one) => {
      const copy = one.cloneNode(true) as Element;
      copy.querySelectorAll('qor-chart').forEach((chart) => chart.remove());
      return copy.textContent?.replace(/\S+ \S+ fa\b/g, '');
    }),
  );

/** It can be used at both widths, and stands whatever happens to its calls. */
async function visit(customer: Customer, screen: Screen): Promise<void> {
  const { page, server } = customer;
  const loading = page.getByRole('progressbar').or(page.getByRole('img', { name: 'Caricamento in corso' }));
  const { pathname } = new URL(screen.address, HOST);
  const expectReady = async (isTrouble: boolean) => {
    await screen.expectShown(isTrouble);
    await expect(loading).toHaveCount(pathname === BUSY ? 1 : 0);
  };
  await page.goto('about:blank');
  await page.goto(screen.address);
  await expectReady(false);
  await customer.expectAccessible();
  await page.setViewportSize(page.viewportSize()!.width === WIDE.width ? PHONE : WIDE);
  await customer.expectAccessible();
  const text = await textOf(page);
  for (const [trouble, how] of Object.entries(TROUBLES)) {
    await test.step(trouble, async () => {
      await server.fail('', { but: START, ...how });
      await screen.reopen();
      await expectReady(true);
      await server.heal();
    });
  }
  await test.step('silent', async () => {
    await customer.leaveUnanswered(UNANSWERED, async () => {
      await screen.reopen();
      await expectReady(true);
    });
    await expect(async () => {
      // Forms ask again by themselves, and others when they are told to.
      await page.evaluate(() => window.dispatchEvent(new Event('online')));
      for (const again of await page.getByText('Riprova', { exact: true }).all()) {
        // The form may have asked again by itself meanwhile, and has no such button then.
        await again.click({ timeout: 1000 }).catch(() => {});
      }
      if (!ASKING.includes(pathname)) {
        await atRest(page);
        expect(await textOf(page)).toEqual(text);
      }
    }).toPass();
  });
}

test.beforeEach(async ({ customer, page }) => {
  await page.clock.install();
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
      const other = page.getByRole('link', { name: 'Un dettaglio' });
      // A step back only closes a dialog, which may open at this very moment.
      const hasLeft =
        !(await page.getByRole('dialog').count()) &&
        (await other.click({ timeout: 5000 }).then(
          () => true,
          () => false,
        ));
      if (!hasLeft) {
        return page.reload();
      }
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
