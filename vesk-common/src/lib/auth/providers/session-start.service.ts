import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, from, identity, map, of, switchMap, tap } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { findReturnPage } from '../return-page';
import { ChangeAnagrafica, LoginSuccess, Logout, SetFingerprint } from '../store/auth.actions';
import { AnagraficaInfo, TokenReply, UserInfo, UserInfoReply } from '../auth.models';

/** A user whom the server has accepted, with the tokens. */
interface NewSession extends UserInfoReply {
  tokens: TokenReply;
}

interface SignInOptions {
  /** True when the customer started the sign-in on this page; false for a link. */
  isChosen?: boolean;
  /** Tells whether a user or a customer record has the tags that the sign-in asks for. */
  hasTags?: (record: AnagraficaInfo | UserInfo) => boolean;
  isAdmin?: boolean;
  /** True when the tokens come from a link or an identity provider, not from a password. */
  isSso?: boolean;
  /** Runs the calls to the server, and shows a dialog while they take long. */
  showWait?: <T>(calls: Observable<T>) => Observable<T>;
}

/** Signs a user in once a password, a link or an identity provider has brought tokens. */
@Injectable({ providedIn: 'root' })
export class SessionStart {
  private readonly store = inject(Store);
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly page = inject(PageLocation);
  private readonly trustedOrigins = inject(APP_CONFIG).trustedOrigins ?? [];
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly askWhetherWanted = lazyNotice(() =>
    import('../components/other-account-dialog.component').then((m) => m.OtherAccountDialogComponent),
  );

  /**
   * Signs in the user of the tokens that `call` returns. Emits false when the customer refused that account. An earlier
   * session stays open until the new one is stored.
   */
  signIn(
    call: Observable<VeskResponse<TokenReply, object>>,
    fingerprint: string,
    options: SignInOptions,
  ): Observable<boolean> {
    const session$ = call.pipe(
      map(tokensOf),
      switchMap((tokens) => this.readUser(tokens)),
      map((session) => checkTags(session, options)),
      tap(() => options.isAdmin || checkStorage()),
    );
    return (options.showWait ?? identity)(session$).pipe(
      switchMap((session) =>
        this.isWanted(session.userInfo, options).pipe(
          tap((isWanted) => {
            if (isWanted) {
              this.clearOtherCustomer(session.userInfo);
              this.storeSession(session, fingerprint, options);
            }
          }),
        ),
      ),
    );
  }

  private readUser(tokens: TokenReply): Observable<NewSession> {
    const headers = { Authorization: `Bearer ${tokens.access_token}` };
    return this.http.get<UserInfoReply | null>($api`user/info`, { headers }).pipe(
      map((reply) => {
        if (!reply?.userInfo || !reply.anagrafiche) {
          throw new Error('The session has no user.');
        }
        return { ...reply, anagrafiche: reply.anagrafiche.filter(Boolean), tokens };
      }),
    );
  }

  /**
   * Asks the customer, because anybody can write a link. Doesn't ask for the account that is signed in already, nor in a
   * frame of the retailer's own site.
   */
  private isWanted({ username }: UserInfo, { isChosen }: SignInOptions): Observable<boolean> {
    const isSafe =
      isChosen || this.auth().user?.username === username || this.trustedOrigins.includes(this.page.embedder);
    return isSafe
      ? of(true)
      : from(this.askWhetherWanted(username)).pipe(
          switchMap((dialog) => dialog.afterClosed()),
          map(Boolean),
        );
  }

  private clearOtherCustomer({ username }: UserInfo): void {
    const { user, isAdmin } = this.auth();
    if (user && user.username !== username) {
      this.store.dispatch(Logout.beforeSignIn(isAdmin));
    }
  }

  /**
   * Several changes of session may be dispatched in a row: a sign-out of another customer, a change of record, the
   * sign-in. The reducers need each of them, and `SessionChangeEffects` starts the app anew only for the last one.
   */
  private storeSession(session: NewSession, fingerprint: string, options: SignInOptions): void {
    const { userInfo, anagrafiche, tokens } = session;
    const { hasTags, isAdmin, isSso = false } = options;
    this.store.dispatch(new SetFingerprint(fingerprint));
    this.authHttp.applyToken(tokens.access_token, tokens.refresh_token);
    const record = defaultAnagrafica(session, hasTags);
    const before = this.auth().anagrafica?.idAnagrafica;
    const next = record ?? userInfo.idAnagrafica;
    if (before && before !== next) {
      // Deletes the selections of the earlier record.
      this.store.dispatch(new ChangeAnagrafica(next));
    }
    this.store.dispatch(new LoginSuccess(userInfo, anagrafiche, record, isAdmin, isSso));
  }
}

function tokensOf({ data }: VeskResponse<TokenReply, object>): TokenReply {
  if (!data?.access_token) {
    throw new Error('The sign-in brought no tokens.');
  }
  return data;
}

/** Also refuses a user without customer records, because the app could show nothing. */
function checkTags(session: NewSession, { hasTags = () => true, isAdmin }: SignInOptions): NewSession {
  if (!isAdmin && !(hasTags(session.userInfo) && session.anagrafiche.some(hasTags))) {
    throw new HttpErrorResponse({ status: 400, error: { errors: { missingMandatoryStickers: true } } });
  }
  return session;
}

/**
 * Refuses the sign-in if the browser stores nothing, because the page then loads anew and reads the session from storage.
 * An operator's page doesn't load anew.
 */
function checkStorage(): void {
  if (!deviceStorage.isAllowed()) {
    throw new HttpErrorResponse({ status: 400, error: { errors: { storageBlocked: true } } });
  }
}

/**
 * The customer record to begin with, or null for the user's own. It is the first of these that passes: the record that
 * the user acted for when the session ran out, their own, any other.
 */
function defaultAnagrafica(
  { userInfo, anagrafiche }: UserInfoReply,
  hasTags: SignInOptions['hasTags'] = () => true,
): number | null {
  const own = userInfo.idAnagrafica;
  const passing = anagrafiche.filter(hasTags).map(({ idAnagrafica }) => idAnagrafica);
  const wanted = [findReturnPage(userInfo)?.idAnagrafica, own, passing[0]];
  const first = wanted.find((id) => id && passing.includes(id));
  return first && first !== own ? first : null;
}
