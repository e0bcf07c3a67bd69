import { Subject, lastValueFrom } from 'rxjs';
import { DebouncePipe, DictionaryPipe, FilterPipe, OrderByPipe, PipeFunction } from './pipes';

afterEach(() => vi.useRealTimers());

it('orderBy sorts the given array itself, by the first key and then by the next ones', () => {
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

it('debounce waits for a pause in a stream, and emits a plain value at once', async () => {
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

it('filter ignores letter case, dictionary lists keys with values, pipeFunction calls with its context', () => {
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
