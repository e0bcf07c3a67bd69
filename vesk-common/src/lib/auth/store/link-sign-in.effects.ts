/*
 * Exchanges the token of a link for a session and starts that session, asking first where it would
 * replace somebody. The order matters: the token leaves the address, the server exchanges it for
 * tokens, the user is read with them, and only then is it known whose account it is and whether to
 * ask. Until the answer is yes, the tokens exist only inside the stream and the open session is
 * untouched. Each way out other than Logout ends in SessionStart, DropLinkLogin or LoginFailure.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable, catchError, from, map, of, switchMap, takeUntil, tap, timeout } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { isRefusal } from '@vesk-common/http/http-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AddressCleaner } from '@vesk-common/utils/address-cleaner.service';
import { getFingerprint } from '@vesk-common/utils/fingerprint';
import { HttpService } from '@vesk-common/utils/http.service';
import { LazyDialog } from '@vesk-common/utils/lazy-dialog.service';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { getAuth } from '@vesk-common/utils/store-keys';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { SessionStart } from '../providers/session-start.service';
import { DropLinkLogin, Impersonate, LoginFailure, Logout, SharedLogin } from './auth.actions';
import { TokenReply, UserInfo } from './auth.models';
import { LONGEST_WAIT, exchangedSession, readLoginErrors, readSession, tokensOf } from './sign-in';

/**
 * Signs in with a token that an operator or another front end hands over in a link. Anybody can write such a link, with
 * a token of their own.
 */
@Injectable()
export class LinkSignInEffects {
  private readonly actions = inject(Actions);
  private readonly store = inject(Store);
  private readonly http = inject(HttpService);
  private readonly address = inject(AddressCleaner);
  private readonly page = inject(PageLocation);
  private readonly dialog = inject(LazyDialog);
  private readonly start = inject(SessionStart);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly auth = this.store.selectSignal(getAuth);

  /**
   * The steps dispatch to the store themselves and the stream carries no actions, hence `dispatch:
   * false`. Errors are caught per link, so that the next link still works, and a newer link or a
   * Logout cancels the running one.
   */
  readonly singlesignon$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<Impersonate | SharedLogin>(Impersonate, SharedLogin),
        // At once: wherever the customer goes meanwhile, the history keeps no token.
        tap(() => this.address.cleanHash()),
        switchMap((action) =>
          this.signIn(action).pipe(
            catchError((failure) => of(this.tellFailure(failure))),
            takeUntil(this.actions.pipe(ofAction(Logout))),
          ),
        ),
      ),
    { dispatch: false },
  );

  private signIn({ type, token }: Impersonate | SharedLogin): Observable<void> {
    // The token refresh repeats the fingerprint that the sign-in sent, not the one of the link.
    const fingerprint = getFingerprint();
    const url = type === Impersonate.type ? $api`impersonate` : $api`shared-login`;
    // The timeout covers both requests together but sits before the question to the customer, who
    // may take longer to answer. The tokens travel along with the session, because `begin` needs
    // both.
    return this.http.post<VeskResponse<TokenReply>>(url, { token, fingerprint }).pipe(
      map(tokensOf),
      switchMap((tokens) => readSession(this.http, tokens).pipe(map((session) => ({ session, tokens })))),
      timeout(LONGEST_WAIT),
      switchMap(({ session, tokens }) =>
        this.isWanted(session.userInfo).pipe(
          map((isWanted) =>
            isWanted
              ? this.start.begin(exchangedSession(session), tokens, fingerprint)
              : this.store.dispatch(new DropLinkLogin()),
          ),
        ),
      ),
    );
  }

  /** Nobody becomes somebody else unasked, but in a frame of the retailer's own site. */
  private isWanted(user: UserInfo): Observable<boolean> {
    // Without configured origins the list is empty, so any replacement has to be confirmed.
    const { trustedOrigins = [] } = this.appConfig;
    // No question is needed if nobody would be replaced. The embedding page counts only if its
    // origin equals an entry of the list exactly.
    if (!this.start.replacesSomebody(user) || trustedOrigins.includes(this.page.embedder)) {
      return of(true);
    }
    const load = () =>
      import('../components/other-account-dialog.component').then((m) => m.OtherAccountDialogComponent);
    // The dialog names the account from the link. Closing it without a result counts as no, since
    // `Boolean` turns undefined into false, and the attempt is then dropped.
    return from(this.dialog.open(load, { ...NOTICE_DIALOG, data: user.username })).pipe(
      switchMap((dialog) => dialog.afterClosed()),
      map(Boolean),
    );
  }

  private tellFailure(failure: unknown): void {
    // Reads the session at the time of the failure. Without a user in the mobile app, any failure
    // goes to the login page, whether the server refused or could not be reached.
    if (!this.auth().user && this.appConfig.isMobileApp) {
      // The login page tells of it.
      return this.store.dispatch(new LoginFailure(readLoginErrors(failure)));
    }
    // Dispatched before the dialog opens, so that the state stops pending without waiting for the
    // customer.
    this.store.dispatch(new DropLinkLogin());
    // A refusal is blamed on the link itself, anything else on the connection.
    const message = isRefusal(failure)
      ? 'Il link non è valido o è scaduto.'
      : 'Sembra ci siano problemi di connessione al server';
    void this.dialog.open(
      () =>
        import('@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component').then(
          (m) => m.ErrorFeedbackDialogComponent,
        ),
      { ...NOTICE_DIALOG, data: { header: 'Accesso non riuscito', message } },
    );
  }
}
