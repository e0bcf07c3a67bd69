import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import {
  EMPTY,
  Observable,
  Subject,
  catchError,
  finalize,
  identity,
  map,
  of,
  take,
  takeUntil,
  throwIfEmpty,
} from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- it is made here
import { staysOpen } from '@qor/dialog/stays-open';
import { isRefusal } from '../http/http-utils';

/** `refused`: the server has said no. `unanswered`: nobody knows whether it has what was sent. */
type SendState = 'idle' | 'running' | 'done' | 'refused' | 'unanswered';

/** What follows from the answer. */
export interface Outcome<A> {
  /** Where one component sends for several: what nobody knows of one says nothing of the next. */
  about?: unknown;
  /** Whether an answer says yes. One that doesn't say is as good as none. Without this every answer is a yes. */
  accepts?: (answer: A) => boolean | null | undefined;
  done?: (answer: A) => void;
  /** Returns true when the fields on the screen tell of it: the form is open again, and nothing else is said. */
  refused?: (refusal: HttpErrorResponse) => boolean | void;
  /** The server may have it: what shows how it was before should ask again. */
  unanswered?: () => void;
  /** Looks for what was sent, where no answer came: what the server would have said, or nothing. */
  find?: () => Observable<A | null | undefined>;
}

/**
 * How a component sends something: a field of it, `new Sending()`. While it runs nothing else starts, the dialog around
 * the component stays open, and a step back stays on the page. It ends with the first answer or with its component.
 * `zel-send-state` tells of a failure.
 */
export class Sending {
  private readonly current = signal<SendState>('idle');
  private readonly doubt = signal(false);
  private readonly dialog = inject(MatDialogRef, { optional: true });
  private readonly component = inject(DestroyRef);
  private readonly cancelled = new Subject<void>();
  private about: unknown;

  readonly state = this.current.asReadonly();
  readonly isRunning = computed(() => this.current() === 'running');
  readonly hasFailed = computed(() => ['refused', 'unanswered'].includes(this.current()));
  /** A try got no answer, and none since was done: the server may have it, whatever it refuses now. */
  readonly isUnsure = this.doubt.asReadonly();

  /** With `holds` false, dialog and page can be left meanwhile: for what nobody loses by leaving. */
  constructor(private readonly options: { holds?: boolean } = {}) {}

  /** Sends at once, whoever listens. What it returns ends with it, for the form that stays closed meanwhile. */
  run<A>(
    call: Observable<A>,
    { about, accepts, done, refused, unanswered, find }: Outcome<A> = {},
  ): Observable<never> {
    if (this.isRunning()) {
      return EMPTY;
    }
    if (about !== this.about) {
      this.doubt.set(false);
    }
    this.about = about;
    const over = new Subject<never>();
    this.current.set('running');
    call
      .pipe(
        take(1),
        throwIfEmpty(),
        map((answer) => (accepts ? accepted(answer, accepts(answer)) : answer)),
        catchError((failure) => this.look(failure, find)),
        this.options.holds === false ? identity : staysOpen(this.dialog),
        takeUntil(this.cancelled),
        takeUntilDestroyed(this.component),
        finalize(() => over.complete()),
      )
      .subscribe({
        next: (answer) => {
          this.doubt.set(false);
          this.current.set('done');
          done?.(answer);
        },
        error: (failure) => {
          if (isRefusal(failure)) {
            const isTold = refused?.(failure);
            this.current.set(isTold ? 'idle' : this.doubt() ? 'unanswered' : 'refused');
          } else {
            this.doubt.set(true);
            this.current.set('unanswered');
            unanswered?.();
          }
        },
      });
    return over;
  }

  /** For who no longer waits. The server may have it all the same. */
  cancel(): void {
    if (this.isRunning()) {
      this.doubt.set(true);
      this.current.set('idle');
      this.cancelled.next();
    }
  }

  /** Back to what was to be sent. */
  reopen(): void {
    this.current.update((state) => (state === 'running' ? state : 'idle'));
  }

  /** Something else is to be sent from now on. */
  forget(): void {
    this.doubt.set(false);
    this.reopen();
  }

  /** What a try without an answer has left on the server may be why the next one is refused. */
  private look<A>(failure: unknown, find: Outcome<A>['find']): Observable<A> {
    const found = find && (this.doubt() || !isRefusal(failure)) ? find() : of(null);
    return found.pipe(
      take(1),
      catchError(() => of(null)),
      map((answer) => {
        if (answer === null || answer === undefined) {
          throw failure;
        }
        return answer;
      }),
    );
  }
}

/** An answer that says no is a refusal like any other. */
function accepted<A>(answer: A, verdict: boolean | null | undefined): A {
  if (!verdict) {
    throw new HttpErrorResponse({ status: verdict === false ? 400 : 0, error: answer });
  }
  return answer;
}
