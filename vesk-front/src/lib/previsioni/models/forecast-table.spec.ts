/*
 * Checks how pasted text is split into cells and which error is reported first. The helpers build
 * lines for one site, and today is a fixed date, so the results don't depend on the clock.
 * Reported lines and hours both count from 1.
 */
import { ForecastTableErrors, checkForecastTable, parseTextToMatrix } from './forecast-table';

const POD = 'IT001E48271635';
/**
 * A Friday. The good day in the cases is this same day, which shows that today itself isn't in the
 * past.
 */
const TODAY = new Date(2030, 2, 15);
const HEADING = 'POD;Sede;Data;Giorno;1;2;3';

/**
 * Four leading cells and 24 hours make 28 cells, the length of a normal day.
 */
const row = (date: string, weekday: string, hours: string[] = Array(24).fill('1,5'), pod = POD) =>
  [pod, 'Sede', date, weekday, ...hours].join('\t');
/**
 * The keys of the changes are hours from 1, as in the reported errors: { 2: 'x' } replaces the
 * second hour.
 */
const hours = (changes: Record<number, string>, count = 24) =>
  Array.from({ length: count }, (_, index) => changes[index + 1] ?? '1.234,5');
const friday = (changes: Record<number, string>, count?: number) =>
  row('15/03/2030', 'venerdì', hours(changes, count));

// A run of line breaks counts as one, so no empty line is left. The third line contains a tab, so
// its ";" stays inside the cell, and quotes have no special meaning. A line with one space isn't
// empty and is kept.
it('keeps cells as they were typed, and skips empty lines', () => {
  expect(parseTextToMatrix('a;b;\r\n\n c\t"d;e"\t\r;;\n \n')).toEqual([
    ['a', 'b', ''],
    [' c', '"d;e"', ''],
    ['', '', ''],
    [' '],
  ]);
  expect(parseTextToMatrix('\r\n\n')).toEqual([]);
});

it.each<[string, string, ForecastTableErrors | null]>([
  ['nothing but line breaks', '\n\r\n', null],
  ['a heading alone', HEADING, { noData: true }],
  ['a heading above skipped lines', `${HEADING}\n\t\t\n;;`, null],
  ['a good day below a heading', `${HEADING}\n${friday({})}`, null],
  [
    'the second line below a heading and a gap',
    `${HEADING}\n\n${friday({ 1: 'x' })}`,
    { wrongNumberFormat: [2, 1] },
  ],
  ['a code alone', POD, { wrongColumnsLength: 1 }],
  ['a word below a good day', `${friday({})}\nfine`, { wrongColumnsLength: 2 }],
  ['a day with a time', row('15/03/2030 00:00', 'VENERDÌ'), null],
  ['a day that no calendar has', row('31/02/2031', 'lunedì'), { wrongDateFormat: 1 }],
  ['a day written otherwise', row('2030-03-15', 'venerdì'), { wrongDateFormat: 1 }],
  ['yesterday', row('14/03/2030', 'giovedì'), { dateInPast: 1 }],
  ['an hour too few', friday({}, 23), { wrongColumnsLength: 1 }],
  ['an hour too many', friday({}, 25), { twentyFifthHourFilled: 1 }],
  ['a separator at the end', friday({ 25: '' }, 25), null],
  ['another site', row('15/03/2030', 'venerdì', hours({}), POD.toLowerCase()), { wrongPod: 1 }],
  ['no description', friday({}).replace('Sede', ' '), { emptyDescription: 1 }],
  ['another weekday', row('15/03/2030', 'venerdi'), { wrongWeekday: 1 }],
  ['the hour that March skips', row('31/03/2030', 'domenica'), { dayLightSavingHourShouldBeEmpty: 1 }],
  ['the short day of March', row('31/03/2030', 'domenica', hours({ 3: '' })), null],
  [
    'a hole in that day',
    row('31/03/2030', 'domenica', hours({ 3: '', 4: '' })),
    { wrongNumberFormat: [1, 4] },
  ],
  ['the long day of October without its hour', row('27/10/2030', 'domenica'), { wrongColumnsLength: 1 }],
  ['the long day of October', row('27/10/2030', 'domenica', hours({}, 25)), null],
  ['its last hour', row('27/10/2030', 'domenica', hours({ 25: '' }, 25)), { wrongNumberFormat: [1, 25] }],
  ['a negative hour', friday({ 2: '-1.234,5' }), { negativeNumber: [1, 2] }],
])('finds the first error in %s', (_, text, errors) => {
  expect(checkForecastTable(text, POD, TODAY)).toEqual(errors);
});

// Points are removed before the check, so "1.5" is valid and read as 15. A comma needs digits on
// both sides, and spaces aren't trimmed.
it.each([
  ['1.234,5', true],
  ['0', true],
  ['1.5', true],
  ['1,5,0', false],
  ['12,', false],
  [',5', false],
  [' 3', false],
  ['', false],
])('the value "%s" of an hour is valid: %s', (value, isRight) => {
  expect(checkForecastTable(friday({ 7: value }), POD, TODAY)).toEqual(
    isRight ? null : { wrongNumberFormat: [1, 7] },
  );
});

// The only error is in the last hour of the last line, so the check can't stop early and has to
// read all 10,001 lines.
it('checks 10,000 lines while the customer types', () => {
  const text = `${`${friday({})}\n`.repeat(10_000)}${friday({ 24: '-1' })}`;
  const times = Array.from({ length: 5 }, () => {
    const start = performance.now();
    expect(checkForecastTable(text, POD, TODAY)).toEqual({ negativeNumber: [10_001, 24] });
    return performance.now() - start;
  });
  // The fastest run counts, because the others may have waited for a busy machine.
  expect(Math.min(...times)).toBeLessThan(500);
});
