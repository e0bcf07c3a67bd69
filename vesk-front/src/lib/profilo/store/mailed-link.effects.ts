import { Type, inject } from '@angular/core';
import type { MatDialogConfig } from '@angular/material/dialog';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, of, switchMap, tap } from 'rxjs';
import { ActionClass, ofAction } from '@dalo/store/store-class';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { isRefusal } from '@vesk-common/http/http-utils';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { getFingerprint } from '@vesk-common/session/fingerprint';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';

/** What a mailed link asks for. */
export interface LinkCheck extends Action {
  readonly token: string;
}

interface FailedCheck extends Action {
  /** The check, when the server said nothing to it: the link may be good. */
  readonly unanswered?: LinkCheck;
}

/** What mailed links have in common: the server checks their token, and a dialog tells the outcome. */
export abstract class MailedLinkEffects {
  private readonly actions = inject(Actions);
  private readonly address = inject(AddressCleaner);
  private readonly dialog = inject(LazyDialog);

  protected check<C extends LinkCheck>(
    link: ActionClass<C>,
    fail: new (unanswered?: C) => FailedCheck,
    ask: (token: string, fingerprint: string) => Observable<Action>,
  ) {
    return createEffect(() =>
      this.actions.pipe(
        ofAction(link),
        // At once: wherever the customer goes meanwhile, the history keeps no token.
        tap(() => this.address.cleanHash()),
        switchMap((check) =>
          ask(check.token, getFingerprint()).pipe(
            catchError((failure) => of(new fail(isRefusal(failure) ? undefined : check))),
          ),
        ),
      ),
    );
  }

  protected answer<A extends Action>(outcome: ActionClass<A>, tell: (outcome: A) => void) {
    return createEffect(() => this.actions.pipe(ofAction(outcome), tap(tell)), { dispatch: false });
  }

  protected answerFailure(outcome: ActionClass<FailedCheck>) {
    return this.answer(outcome, ({ unanswered }) =>
      unanswered
        ? this.openNotice(
            () =>
              import('../components/link-non-verificato-modal/link-non-verificato-modal.component').then(
                (m) => m.LinkNonVerificatoModalComponent,
              ),
            unanswered,
          )
        : this.openNotice(() =>
            import('../components/link-non-valido-modal/link-non-valido-modal.component').then(
              (m) => m.LinkNonValidoModalComponent,
            ),
          ),
    );
  }

  protected openNotice(load: () => Promise<Type<unknown>>, data?: unknown): void {
    this.openDialog(load, { ...NOTICE_DIALOG, data });
  }

  protected openDialog(load: () => Promise<Type<unknown>>, config: MatDialogConfig): void {
    void this.dialog.open(load, { ...config, width: '350px' });
  }
}
