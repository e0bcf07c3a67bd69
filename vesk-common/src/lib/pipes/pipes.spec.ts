/*
 * Pins down the exact texts that formatters and pipes show in Italian, including those for missing
 * values and for texts that are no date or number. Tables of values and expected texts go through
 * `VeskPipeService`, `VALUES` and `plainText`, while pipes with rules of their own are created
 * directly.
 */
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BooleanPipe } from './boolean.pipe';
import { FormatDatePipe } from './format-date.pipe';
import { VeskPipeService, VeskPipes } from './pipe.service';
import { VALUES, VeskFormatter, plainText } from './values';
import { VeskTimeAgoPipe } from './vesk-time-ago.pipe';

beforeEach(() => TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'it' }] }));
afterEach(() => vi.useRealTimers());

it('gives columns and fields the texts of the Italian locale', () => {
  const pipes = TestBed.inject(VeskPipeService);
  const hour = pipes.createPipe(VeskPipes.Date, 'dd/MM/yy, HH:mm');
  const utility = pipes.createPipe(VeskPipes.I18nSelect, { E: 'EE', G: 'GAS' });
  const consent = pipes.createPipe(VeskPipes.Boolean, { considerNull: true, isFemale: true });

  // A date keeps the day written in its text: 23:30 at +14:00 stays the 5th wherever the test
  // runs. The sum 0.1 + 0.2 is slightly more than 0.3, but three decimals hide that. 'n.d.' comes
  // back unchanged, because `formatted` catches the error that `DecimalPipe` throws.
  const cases: [VeskFormatter, unknown, string | null][] = [
    [hour, '2024-03-05T14:30:00', '05/03/24, 14:30'],
    [utility, 'G', 'GAS'],
    [consent, null, 'Non specificata'],
    [consent, undefined, 'No'],
    [VALUES.date, '2024-03-05T23:30:00+14:00', '05/03/24'],
    [VALUES.date, '05/03/2024', '05/03/2024'],
    [VALUES.date, '', null],
    [VALUES.month, new Date(2024, 2, 5), 'marzo 2024'],
    [VALUES.money, 1234.5, '1.234,50\u00a0€'],
    [VALUES.money, 0, '0,00\u00a0€'],
    [VALUES.money, null, null],
    [VALUES.reading, 55.125, '55,125'],
    [VALUES.energy, 1234.5678, '1.234,568'],
    [VALUES.energy, 0.1 + 0.2, '0,3'],
    [VALUES.energy, 'n.d.', 'n.d.'],
    [VALUES.factor, 0.038521, '0,038521'],
  ];
  for (const [formatter, value, text] of cases) {
    // The second argument names the failing value, since all cases share one test.
    expect(formatter.transform(value), String(value)).toBe(text);
  }
  expect(pipes.createPipe(6 as VeskPipes.Date)).toBeUndefined();
});

it.each([
  [new Date(2026, 2, 5), '05/03/26'],
  ['2026-03-05T00:00:00', '05/03/26'],
  [1234.123456789, '1.234,123456789'],
  [48213, '48213'],
  [undefined, ''],
])('writes %s without a format', (value, text) => {
  // The fraction goes through `VALUES.exact` and gets separators; 48213 goes through `String` and
  // gets none.
  expect(plainText(value)).toBe(text);
});

it('formatDate shows the clock time of the server, and a text that is no date as it is', () => {
  const pipe = new FormatDatePipe();
  // This moment is already 6 March in Italy, yet the day in the text counts.
  expect(pipe.transform('2024-03-05T23:20:00-11:00')).toBe('05/03/2024');
  expect(pipe.transform('in arrivo')).toBe('in arrivo');
  expect(pipe.transform(null)).toBeNull();
});

it('veskTimeAgo never shows a time in the future', () => {
  // Freezes `Date` at noon on 22 December and leaves the timers real.
  vi.useFakeTimers({ now: new Date(2026, 11, 22, 12), toFake: ['Date'] });
  const pipe = new VeskTimeAgoPipe();
  // Three days and one hour back are rounded to three days.
  expect(pipe.transform('2026-12-19T11:00:00')).toBe('3 giorni fa');
  // Five minutes ahead of the frozen clock: `min` picks the current time, so the distance is zero.
  expect(pipe.transform(new Date(2026, 11, 22, 12, 5))).toBe('meno di un minuto fa');
  expect(pipe.transform('ieri')).toBe('ieri');
});

it('boolean shows every text as yes, except an empty one', () => {
  const pipe = new BooleanPipe();
  expect(['false', 1, 0, '', null].map((value) => pipe.transform(value))).toEqual([
    'Sì',
    'Sì',
    'No',
    'No',
    'No',
  ]);
  expect(pipe.transform(null, { considerNull: true })).toBe('Non specificato');
});
