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

  const ask = (...given: unknown[]) => {
    answers.splice(0, 2, ...given);
    const guards = [{ component: BillsComponent, canActivate: [FirstGuard, SecondGuard] }];
    TestBed.configureTestingModule({ imports: [WidgetRouterModule.forRoot(guards)] });
    return TestBed.inject(WidgetRouter);
  };

  it.each([
    ['all allow it', [of(true), true], true],
    ['one refuses, whatever the others still wait for', [NEVER, of(false)], false],
    ['one answers something else', [of(1), true], false],
    ['one has nothing to say', [EMPTY, of(true)], true],
  ])('decides when %s', async (_when, given, allowed) => {
    expect(await lastValueFrom(ask(...given).canActivateWidget(BillsComponent))).toBe(allowed);
  });

  it('lets a widget without guards through, and hands on what breaks', async () => {
    const router = ask(
      throwError(() => new Error('rotto')),
      true,
    );
    expect(await lastValueFrom(router.canActivateWidget(FreeComponent))).toBe(true);
    await expect(lastValueFrom(router.canActivateWidget(BillsComponent))).rejects.toThrow('rotto');
  });
});
