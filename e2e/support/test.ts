import { AxeBuilder } from '@axe-core/playwright';
import { type Page, type Route, test as base, expect } from '@playwright/test';
import { atRest, followCalls } from './at-rest.ts';
import { FINGERPRINT, StandIn } from './stand-in.ts';

export { atRest, expect };
export { linkTo } from '../../stand-in/mails.ts';

/** The address of the web page that embeds the widgets. */
export const HOST = `http://localhost:${process.env.HOST_PORT}`;

/** Reads a slice of the app's state from the device. Tries again if the page loads anew meanwhile. */
export const stored = (page: Page, slice: string): ReturnType<typeof JSON.parse> =>
  page
    .evaluate((key) => JSON.parse(localStorage.getItem(key) ?? '{}'), `vesk-app-${slice}`)
    .catch((failure) => {
      if (String(failure).includes('because of a navigation')) {
        return stored(page, slice);
      }
      throw failure;
    });

/** Answers calls for the pictures of customers, which another site keeps. */
export const answerPictures = (page: Page) =>
  page.route('**/avatar/**', (route) => route.fulfill({ path: 'vesk-common/src/assets/default-user.png' }));

/** Opens a page with a clock that the test controls. Timers of the page before would fail with this clock. */
export async function openWithClock(page: Page, address: string): Promise<void> {
  await page.goto('about:blank');
  await page.clock.install();
  await page.goto(address);
}

/** A customer with a phone. */
export class Customer {
  /** Console errors that the test expects, such as those that the browser logs for failed requests. */
  readonly expectedErrors: RegExp[] = [/^not authorized, redirecting to Login/];

  constructor(
    readonly page: Page,
    readonly server: StandIn,
  ) {}

  /** Opens the app for a customer who signed in earlier: `await customer.signIn('maria.bellincioni')`. */
  async signIn(username: string, address = '/'): Promise<void> {
    const { access_token, refresh_token } = await this.server.logIn(username);
    const { userInfo, anagrafiche } = (await this.server.call(
      'GET',
      'api/user/info',
      undefined,
      access_token,
    )) as { userInfo: { idContatto: number }; anagrafiche: object[] };
    const { exp } = JSON.parse(Buffer.from(access_token.split('.')[1], 'base64url').toString());

    const stored = {
      'vesk-app-jwt': {
        access: access_token,
        refresh: refresh_token,
        expiration: new Date(exp * 1000).toISOString(),
        expired: false,
        userId: String(userInfo.idContatto),
        username,
      },
      'vesk-app-auth': {
        pending: false,
        isAdmin: false,
        fingerprint: FINGERPRINT,
        user: userInfo,
        anagrafica: anagrafiche[0],
        shared: { anagrafica: anagrafiche },
      },
    };
    // Opens any file of the site, because the session has to be stored for that site.
    await this.page.goto(`${address.startsWith('http') ? new URL(address).origin : ''}/assets/favicon.svg`);
    await this.page.evaluate((records) => {
      Object.entries(records).forEach(([key, record]) => localStorage.setItem(key, JSON.stringify(record)));
    }, stored);
    await this.page.goto(address);
  }

  /**
   * Holds back the answers to calls in all tabs until the returned function is called. Meanwhile the test can look at a
   * loader or a locked button. `text` is part of the calls' bodies, because GraphQL calls share an address.
   */
  async holdBack(address: string | RegExp, text = ''): Promise<() => void> {
    let answer = () => {};
    const isAnswered = new Promise<void>((resolve) => (answer = resolve));
    await this.page.context().route(address, async (route) => {
      if ((route.request().postData() ?? '').includes(text)) {
        await isAnswered;
      }
      await route.fallback();
    });
    return answer;
  }

  /**
   * Leaves calls unanswered while `work` runs. For each call, the clock of all tabs skips the minute after which the app
   * gives a call up, so the test needs `page.clock.install()`. Afterwards the calls get their answers.
   */
  async leaveUnanswered(address: string | RegExp, work: () => Promise<unknown>): Promise<void> {
    const context = this.page.context();
    const held: Route[] = [];
    const hold = async (route: Route) => {
      held.push(route);
      await context.clock.fastForward(60_000);
    };
    await context.route(address, hold);
    await work();
    await context.unroute(address, hold);
    await Promise.all(held.map((route) => route.continue().catch(() => {})));
  }

  /** Checks that axe finds no accessibility fault on the screen. `held` is the same as for `atRest`. */
  async expectAccessible(held?: string): Promise<void> {
    await atRest(this.page, held);
    const { violations } = await new AxeBuilder({ page: this.page })
      .setLegacyMode()
      // Without this, axe spends most of its time on the description of passed checks.
      .options({ resultTypes: ['violations'] })
      .analyze();
    expect(violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(' | ')}`)).toEqual(
      [],
    );
  }
}

/** The app ignores the second tap of a double tap. Tests click fast, so this puts a second between single clicks. */
const separateClicks = () => {
  let pauses = 0;
  window.addEventListener(
    'click',
    (click) => {
      pauses += click.detail === 1 ? 1000 : 0;
      Object.defineProperty(click, 'timeStamp', { value: click.timeStamp + pauses });
    },
    true,
  );
};

/** Gives each test its own sample data. The test fails on a console error, and on a call that the server doesn't know. */
export const test = base.extend<{ customer: Customer }>({
  customer: [
    async ({ page }, use, testInfo) => {
      const server = new StandIn(`${testInfo.testId}-${testInfo.repeatEachIndex}-${testInfo.retry}`);
      const customer = new Customer(page, server);
      const errors: string[] = [];
      page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
      page.on('pageerror', (error) => errors.push(String(error)));
      followCalls(page.context());
      await page.context().addInitScript(separateClicks);
      await page.context().addInitScript(
        ([world, standInPort, enrollmentPort]) =>
          Object.assign(window, {
            __vesk_env: world,
            __vesk_api_url__: `http://localhost:${standInPort}/`,
            __tavrel_url__: `http://localhost:${enrollmentPort}/`,
          }),
        [server.world, process.env.STAND_IN_PORT, process.env.ENROLLMENT_PORT],
      );

      await use(customer);

      const unexpected = errors.filter(
        (text) => !customer.expectedErrors.some((pattern) => pattern.test(text)),
      );
      expect(unexpected, 'errors on the console').toEqual([]);
      expect(await server.problems(), 'calls that no server would know').toEqual([]);
    },
    { auto: true },
  ],
});
