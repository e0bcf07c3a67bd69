import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { followSelection } from './follow-selection';

it('shows what belongs to the latest selection', async () => {
  const selection = signal<string | undefined>(undefined);
  const answers: Record<string, Subject<string | null>> = {};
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
  shown();
  expect(await settled(() => answers['a'].next('A'))).toBe('...');
  expect(await settled(() => answers['b'].next('B'))).toBe('B');

  selection.set(undefined);
  expect(shown()).toBe('B');
  selection.set('c');
  expect(shown()).toBe('...');
  expect(await settled(() => answers['c'].error(new Error('refused')))).toBeUndefined();
  expect(followed.hasFailed()).toBe(true);

  const older = answers['c'];
  followed.reload();
  expect(shown()).toBe('...');
  followed.reload();
  shown();
  expect([older.observed, await settled(() => answers['c'].next('C'))]).toEqual([false, 'C']);

  selection.set('d');
  shown();
  expect(await settled(() => answers['d'].next(null))).toBeUndefined();
  expect(followed.hasFailed()).toBe(true);
});
