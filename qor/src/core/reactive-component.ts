import { ChangeDetectorRef, DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription } from 'rxjs';

/**
 * Base of widgets, dialogs and services that follow streams for as long as they live. What a template
 * reads should be a signal; a plain field changed in a handler is drawn too, since every value marks the view.
 */
@Directive()
export abstract class ReactiveComponent {
  private readonly cdr = inject(ChangeDetectorRef, { optional: true });
  private readonly destroyRef = inject(DestroyRef);

  subscribe<T>(
    stream: Observable<T>,
    next?: (value: T) => void,
    error?: (failure: unknown) => void,
  ): Subscription {
    const drawn =
      <V>(handler: (value: V) => void) =>
      (value: V) => {
        handler(value);
        this.cdr?.markForCheck();
      };
    return stream
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({ next: next && drawn(next), error: error && drawn(error) });
  }
}
