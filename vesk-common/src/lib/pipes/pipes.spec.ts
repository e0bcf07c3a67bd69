import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, lastValueFrom } from 'rxjs';
import { BooleanPipe } from './boolean.pipe';
import { DebouncePipe } from './defer.pipe';
import { DictionaryPipe } from './dictionary.pipe';
import { FilterPipe } from './filter.pipe';
import { FormatDatePipe } from './format-date.pipe';
import { OrderByPipe } from './order-by.pipe';
import { PipeFunction } from './pipe-function.pipe';
import { VeskFormatter, VeskPipeService, VeskPipes } from './pipe.service';
import { VeskTimeAgoPipe } from './vesk-time-ago.pipe';

beforeEach(() => TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'it' }] }));
afterEach(() => vi.useRealTimers());

it('gives columns and fields the texts of the Italian locale', () => {
  const pipes = TestBed.inject(VeskPipeService);
  const date = pipes.createPipe(VeskPipes.Date, 'shortDate');
  const month = pipes.createPipe(VeskPipes.Date, 'MMMM y');
  const money = pipes.createPipe(VeskPipes.Currency, 'EUR');
  const utility = pipes.createPipe(VeskPipes.I18nSelect, { E: 'EE', G: 'GAS' });
  const consent = pipes.createPipe(VeskPipes.Boolean, { considerNull: true, isFemale: true });
  const reading = pipes.createPipe(VeskPipes.Decimal, '1.0-3', 'it');

  const cases: [VeskFormatter, unknown, string | null][] = [
    [date, '2024-03-05T23:30:00+14:00', '05/03/24'],
    [date, 'da definire', 'da definire'],
    [date, '', null],
    [month, new Date(2024, 2, 5), 'marzo 2024'],
    [money, 1234.5, '1.234,50\u00a0€'],
    [money, 0, '0,00\u00a0€'],
    [money, null, null],
    [utility, 'G', 'GAS'],
    [consent, null, 'Non specificata'],
    [consent, undefined, 'No'],
    [reading, 1234.5678, '1.234,568'],
    [reading, 2, '2'],
  ];
  for (const [formatter, value, text] of cases) {
    expect(formatter.transform(value), String(value)).toBe(text);
  }
  expect(pipes.createPipe(6 as VeskPipes.Date)).toBeUndefined();
});

it('formatDate shows the clock time of the server, and a text that is no date as it is', () => {
  const pipe = TestBed.runInInjectionContext(() => new FormatDatePipe());
  expect(pipe.transform('2024-03-05T23:20:00-11:00')).toBe('05/03/2024');
  expect(pipe.transform('in arrivo')).toBe('in arrivo');
  expect(pipe.transform(null)).toBeNull();
});

it('veskTimeAgo tells how long ago, never in the future', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 22, 12), toFake: ['Date'] });
  const pipe = new VeskTimeAgoPipe();
  expect(pipe.transform('2026-12-19T11:00:00')).toBe('3 giorni fa');
  expect(pipe.transform(new Date(2026, 11, 22, 12, 5))).toBe('meno di un minuto fa');
  expect(pipe.transform('ieri')).toBe('ieri');
});

it('boolean says yes to every text, whatever it says', () => {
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

it('orderBy sorts the given list itself, by one key after the other', () => {
  const tags = [
    { type: 2, tag: 'a' },
    { type: 1, tag: 'b' },
    { type: 1, tag: 'B' },
  ];
  const pipe = new OrderByPipe();
  expect(pipe.transform([...tags])).toEqual(tags);
  expect(pipe.transform(tags, 'type', ({ tag }) => tag)).toBe(tags);
  expect(tags.map(({ tag }) => tag)).toEqual(['B', 'b', 'a']);
  expect(pipe.transform(undefined, 'type')).toBeUndefined();
});

it('debounce waits for a pause in a stream, not for a plain value', async () => {
  vi.useFakeTimers();
  const pipe = new DebouncePipe();
  const source = new Subject<number>();
  const seen: unknown[] = [];
  pipe.transform<unknown>(5).subscribe((value) => seen.push(value));
  pipe.transform(source).subscribe((value) => seen.push(value));
  source.next(1);
  vi.advanceTimersByTime(30);
  source.next(2);
  vi.advanceTimersByTime(99);
  expect(seen).toEqual([5]);
  vi.advanceTimersByTime(1);
  expect(seen).toEqual([5, 2]);
  await expect(lastValueFrom(pipe.transform(undefined))).resolves.toBeUndefined();
});

it('filter, dictionary and pipeFunction', () => {
  const cities = ['Roma', 'Milano', 'Torino'];
  expect(new FilterPipe().transform(cities, 'MA')).toEqual(['Roma']);
  expect(new FilterPipe().transform(cities, '')).toBe(cities);
  expect(new DictionaryPipe().transform({ b: 1, 2: 2 }).map(({ key }) => key)).toEqual(['2', 'b']);
  expect(new DictionaryPipe().transform(null)).toEqual([]);
  const shop = { discount: 2, price: (value: number) => value };
  const reduced = function (this: typeof shop, value: number) {
    return value - this.discount;
  };
  expect(new PipeFunction().transform(5, reduced, shop)).toBe(3);
});
