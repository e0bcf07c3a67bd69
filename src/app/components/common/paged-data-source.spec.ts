import { CollectionViewer, ListRange } from '@angular/cdk/collections';
import { Subject, of, throwError } from 'rxjs';
import { Page, PagedDataSource } from './paged-data-source';

class Viewport implements CollectionViewer {
  readonly viewChange = new Subject<ListRange>();

  /** Draws rows up to this one. */
  draw(end: number): void {
    this.viewChange.next({ start: 0, end });
  }
}

/** A server with so many rows, whose calls are noted. */
function serverWith(total: number) {
  return vi.fn(({ first = total, offset = 0 }: Page) =>
    of(Array.from({ length: Math.min(first, total - offset) }, (_, index) => offset + index)),
  );
}

it.each([
  [0, [0]],
  [37, [0]],
  [100, [0, 100]],
  [150, [0, 100]],
  [250, [0, 100, 200]],
])('%i rows are asked for at the offsets %o', (total, offsets) => {
  const load = serverWith(total);
  const source = new PagedDataSource(load, 100);
  const viewport = new Viewport();
  source.connect(viewport);
  for (let end = 10; end <= total; end += 10) {
    viewport.draw(Math.min(end, source.size()));
  }
  expect(load.mock.calls.map(([{ offset }]) => offset)).toEqual(offsets);
  expect(source.size()).toBe(total);
  expect(source.isEmpty()).toBe(total === 0);
  expect(source.isLoading()).toBe(false);
});

it('hands what it has to the next viewport, and pages on with it', () => {
  const source = new PagedDataSource(serverWith(250), 100);
  const first = new Viewport();
  source.connect(first);
  first.draw(100);
  source.disconnect(first);
  first.draw(200);
  const rows = vi.fn();
  const second = new Viewport();
  source.connect(second).subscribe(rows);
  expect(rows.mock.lastCall?.[0]).toHaveLength(200);
  second.draw(200);
  expect(rows.mock.lastCall?.[0]).toHaveLength(250);
});

it('keeps its rows when a page is refused, and asks for it at the next scroll', () => {
  const load = serverWith(150);
  const source = new PagedDataSource(load, 100);
  const viewport = new Viewport();
  source.connect(viewport);
  load.mockReturnValueOnce(throwError(() => new Error()));
  viewport.draw(100);
  expect(source.isLoading()).toBe(false);
  expect(source.size()).toBe(100);
  viewport.draw(100);
  expect(source.size()).toBe(150);
});

it('asks again for what is there, and keeps it until then', () => {
  const load = serverWith(150);
  const source = new PagedDataSource(load, 100);
  const viewport = new Viewport();
  const rows = vi.fn();
  source.connect(viewport).subscribe(rows);
  viewport.draw(100);
  load.mockReturnValueOnce(of([-1]));
  load.mockReturnValueOnce(throwError(() => new Error()));
  source.refresh();
  expect(rows.mock.lastCall?.[0]).toEqual([-1, ...Array.from({ length: 50 }, (_, index) => 100 + index)]);
});

it('does not call a list empty that was refused', () => {
  const source = new PagedDataSource(() => throwError(() => new Error()));
  expect(source.isLoading()).toBe(false);
  expect(source.isEmpty()).toBe(false);
});
