import { CollectionViewer, ListRange } from '@angular/cdk/collections';
import { EnvironmentInjector, createEnvironmentInjector, runInInjectionContext, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, Subject, of, throwError } from 'rxjs';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { Page, PagedDataSource } from './paged-data-source';

class Viewport implements CollectionViewer {
  readonly viewChange = new Subject<ListRange>();

  /** Draws rows up to this one. */
  draw(end: number): void {
    this.viewChange.next({ start: 0, end });
  }
}

/** Answers like a server that has this many rows. */
function serverWith(total: number) {
  return vi.fn(({ first = total, offset = 0 }: Page): Observable<number[]> =>
    of(Array.from({ length: Math.min(first, total - offset) }, (_, index) => offset + index)),
  );
}

function listOf<T>(load: (page: Page) => Observable<T[]>, pageSize = 100) {
  const component = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const source = runInInjectionContext(component, () => new PagedDataSource(load, () => pageSize));
  expect([source.isLoading(), source.hasFailed()]).toEqual([true, false]);
  TestBed.tick();
  return { source, destroyComponent: () => component.destroy() };
}

const refusal = () => throwError(() => new Error('refused'));

it.each([
  [0, [0]],
  [37, [0]],
  [100, [0, 100]],
  [150, [0, 100]],
  [250, [0, 100, 200]],
])('loads %i rows with calls at the offsets %o', (total, offsets) => {
  const load = serverWith(total);
  const { source } = listOf(load);
  const viewport = new Viewport();
  source.connect(viewport);
  for (let end = 0; end <= total; end += 10) {
    viewport.draw(Math.min(end, source.size()));
  }
  expect(load.mock.calls.map(([{ offset }]) => offset)).toEqual(offsets);
  expect([source.size(), source.isLoading(), source.hasFailed()]).toEqual([total, false, false]);
});

it('gives a new viewport the rows loaded so far, and loads the next page for it', () => {
  const { source } = listOf(serverWith(250));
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

it.each([
  ['refused', refusal()],
  ['answered without a list', of(null as unknown as number[])],
])('keeps its rows when a page is %s, until the customer tries again', (_how, answer) => {
  const load = serverWith(150);
  const { source } = listOf(load);
  const viewport = new Viewport();
  source.connect(viewport);
  load.mockReturnValueOnce(answer);
  viewport.draw(100);
  viewport.draw(99);
  viewport.draw(100);
  expect([source.size(), source.isLoading(), source.hasFailed()]).toEqual([100, false, true]);
  source.reload();
  expect([source.size(), source.hasFailed()]).toEqual([150, false]);
});

it('reads its pages again after a write, and keeps the rows of a page that fails', () => {
  const load = serverWith(150);
  const { source } = listOf(load);
  const viewport = new Viewport();
  const rows = vi.fn();
  source.connect(viewport).subscribe(rows);
  viewport.draw(100);
  load.mockReturnValueOnce(of([-1])).mockReturnValueOnce(refusal());
  TestBed.inject(ChangedRecords).emit();
  expect([source.isLoading(), source.hasFailed()]).toEqual([false, false]);
  expect(rows.mock.lastCall?.[0]).toEqual([-1, ...Array.from({ length: 50 }, (_, index) => 100 + index)]);
});

it('starts over with another selection, and cancels calls that are no longer needed', () => {
  const site = signal('a');
  const answers: Record<string, Subject<string[]>> = { a: new Subject(), b: new Subject() };
  const { source, destroyComponent } = listOf(() => answers[site()]);
  site.set('b');
  TestBed.tick();
  expect([answers['a'].observed, answers['b'].observed]).toEqual([false, true]);
  answers['b'].next(['B']);
  expect(source.size()).toBe(1);

  site.set('a');
  TestBed.tick();
  expect([source.size(), source.isLoading()]).toEqual([0, true]);
  destroyComponent();
  expect(answers['a'].observed).toBe(false);
});
