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
  share,
  take,
  takeUntil,
  throwIfEmpty,
} from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- it is made here
import { staysOpen } from '@qor/dialog/stays-open';
import { isRefusal } from '../http/http-utils';

/** `refused`: the server has refused it. `unanswered`: it is unknown whether the server has got it. */
type SendState = 'idle' | 'running' | 'done' | 'refused' | 'unanswered';

/** How the answer of a call is read, and what happens after it. */
export interface SendOptions<A> {
  /** Names the record if a component sends several. An unknown outcome concerns only the record with this name. */
  subject?: unknown;
  /** Whether an answer means success. Null and undefined count as no answer. By default every answer means success. */
  accepts?: (answer: A) => boolean | null | undefined;
  done?: (answer: A) => void;
  /**
   * Returns true if the fields of the form show the refusal. The form is then open again, without a further message.
   */
  refused?: (refusal: HttpErrorResponse) => boolean | void;
  /** Called if no answer came. The server may have got it, so data that it changes should be loaded again. */
  unanswered?: () => void;
  /**
   * Called if no answer came: looks on the server for what was sent, and gives the answer that is missing, or nothing.
   */
  find?: () => Observable<A | null | undefined>;
}

/**
 * Sends something for a component, in a field of it: `new Sending()`. While it runs, no second call starts, the dialog
 * around the component can't be closed, and a step back does nothing. It ends with the first answer. `zel-send-state`
 * shows a failure. If the component is destroyed before the answer, the call still runs to its end, but `done`, `refused`
 * and `unanswered` aren't called. So a step that is always needed after the answer belongs into the call.
 */
export class Sending {
  private readonly current = signal<SendState>('idle');
  private readonly outcomeUnknown = signal(false);
  private readonly dialog = inject(MatDialogRef, { optional: true });
  private readonly component = inject(DestroyRef);
  private readonly cancelled = new Subject<void>();
  private subject: unknown;

  readonly state = this.current.asReadonly();
  readonly isRunning = computed(() => this.current() === 'running');
  readonly hasFailed = computed(() => ['refused', 'unanswered'].includes(this.current()));
  /**
   * True after a call without an answer, until one succeeds. The server may have got it, even if it refuses the next
   * call.
   */
  readonly isOutcomeUnknown = this.outcomeUnknown.asReadonly();

  /** If `blocksLeaving` is false, the customer can leave dialog and page during the call. */
  constructor(private readonly options: { blocksLeaving?: boolean } = {}) {}

  /**
   * Sends at once, without a subscriber. The returned stream completes when the call has ended, so that a form can stay
   * locked until then.
   */
  run<A>(
    call: Observable<A>,
    { subject, accepts, done, refused, unanswered, find }: SendOptions<A> = {},
  ): Observable<never> {
    if (this.isRunning()) {
      return EMPTY;
    }
    if (subject !== this.subject) {
      this.outcomeUnknown.set(false);
    }
    this.subject = subject;
    const ended = new Subject<never>();
    this.current.set('running');
    call
      .pipe(
        take(1),
        throwIfEmpty(),
        map((answer) => (accepts ? checkAnswer(answer, accepts(answer)) : answer)),
        catchError((failure) => this.findSent(failure, find)),
        takeUntil(this.cancelled),
        // The call isn't cancelled when the component is destroyed.
        share({ resetOnRefCountZero: false }),
        this.options.blocksLeaving === false ? identity : staysOpen(this.dialog),
        takeUntilDestroyed(this.component),
        finalize(() => ended.complete()),
      )
      .subscribe({
        next: (answer) => {
          this.outcomeUnknown.set(false);
          this.current.set('done');
          done?.(answer);
        },
        error: (failure) => {
          if (isRefusal(failure)) {
            const isShown = refused?.(failure);
            this.current.set(isShown ? 'idle' : this.outcomeUnknown() ? 'unanswered' : 'refused');
          } else {
            this.outcomeUnknown.set(true);
            this.current.set('unanswered');
            unanswered?.();
          }
        },
      });
    return ended;
  }

  /** Stops waiting for the answer. The server may still get what was sent. */
  cancel(): void {
    if (this.isRunning()) {
      this.outcomeUnknown.set(true);
      this.current.set('idle');
      this.cancelled.next();
    }
  }

  /** Opens the form again after a failure. */
  reopen(): void {
    this.current.update((state) => (state === 'running' ? state : 'idle'));
  }

  /** Also forgets an unknown outcome, because something else is sent next. */
  forget(): void {
    this.outcomeUnknown.set(false);
    this.reopen();
  }

  /** Also looks after a refusal if an earlier call got no answer, because the server may refuse what it already has. */
  private findSent<A>(failure: unknown, find: SendOptions<A>['find']): Observable<A> {
    const found = find && (this.outcomeUnknown() || !isRefusal(failure)) ? find() : of(null);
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

/** Turns an answer that isn't a success into a failure of the call. */
function checkAnswer<A>(answer: A, verdict: boolean | null | undefined): A {
  if (!verdict) {
    throw new HttpErrorResponse({ status: verdict === false ? 400 : 0, error: answer });
  }
  return answer;
}
