import type { Page, Route } from '@playwright/test';

/** What becomes of the calls that a screen makes. */
export const TROUBLES = ['refused', 'cut', 'empty'] as const;
export type Trouble = (typeof TROUBLES)[number];

/** Who the customer is, and what the retailer has switched on. Without these there is no screen at all. */
const START = /user\/info|token|moduli|config/i;

/** From now on the server refuses what the page asks for, can't be reached, or has lists without entries. */
export async function bringTrouble(page: Page, trouble: () => Trouble | undefined): Promise<void> {
  const { STAND_IN_PORT, ENROLLMENT_PORT } = process.env;
  await page.route(new RegExp(`localhost:(${STAND_IN_PORT}|${ENROLLMENT_PORT})/`), async (route) => {
    const request = route.request();
    const isStart = START.test(`${request.url()} ${request.postData()}`);
    const answer = isStart || request.method() === 'OPTIONS' ? undefined : trouble();
    switch (answer) {
      case 'refused':
        return route.fulfill({
          status: 400,
          json: { errors: {} },
          headers: { 'Access-Control-Allow-Origin': '*' },
        });
      case 'cut':
        return route.abort();
      case 'empty':
        return emptyLists(route);
      default:
        return route.continue();
    }
  });
}

async function emptyLists(route: Route): Promise<void> {
  const response = await route.fetch();
  const isJson = response.headers()['content-type']?.includes('json');
  await route.fulfill(
    isJson ? { response, json: withoutEntries(await response.json(), isBatch(route)) } : { response },
  );
}

/** The answer to several queries is a list itself. */
const isBatch = (route: Route) => route.request().url().endsWith('graphql/batch');

function withoutEntries(value: unknown, isKept = false): unknown {
  if (Array.isArray(value)) {
    return isKept ? value.map((entry) => withoutEntries(entry)) : [];
  }
  return value && typeof value === 'object'
    ? Object.fromEntries(Object.entries(value).map(([key, member]) => [key, withoutEntries(member)]))
    : value;
}
