/*
 * Checks how loaded values follow a selection: which answer shows, when loading or a failure
 * shows, and when the offline page opens. The first tests use subjects as answers, so the test
 * decides when each one comes; the component tests send requests through a probe to a mock server.
 * A load starts only in a tick, and its answer reaches the value a microtask later. That is why
 * the helpers tick, act and await a resolved promise before they read: an answer sent before the
 * tick would find no subscriber.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, Subject, of, throwError } from 'rxjs';
import { ChangedRecords } from '../graphql/changed-records';
import { OFFLINE_PAGE } from './offline-page';
import { provideMockServer } from '../testing/mock-server';
import { HttpService } from '../http/http.service';
import { toLoadedValue, followRecord, followSelection } from './follow-selection';

it('shows what belongs to the latest selection', async () => {
  const selection = signal<string | undefined>(undefined);
  // Each load puts a new subject under its selection, so after a reload `answers['c']` belongs to
  // the newest load.
  const answers: Record<string, Subject<string>> = {};
  const followed = TestBed.runInInjectionContext(() =>
    followSelection(selection, (name) => (answers[name] = new Subject())),
  );
  const shown = () => {
    TestBed.tick();
    return followed.isLoading() ? '...' : followed.value();
  };
  const settled = async (change: () => void) => {
    change();
    await Promise.resolve();
    return shown();
  };
  expect(shown()).toBeUndefined();

  selection.set('a');
  expect(shown()).toBe('...');
  selection.set('b');
  // Called for its tick, which starts the load of b. The answer for a then comes too late and must
  // not show under b.
  shown();
  expect(await settled(() => answers['a'].next('A'))).toBe('...');
  expect(await settled(() => answers['b'].next('B'))).toBe('B');

  // Without a selection `latest` falls back to the previous one, b, so nothing is loaded and B
  // stays.
  selection.set(undefined);
  expect(shown()).toBe('B');
  selection.set('c');
  expect(shown()).toBe('...');
  // B was found for another selection, so it isn't kept when c fails: the value is undefined.
  expect(await settled(() => answers['c'].error(new Error('refused')))).toBeUndefined();
  expect(followed.hasFailed()).toBe(true);

  const older = answers['c'];
  followed.reload();
  expect(shown()).toBe('...');
  followed.reload();
  shown();
  expect([older.observed, await settled(() => answers['c'].next('C'))]).toEqual([false, 'C']);
});

it('keeps its value when a new answer has the same content', async () => {
  const answers: Subject<object[]>[] = [];
  const followed = TestBed.runInInjectionContext(() =>
    followSelection(
      () => true,
      () => (answers[answers.length] = new Subject()),
    ),
  );
  // Answers the newest load and returns what is shown. The reload at the end only prepares the
  // next call, whose tick starts it.
  const answer = async (list: object[]) => {
    TestBed.tick();
    answers.at(-1)?.next(list);
    await Promise.resolve();
    const shown = followed.value();
    followed.reload();
    return shown;
  };
  const first = await answer([{ id: 1 }]);
  // `toBe` compares identity: the second list is a new object, but `isSameContent` makes the
  // signal keep the first one, so whatever depends on it isn't computed again.
  expect(await answer([{ id: 1 }])).toBe(first);
  expect(await answer([{ id: 2 }])).toEqual([{ id: 2 }]);
});

// `followRecord` wraps each record in a list, so null arrives as `[null]`, an answer without a
// record. A 404 is turned into the same list, while the 500 is thrown on and counts as failed.
it.each<[string, Observable<object | null>, boolean]>([
  ['an empty answer', of(null), false],
  ['a 404', throwError(() => ({ status: 404 })), false],
  ['a 500', throwError(() => ({ status: 500 })), true],
])('after %s a record has no value, and counts as failed: %s', async (_what, answer, hasFailed) => {
  const record = TestBed.runInInjectionContext(() =>
    followRecord(
      () => true,
      () => answer,
    ),
  );
  TestBed.tick();
  await Promise.resolve();
  expect([record.value(), record.isLoading(), record.hasFailed()]).toEqual([undefined, false, hasFailed]);
});

// The id 0 becomes undefined, which keeps the latest selection, 12. If 0 were loaded, the answer
// here would be `{ idbanca: 0 }`.
it('keeps the record when the id 0 is selected', async () => {
  const id = signal(12);
  const record = TestBed.runInInjectionContext(() => followRecord(id, (idbanca) => of({ idbanca })));
  for (const selected of [12, 0]) {
    id.set(selected);
    TestBed.tick();
    await Promise.resolve();
    expect(record.value()).toEqual({ idbanca: 12 });
  }
});

// The stream's values are wrapped in lists too: undefined arrives as `[undefined]` and counts as
// loading, while an empty list is a value like any other. An error ends the loading, so only the
// failure shows.
it('treats a stream as loading while it gives no value', async () => {
  const replies = new Subject<string[] | undefined>();
  const followed = TestBed.runInInjectionContext(() => toLoadedValue<string[]>())(replies);
  const after = async (change?: () => void) => {
    TestBed.tick();
    change?.();
    await Promise.resolve();
    return followed.hasFailed() ? 'failed' : followed.isLoading() ? '...' : followed.value();
  };
  expect(await after()).toBe('...');
  expect(await after(() => replies.next(['A']))).toEqual(['A']);
  expect(await after(() => replies.next(undefined))).toBe('...');
  expect(await after(() => replies.next([]))).toEqual([]);
  expect(await after(() => replies.error(new Error('refused')))).toBe('failed');
});

/**
 * Gives the load tracker a host element, from which it finds the `main`, form or dialog around the
 * component. The template can stay empty, because a part counts as shown as soon as it has a
 * value.
 */
