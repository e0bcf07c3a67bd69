/*
 * Checks the hash with fixed values, and the fingerprint with a stubbed browser and clock.
 */
import { fasthash, getFingerprint } from './fingerprint';

describe('client fingerprint', () => {
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  // An empty text skips the loop and gives the start value. "abc" is read from its end: 177606,
  // 5861092, 193415941.
  it.each([
    ['', 5381],
    ['abc', 193415941],
  ])('hashes "%s"', (text, hash) => expect(fasthash(text)).toBe(hash));

  it("is a hash of the browser's properties, followed by the time", () => {
    vi.useFakeTimers({ now: 1_700_000_000_000 });
    vi.stubGlobal('navigator', {
      userAgent: 'a phone',
      // JSON leaves functions out, and the getter below throws, so only `userAgent` counts.
      share: () => undefined,
      get battery() {
        throw new Error('Not allowed');
      },
    });
    expect(getFingerprint()).toBe(`${fasthash('{"userAgent":"a phone"}')}1700000000000`);
  });
});
