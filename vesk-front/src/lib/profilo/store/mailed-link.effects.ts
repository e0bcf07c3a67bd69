import { Type, inject } from '@angular/core';
import type { MatDialogConfig } from '@angular/material/dialog';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, of, switchMap, tap } from 'rxjs';
import { ActionClass, ofAction } from '@dalo/store/store-class';
import { isRefusal } from '@vesk-common/http/http-utils';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { getFingerprint } from '@vesk-common/session/fingerprint';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';

/** What a mailed link asks for. */
export interface LinkCheck extends Action {
  readonly token: string;
  /** A try before this one got no answer. */
  readonly isRepeated?: boolean;
}

export interface FailedCheck extends Action {
  /** The check, when the server said nothing to it: the link may be good. */
  readonly unanswered?: LinkCheck;
  /** Of a link that confirms something: the try before may have done so. */
  readonly mayBeConfirmed?: boolean;
}

/** What mailed links have in common: the server checks their token, and a dialog tells the outcome. */
export abstract class MailedLinkEffects {
  private readonly actions = inject(Actions);
  private readonly address = inject(AddressCleaner);

  protected check<C extends LinkCheck>(
    link: ActionClass<C>,
    fail: new (unanswered?: C, mayBeConfirmed?: boolean) => FailedCheck,
    ask: (token: string, fingerprint: string) => Observable<Action>,
  ) {
    return createEffect(() =>
      this.actions.pipe(
        ofAction(link),
        // At once: wherever the customer goes meanwhile, the history keeps no token.
        tap(() => this.address.cleanHash()),
        switchMap((check) =>
          ask(check.token, getFingerprint()).pipe(
            catchError((failure) =>
              of(isRefusal(failure) ? new fail(undefined, check.isRepeated) : new fail(check)),
            ),
          ),
        ),
      ),
    );
  }

  protected answer<A extends Action>(outcome: ActionClass<A>, tell: (outcome: A) => void) {
    return createEffect(() => this.actions.pipe(ofAction(outcome), tap(tell)), { dispatch: false });
  }

  protected answerFailure(outcome: ActionClass<FailedCheck>) {
    const tellDoubt = this.notice(() =>
      import('../components/link-non-verificato-modal/link-non-verificato-modal.component').then(
        (m) => m.LinkNonVerificatoModalComponent,
      ),
    );
    const tellInvalid = this.notice(() =>
      import('../components/link-non-valido-modal/link-non-valido-modal.component').then(
        (m) => m.LinkNonValidoModalComponent,
      ),
    );
    return this.answer(outcome, (failure) =>
      failure.unanswered || failure.mayBeConfirmed ? tellDoubt(failure) : tellInvalid(),
    );
  }

  /** Made with the effects, so that it is there before a link can fail. */
  protected notice(load: () => Promise<Type<unknown>>, config?: MatDialogConfig): (data?: unknown) => void {
    const open = lazyNotice(load);
    return (data) => void open(data, { ...config, width: '350px' });
  }
}