@Component({ selector: 'zel-probe', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class ProbeComponent {
  private readonly http = inject(HttpService);
  readonly selection = signal('/a');
  readonly followed = followSelection(this.selection, (url) => this.http.get<string>(url));
}

describe('in a component', () => {
  const open = vi.fn();

  function draw() {
    open.mockClear();
    TestBed.configureTestingModule({
      providers: [...provideMockServer(), { provide: OFFLINE_PAGE, useValue: { open } }],
    });
    const fixture = TestBed.createComponent(ProbeComponent);
    // The tick sends the request; without it `expectOne` would find none.
    const call = (url: string) => {
      TestBed.tick();
      return TestBed.inject(HttpTestingController).expectOne(url);
    };
    return { ...fixture.componentInstance, page: fixture.nativeElement as HTMLElement, call };
  }

  it.each([
    [400, 0],
    [401, 0],
    [404, 0],
    [0, 1],
    [409, 1],
    [500, 1],
  ])('a failure with status %i opens the offline page %i times', (status, times) => {
    const call = draw().call('/a');
    // Status 0 stands for a request that got no response, so it is made with a network error
    // instead of a flushed response.
    if (status) {
      call.flush(null, { status, statusText: 'x' });
    } else {
      call.error(new ProgressEvent('error'));
    }
    expect(open).toHaveBeenCalledTimes(times);
  });

  it('opens the offline page only in place of a page that shows nothing', async () => {
    const { selection, followed, page, call } = draw();
    // Fails the open request and returns how often the offline page was opened for it. The reload
    // leaves a request for the next step, which goes out in that step's tick, after the page was
    // moved.
    const fail = async (url: string) => {
      call(url).error(new ProgressEvent('error'));
      await Promise.resolve();
      const count = open.mock.calls.length;
      open.mockClear();
      followed.reload();
      return count;
    };
    expect(await fail('/a')).toBe(1);
    const frame = page.parentElement;
    // An element outside the document is taken for a page in the background, which must not open
    // the offline page.
    page.remove();
    expect(await fail('/a')).toBe(0);
    for (const around of ['<form></form>', '<div role="dialog"></div>']) {
      frame?.insertAdjacentHTML('beforeend', around);
      frame?.lastElementChild?.append(page);
      expect(await fail('/a')).toBe(0);
    }
    frame?.append(page);
    call('/a').flush('A');
    await Promise.resolve();

    // The page now shows A, so a failed reload leaves it in place. Selecting /b drops that value,
    // and the page has nothing to show again.
    followed.reload();
    expect(await fail('/a')).toBe(0);
    selection.set('/b');
    expect(await fail('/b')).toBe(1);
  });

  it('opens the offline page when the last part of a page fails and none shows anything', async () => {
    TestBed.configureTestingModule({
      providers: [...provideMockServer(), { provide: OFFLINE_PAGE, useValue: { open } }],
    });
    const server = TestBed.inject(HttpTestingController);
    const fail = (url: string) => server.expectOne(url).error(new ProgressEvent('error'));
    // Puts one probe for each url into a `main` of its own, since only parts of the same `main`
    // count as one page. The selections are set before the first tick, so the default /a isn't
    // requested by every probe.
    const show = (...urls: string[]) => {
      open.mockClear();
      const probes = urls.map(() => TestBed.createComponent(ProbeComponent));
      probes.forEach(({ componentInstance }, index) => componentInstance.selection.set(urls[index]));
      const main = document.createElement('main');
      main.append(...probes.map(({ nativeElement }) => nativeElement as HTMLElement));
      document.body.append(main);
      TestBed.tick();
    };
    show('/a', '/b');
    // The load of /b is still running and may yet fill the page. When it fails too, no part is
    // loading or shown, and the offline page opens once.
    fail('/a');
    expect(open).not.toHaveBeenCalled();
    fail('/b');
    expect(open).toHaveBeenCalledOnce();

    show('/c', '/d');
    server.expectOne('/c').flush('C');
    // The finished request no longer counts as running, so C must have reached the value before /d
    // fails. Only that content keeps the page.
    await Promise.resolve();
    fail('/d');
    expect(open).not.toHaveBeenCalled();
  });
});

const WRITE = () => TestBed.inject(ChangedRecords).emit();
/**
 * The browser sends `pageshow` with `persisted` set when it brings a page back from its
 * back/forward cache.
 */
const STEP_BACK = () => window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));

