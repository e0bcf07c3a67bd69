import { type BrowserContext, type Page, type Request, expect } from '@playwright/test';

const callsOf = new WeakMap<Page, Set<Request>>();

/** Records the pending calls of all tabs, for `atRest`. */
export function followCalls(context: BrowserContext): void {
  const follow = (page: Page) => {
    const calls = new Set<Request>();
    callsOf.set(page, calls);
    let opening: Request | undefined;
    page.on('request', (call) => {
      if (call.isNavigationRequest() && call.frame() === page.mainFrame()) {
        opening = call;
      }
      // The browser may never report the end of the OPTIONS request before a call.
      if (call.method() !== 'OPTIONS') {
        calls.add(call);
      }
    });
    page.on('framenavigated', (frame) => {
      if (opening && frame === page.mainFrame()) {
        // Nor may it report the end of calls that the previous page made until now.
        calls.forEach((call) => call !== opening && calls.delete(call));
        opening = undefined;
      }
    });
    page.on('requestfinished', (call) => calls.delete(call));
    page.on('requestfailed', (call) => calls.delete(call));
  };
  context.pages().forEach(follow);
  context.on('page', follow);
  // By default, a page remembers only 250 addresses.
  void context.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
}

/**
 * Waits until no call is pending and the screen no longer changes. Use it before you read a screen without an `expect`
 * that tries again. Calls with `held` in their address may stay pending, because the test itself holds them back.
 */
export async function atRest(page: Page, held?: string): Promise<void> {
  const expectNoCall = async () => {
    // The browser may never report the end of a script's request, but the page itself knows which scripts it has.
    const loaded = await page.evaluate(listLoaded);
    const addresses = [...callsOf.get(page)!]
      .filter((call) => call.resourceType() !== 'script' || !loaded.includes(call.url()))
      .map((call) => call.url());
    expect(addresses.filter((address) => !held || !address.includes(held))).toEqual([]);
  };
  await expect(async () => {
    await expectNoCall();
    expect(await page.evaluate(isUnchanged), 'the screen no longer changes').toBe(true);
    await expectNoCall();
  }).toPass({ intervals: [0] });
}

/** The addresses that the page has loaded. An observer tells them also with a test's clock, which empties `performance`. */
const listLoaded = () =>
  new Promise<string[]>((resolve) => {
    const observer = new PerformanceObserver((list) => resolve(list.getEntries().map(({ name }) => name)));
    // Each page has an entry for its own navigation, also if it loads nothing else.
    ['navigation', 'resource'].forEach((type) => observer.observe({ type, buffered: true }));
  });

/** Runs in the page: there its timers and the app's fire in order, also on a slow machine or with a test's clock. */
async function isUnchanged(): Promise<boolean> {
  // The app lays out its containers 300 ms after the window has changed its size.
  const LONGEST_PAUSE = 350;
  const frame = async () => {
    await new Promise((resolve) => requestAnimationFrame(resolve));
    // A test's clock replaces animation frames, so only an observer tells that the browser has drawn.
    await new Promise((resolve) => new IntersectionObserver(resolve).observe(document.documentElement));
  };
  const drawn = () => {
    const boxes = [...document.body.querySelectorAll('*')].map((element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      return [x, y, width, height, element.scrollWidth, element.scrollHeight].join();
    });
    return document.body.innerHTML + boxes.join(';');
  };
  await frame();
  const before = drawn();
  await new Promise((resolve) => setTimeout(resolve, LONGEST_PAUSE));
  // When the browser is idle, the app loads some scripts ahead. On a busy machine that begins late. The limit is there
  // because Chromium may never call back while nothing on the page moves.
  await new Promise((resolve) => requestIdleCallback(resolve, { timeout: 3000 }));
  await frame();
  return drawn() === before;
}
