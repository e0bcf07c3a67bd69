/*
 * Checks what stays chosen when a list of offers is replaced, and takes an offer through failures,
 * reloads and a new selection. The first test needs only signals; the second answers each load
 * through a subject.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { chooseOne, followOffer } from './offer';

interface Site {
  id: number;
  name?: string;
}

const keyOf = ({ id }: Site) => id;

// The last column is the id expected after 2 was chosen: 2 while the new list has it, otherwise
// the first id, here 3, or undefined for an empty list.
it.each<[string, Site[], number | undefined]>([
  ['in another order', [{ id: 3 }, { id: 2 }, { id: 1 }], 2],
  ['changed', [{ id: 1 }, { id: 2, name: 'Casa' }], 2],
  ['no more', [{ id: 3 }, { id: 1 }], 3],
  ['nor anything else', [], undefined],
])('what was chosen is there %s', (_, next, expected) => {
  const offered = signal<Site[]>([{ id: 1 }, { id: 2 }]);
  const chosen = chooseOne(offered, keyOf);
  expect(chosen()).toBe(offered()[0]);
  chosen.set(offered()[1]);
  offered.set(next);
  // Compares identity, so the choice must be the object of the new list, with its new name, and
  // not the old one with the same id.
  expect(chosen()).toBe(next.find(({ id }) => id === expected));
});

it('goes on with what is known while it is read again, and when that fails, until something else is selected', async () => {
  const record = signal('a');
  // Each load replaces the subject, so `answer` is that of the latest load.
  let answer = new Subject<Site[]>();
  const sites = TestBed.runInInjectionContext(() => followOffer(record, () => (answer = new Subject())));
  const after = async (change: () => void) => {
    TestBed.tick();
    change();
    await Promise.resolve();
    // A second tick starts the load that the change asked for, so that the next step can answer
    // it.
    TestBed.tick();
    return sites.hasFailed() ? 'failed' : sites.isLoading() ? '...' : sites.value()?.map(keyOf);
  };
  expect(await after(() => answer.error(new Error('refused')))).toBe('failed');
  expect(await after(() => sites.reload())).toBe('...');
  expect(await after(() => answer.next([{ id: 1 }]))).toEqual([1]);
  expect(await after(() => sites.reload())).toEqual([1]);
  expect(await after(() => answer.error(new Error('refused')))).toEqual([1]);
  expect(await after(() => sites.reload())).toEqual([1]);
  expect(await after(() => answer.next([{ id: 2 }]))).toEqual([2]);
  expect(await after(() => record.set('b'))).toBe('...');
  expect(sites.value()).toBeUndefined();
});
