import { ChangeDetectorRef, DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription } from 'rxjs';

/**
 * Base of components and services that subscribe to streams until they are destroyed. Templates should read signals. A
 * plain field works too if a handler of `subscribe` changes it, because each value marks the view for a check.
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
