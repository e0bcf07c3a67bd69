import type { Page } from '@playwright/test';
import type { NavItem } from '../src/app/navigation/models/nav-item.ts';
import { NAV_ITEMS } from '../src/app/navigation/models/nav-items.ts';
import { type Customer, HOST, atRest, expect, test } from './support/test.ts';

const PARTS = 20;
/** These widgets show only what the page puts into them, or nothing. */
const EMPTY = ['/zel-content', '/zel-mobile-friendly'];
/** An advertisement, which stays hidden when it fails to load. */
const BANNER = '/zel-tolvamo';

/** This widget always shows progress. */
const BUSY = '/zel-excel-dialog';
/** These widgets show another text after a call without an answer, because they ask the customer to try again. */
const ASKING = ['/zel-validazione-otp', '/zel-notifiche'];

const WIDE = { width: 1280, height: 900 };
const PHONE = { width: 390, height: 844 };

/** Calls that every screen needs: for the user, the tokens and the retailer's settings. */
const START = 'user/info|token|moduli|config';
const TROUBLES = {
  refused: { status: 400 },
  'without entries': { isEmpty: true },
} as const;
const SERVERS = `localhost:(${process.env.STAND_IN_PORT}|${process.env.ENROLLMENT_PORT})/`;
/** All other calls to the servers. */
const UNANSWERED = new RegExp(`${SERVERS}(?![^?]*(${START}))`);

interface Screen {
  address: string;
  /** Opens the screen again, which repeats its calls. */
  reopen: () => Promise<unknown>;
  expectShown: (isTrouble: boolean) => Promise<void>;
}

/** The text of the screen, without charts and times such as "2 ore fa", because these change by themselves. */
const textOf = (page: Page) =>
  page.locator('main, mat-dialog-container').evaluateAll((all) =>
    all.map((one) => {
      const copy = one.cloneNode(true) as Element;
      copy.querySelectorAll('qor-chart').forEach((chart) => chart.remove());
      return copy.textContent?.replace(/((circa|oltre|quasi|meno di) )?\S+ \S+ fa\b/g, '');
    }),
  );

/** Checks a screen in both widths, and while its calls are refused, without entries or unanswered. */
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
      // Forms repeat failed calls once the phone is online. Other parts have a button for it.
      await page.evaluate(() => window.dispatchEvent(new Event('online')));
      for (const again of await page.getByText('Riprova', { exact: true }).all()) {
        // The button is gone if the form has repeated its call meanwhile.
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
  // The browser logs failed requests, also those for avatars of another site.
  customer.expectedErrors.push(/^Failed to load resource/);
});

/** An address for each page. Several nodes of the navigation can show the same page. */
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
  test(`the page "${name || 'home'}" works on phone and desktop, also when its calls fail`, async ({
    customer,
    page,
  }) => {
    await customer.signIn('maria.bellincioni', '/navigation');
    const expectShown = () => expect(page.getByRole('main')).not.toBeEmpty();
    await visit(customer, { address, reopen: () => page.reload(), expectShown });
  });
}

for (let part = 0; part < PARTS; part++) {
  test(`widgets work on phone and desktop, also when their calls fail (part ${part + 1})`, async ({
    customer,
    page,
  }) => {
    await customer.signIn('maria.bellincioni', HOST);
    const listed = page.getByRole('listitem').getByRole('link');
    await expect(listed).not.toHaveCount(0);
    const links = await listed.evaluateAll((all) => all.map((link) => (link as HTMLAnchorElement).href));
    const widget = page.locator(
      'mat-dialog-container, host-widget-page > h2 + *, host-widget-page > h2 + * *',
    );
    const reopen = async () => {
      const address = page.url();
      const other = page.getByRole('link', { name: 'Un dettaglio' });
      // A step back would only close a dialog. One may open at this moment.
      const hasLeft =
        !(await page.getByRole('dialog').count()) &&
        (await other.click({ timeout: 5000 }).then(
          () => true,
          () => false,
        ));
      if (!hasLeft) {
        // A late click may still open the other page, so a reload isn't enough.
        await page.goto('about:blank');
        return page.goto(address);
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
