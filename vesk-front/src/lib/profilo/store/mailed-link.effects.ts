/*
 * Provides the steps shared by effects for mailed links. `check` turns a link action into the
 * server's question and then into an outcome action; `answer` and `answerFailure` react to such
 * outcomes with a dialog. Subclasses connect these steps through the action classes that they pass
 * in.
 */
import { Type, inject } from '@angular/core';
import type { MatDialogConfig } from '@angular/material/dialog';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, of, switchMap, tap } from 'rxjs';
import { ActionClass, ofAction } from '@dalo/store/store-class';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { MailedLink, injectLinkCheck } from '@vesk-common/mailed-links/mailed-link';

export interface AccountLink extends MailedLink {
  readonly token: string;
}

/**
 * The error comes first and the link's action second; `check` passes both.
 */
export type FailedCheck<C> = new (error?: unknown, failedAction?: C) => Action;

/** Base of the effects for mailed links: the server checks the token, and a dialog shows the outcome. */
export abstract class MailedLinkEffects {
  /**
   * Fields of the base class are set before those of a subclass, so a subclass can create its
   * effects in field initializers.
   */
  private readonly actions = inject(Actions);
  private readonly checkLink = injectLinkCheck();

  protected check<C extends AccountLink>(
    link: ActionClass<C>,
    Failed: FailedCheck<C>,
    ask: (token: string, fingerprint: string) => Observable<Action>,
  ) {
    // A newer link cancels the check of an earlier one. The error is caught inside `switchMap`;
    // caught outside, the first failure would complete the effect and later links would get no
    // answer.
    return createEffect(() =>
      this.actions.pipe(
        ofAction(link),
        switchMap((action) =>
          this.checkLink(ask(action.token, getFingerprint())).pipe(
            catchError((failure) => of(new Failed(failure, action))),
          ),
        ),
      ),
    );
  }

  protected answer<A extends Action>(outcome: ActionClass<A>, tell: (outcome: A) => void) {
    // Without `dispatch: false` the effect would dispatch the same outcome again and trigger
    // itself endlessly.
    return createEffect(() => this.actions.pipe(ofAction(outcome), tap(tell)), { dispatch: false });
  }

  protected answerFailure(outcome: ActionClass) {
    const tell = this.notice(() =>
      import('../components/link-non-valido-modal/link-non-valido-modal.component').then(
        (m) => m.LinkNonValidoModalComponent,
      ),
    );
    // The dialog receives the failure action itself as its data.
    return this.answer(outcome, tell);
  }

  /** Call this when the effects are created, because the dialog must load before the connection can fail. */
  protected notice(load: () => Promise<Type<unknown>>, config?: MatDialogConfig): (data?: unknown) => void {
    const open = lazyNotice(load);
    // The width follows the spread, so `config` can't change it. The result of `open` is
    // discarded, so nothing waits for the dialog.
    return (data) => void open(data, { ...config, width: '350px' });
  }
}
