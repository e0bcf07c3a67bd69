import { Injectable, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, of, switchMap } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { isRefusal } from '@vesk-common/http/http-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getFingerprint } from '@vesk-common/session/fingerprint';
import { HttpService } from '@vesk-common/http/http.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { getAuth } from '@vesk-common/session/store-keys';
import { DropLinkLogin, Impersonate, LoginFailure, SharedLogin } from '../store/auth.actions';
import { readLoginErrors } from '../store/sign-in';
import { SessionStart } from './session-start.service';

/**
 * Signs in with a token that an operator or another front end hands over in a link. Anybody can write such a link, with
 * a token of their own.
 */
@Injectable({ providedIn: 'root' })
export class LinkSignIn {
  private readonly http = inject(HttpService);
  private readonly tell = lazyNotice(() =>
    import('@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component').then(
      (m) => m.ErrorFeedbackDialogComponent,
    ),
  );
  private readonly start = inject(SessionStart);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly auth = inject(Store).selectSignal(getAuth);

  /** Ends with what follows when nobody is signed in by the link. */
  run(action: Impersonate | SharedLogin): Observable<Action> {
    return this.signIn(action).pipe(catchError((failure) => of(this.tellFailure(failure))));
  }

  private signIn({ type, token }: Impersonate | SharedLogin): Observable<Action> {
    // The token refresh repeats the fingerprint that the sign-in sent, not the one of the link.
    const fingerprint = getFingerprint();
    const url = type === Impersonate.type ? $api`impersonate` : $api`shared-login`;
    return this.start
      .signIn(this.http.post(url, { token, fingerprint }), fingerprint, { isSso: true })
      .pipe(switchMap((isWanted) => (isWanted ? EMPTY : of(new DropLinkLogin()))));
  }

  private tellFailure(failure: unknown): Action {
    if (!this.auth().user && this.appConfig.isMobileApp) {
      // The login page tells of it.
      return new LoginFailure(readLoginErrors(failure));
    }
    const message = isRefusal(failure)
      ? 'Il link non è valido o è scaduto.'
      : 'Sembra ci siano problemi di connessione al server';
    void this.tell({ header: 'Accesso non riuscito', message });
    return new DropLinkLogin();
  }
}