// Without a policy the default 'always' applies, so a list is read again after both events. 'after
// writes' ignores the step back, and 'on request' ignores both.
it.each([
  ['a list', 'after a write', WRITE, undefined, true],
  ['a list', 'after a step back', STEP_BACK, undefined, true],
  ['a choice', 'after a write', WRITE, 'after writes', true],
  ['a choice', 'after a step back', STEP_BACK, 'after writes', false],
  ['a calculation', 'after a write', WRITE, 'on request', false],
  ['a calculation', 'after a step back', STEP_BACK, 'on request', false],
] as const)('%s %s is read again in silence or not at all', async (_what, _when, change, rereads, isRead) => {
  const record = signal('a');
  const answers: Subject<string>[] = [];
  const followed = TestBed.runInInjectionContext(() =>
    followSelection(record, () => (answers[answers.length] = new Subject()), rereads),
  );
  const after = async (step: () => void) => {
    TestBed.tick();
    step();
    TestBed.tick();
    await Promise.resolve();
    return [followed.value(), followed.isLoading(), followed.hasFailed()];
  };
  expect(await after(() => answers[0].next('A'))).toEqual(['A', false, false]);
  expect(await after(change)).toEqual(['A', false, false]);
  expect(answers).toHaveLength(isRead ? 2 : 1);
  if (isRead) {
    // A quiet reading that fails changes nothing on the screen: A stays and no failure shows. The
    // next change starts a third reading, and its answer B replaces A.
    expect(await after(() => answers[1].error(new Error('refused')))).toEqual(['A', false, false]);
    await after(change);
    expect(await after(() => answers[2].next('B'))).toEqual(['B', false, false]);
  }
  // A new selection is never quiet: A disappears at once and the loading shows, whatever the
  // policy.
  expect(await after(() => record.set('b'))).toEqual([undefined, true, false]);
});
