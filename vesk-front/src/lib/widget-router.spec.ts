/*
 * Checks how the widget router combines the answers of two guards for one widget. `createRouter`
 * stores the answers of a test in a shared array, registers both guards and returns the router.
 * The guards read the array only when the router asks them.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, NEVER, Observable, lastValueFrom, of, throwError } from 'rxjs';
import { WidgetRouter, WidgetRouterModule } from './widget-router.module';

class BillsComponent {}
class FreeComponent {}

describe('the widget router', () => {
  const answers: unknown[] = [];

  @Injectable({ providedIn: 'root' })
  class FirstGuard {
    canActivate = () => answers[0] as Observable<boolean>;
  }
  @Injectable({ providedIn: 'root' })
  class SecondGuard {
    canActivate = () => answers[1] as Observable<boolean>;
  }

  const createRouter = (...guardAnswers: unknown[]) => {
    // Replaces both entries in place, because the guards refer to this same array.
    answers.splice(0, 2, ...guardAnswers);
    const guards = [{ component: BillsComponent, canActivate: [FirstGuard, SecondGuard] }];
    TestBed.configureTestingModule({ imports: [WidgetRouterModule.forRoot(guards)] });
    return TestBed.inject(WidgetRouter);
  };

  // `NEVER` shows that one refusal ends the wait for the others. `of(1)` refuses, because only an
  // exact `true` allows. `EMPTY` adds no answer, so the other guard decides alone.
  it.each([
    ['all allow it', [of(true), true], true],
    ['one refuses before another has answered', [NEVER, of(false)], false],
    ['one answers neither true nor false', [of(1), true], false],
    ['one ends without an answer', [EMPTY, of(true)], true],
  ])('decides when %s', async (_when, guardAnswers, allowed) => {
    expect(await lastValueFrom(createRouter(...guardAnswers).canActivateWidget(BillsComponent))).toBe(
      allowed,
    );
  });

  it('allows a widget without guards, and passes on the error of a guard', async () => {
    const router = createRouter(
      throwError(() => new Error('rotto')),
      true,
    );
    expect(await lastValueFrom(router.canActivateWidget(FreeComponent))).toBe(true);
    // The error reaches the caller and isn't turned into a refusal.
    await expect(lastValueFrom(router.canActivateWidget(BillsComponent))).rejects.toThrow('rotto');
  });
});
