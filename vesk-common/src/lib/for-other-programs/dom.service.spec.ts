/*
 * Checks the ids of shown components and both ways they leave the page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomService } from './dom.service';

@Component({ selector: 'app-note', template: 'Fatto', changeDetection: ChangeDetectionStrategy.OnPush })
class NoteComponent {}

it('shows components with different ids, and removes them on request or after three seconds', () => {
  // The faked clock stands still, so all three components share a millisecond and still need
  // different ids.
  vi.useFakeTimers();
  const dom = TestBed.inject(DomService);
  const [first, second, unattached] = [true, true, false].map((isAttached) =>
    dom.appendComponentToBody(NoteComponent, isAttached),
  );
  expect(document.getElementById(first)).toBeInstanceOf(HTMLElement);
  // The second removal of the same id finds nothing and gives false.
  expect([second, 'unknown', second].map((id) => dom.removeElementFromBody(id))).toEqual([
    true,
    false,
    false,
  ]);

  // Runs the removal timers, also for the component without change detection.
  vi.advanceTimersByTime(3000);
  expect([first, unattached].map((id) => document.getElementById(id))).toEqual([null, null]);
  vi.useRealTimers();
});
