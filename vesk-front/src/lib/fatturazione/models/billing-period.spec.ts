/*
 * Checks the period text for bounds within one month, one year and two years, and for missing
 * bounds.
 */
import { billingPeriod } from './billing-period';

describe('the period of an invoice', () => {
  // Bounds come as texts, with or without an offset, and as dates.
  it.each([
    ['2021-01-01T00:00:00', '2021-03-31T00:00:00', 'GEN - MAR 2021'],
    ['2020-12-01T00:00:00', '2021-01-31T00:00:00+01:00', 'DIC 2020 - GEN 2021'],
    ['2020-03-01T00:00:00', '2021-03-31T00:00:00', 'MAR 2020 - MAR 2021'],
    [new Date(2021, 2, 1), new Date(2021, 2, 31), 'MAR 2021'],
    [null, '2021-04-30T00:00:00', 'APR 2021'],
    ['2021-04-01T00:00:00', undefined, 'APR 2021'],
    [null, null, undefined],
  ])('from %s to %s reads %s', (from, to, text) => expect(billingPeriod(from, to)).toBe(text));
});
