/*
 * Tests `followSelection` in two ways. The first test drives it with subjects, one per load, and
 * checks that late answers, failures and reloads never show a value under the wrong selection. The
 * second runs it in a component over HTTP and reads from the request's context whether a failure
 * should stay in place.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { FAILS_IN_PLACE } from '../http/fails-in-place';
import { playedServer } from '../testing/played-server';
import { HttpService } from './http.service';
import { followSelection } from './follow-selection';

it('shows what belongs to the latest selection', async () => {
  const selection = signal<string | undefined>(undefined);
  // Holds the newest subject per name: loading a name again replaces its entry.
  const answers: Record<string, Subject<string | null>> = {};
  const followed = TestBed.runInInjectionContext(() =>
    followSelection(selection, (name) => (answers[name] = new Subject())),
  );
  const shown = () => {
    TestBed.tick();
    return followed.isLoading() ? '...' : followed.value();
  };
  // The resource takes in an answer in a microtask, hence the wait before looking.
  const settled = async (change: () => void) => {
    change();
    await Promise.resolve();
    return shown();
  };
  expect(shown()).toBeUndefined();

  selection.set('a');
  expect(shown()).toBe('...');
  selection.set('b');
  shown();
  // The answer to `a` comes after `b` was selected, so it must not end the loading.
  expect(await settled(() => answers['a'].next('A'))).toBe('...');
  expect(await settled(() => answers['b'].next('B'))).toBe('B');

  selection.set(undefined);
  // A cleared selection keeps the last one, so `B` stays and nothing loads.
  expect(shown()).toBe('B');
  selection.set('c');
  expect(shown()).toBe('...');
  expect(await settled(() => answers['c'].error(new Error('refused')))).toBeUndefined();
  expect(followed.hasFailed()).toBe(true);

  const older = answers['c'];
  followed.reload();
  expect(shown()).toBe('...');
  // A resource refuses to reload while it is loading. `followSelection` then changes its params
  // instead, which starts another call, and `answers['c']` becomes the newest subject.
  followed.reload();
  shown();
  expect([older.observed, await settled(() => answers['c'].next('C'))]).toEqual([false, 'C']);

  selection.set('d');
  shown();
  // An answer of null counts as a failure, not as an empty value.
  expect(await settled(() => answers['d'].next(null))).toBeUndefined();
  expect(followed.hasFailed()).toBe(true);
});

@Component({ selector: 'zel-probe', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class ProbeComponent {
  private readonly http = inject(HttpService);
  readonly selection = signal('/a');
  readonly followed = followSelection(this.selection, (url) => this.http.get(url));
}

it('lets the offline page open only in place of a page that has nothing to show', async () => {
  TestBed.configureTestingModule({ providers: playedServer() });
  const fixture = TestBed.createComponent(ProbeComponent);
  const { selection, followed } = fixture.componentInstance;
  const page: HTMLElement = fixture.nativeElement;
  const call = (url: string) => {
    TestBed.tick();
    return TestBed.inject(HttpTestingController).expectOne(url);
  };
  // The token holds a function, so the same request can give another answer once the page has
  // changed.
  const failsInPlace = ({ request }: TestRequest) => request.context.get(FAILS_IN_PLACE)();

  const first = call('/a');
  expect(failsInPlace(first)).toBe(false);
  const frame = page.parentElement;
  page.remove();
  expect(failsInPlace(first)).toBe(true);
  // Back in the document but inside a form, the page still keeps the failure in place, though it
  // has no value yet.
  frame?.append(document.createElement('form'));
  frame?.lastElementChild?.append(page);
  expect(failsInPlace(first)).toBe(true);
  frame?.append(page);
  first.flush('A');

  // `A` is still there during a reload, so a failure stays in place. The new selection below has
  // nothing to show yet.
  followed.reload();
  expect(failsInPlace(call('/a'))).toBe(true);
  selection.set('/b');
  expect(failsInPlace(call('/b'))).toBe(false);
});
