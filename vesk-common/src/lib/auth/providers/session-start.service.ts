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
import { getAuth } from '@vesk-common/auth/store-keys';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { findReturnPage } from '../return-page';
import { ChangeAnagrafica, LoginSuccess, Logout, SetFingerprint } from '../store/auth.actions';
import { AnagraficaInfo, TokenReply, UserInfo, UserInfoReply } from '../auth.models';

/** A user whom the server has accepted, with the tokens. */
interface NewSession extends UserInfoReply {
  tokens: TokenReply;
}

interface SignInOptions {
  /** True when the customer has signed in on this page. A link must ask first, because anybody can write one. */
  isChosen?: boolean;
  /** Tells whether a user or a customer record has the tags that the sign-in asks for. */
  passes?: (record: AnagraficaInfo | UserInfo) => boolean;
  isAdmin?: boolean;
  /** True when the tokens come from a link or an identity provider, not from a password. */
  isSso?: boolean;
  /** Runs the calls to the server, and tells the customer that they take long. */
  asking?: <T>(calls: Observable<T>) => Observable<T>;
}

/** All ways to sign in, once they have their tokens: by password, link or identity provider. */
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
   * Signs in the user of the tokens that a call brings. Emits false when the customer didn't want that account. A
   * session that is open before stays as it is until the new one is stored.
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
    );
    return (options.asking ?? identity)(session$).pipe(
      switchMap((session) =>
        this.isWanted(session.userInfo, options).pipe(
          tap((isWanted) => {
            if (isWanted) {
              this.clearOtherCustomer(session.userInfo);
              this.begin(session, fingerprint, options);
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

  /** A link asks, unless its user is signed in already, or the page is in a frame of the retailer's own site. */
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
      this.store.dispatch(new Logout(isAdmin, true));
    }
  }

  /** Stores the session. The app then starts anew (`SessionChangeEffects`). */
  private begin(session: NewSession, fingerprint: string, options: SignInOptions): void {
    const { userInfo, anagrafiche, tokens } = session;
    const { passes, isAdmin, isSso = false } = options;
    this.store.dispatch(new SetFingerprint(fingerprint));
    this.authHttp.applyToken(tokens.access_token, tokens.refresh_token);
    const record = defaultAnagrafica(session, passes);
    const before = this.auth().anagrafica?.idAnagrafica;
    const next = record ?? userInfo.idAnagrafica;
    if (before && before !== next) {
      // Forgets what was selected for the record before.
      this.store.dispatch(new ChangeAnagrafica(next));
    }
    this.store.dispatch(new LoginSuccess(userInfo, anagrafiche, record, isAdmin, isSso));
  }
}

/** The server may refuse a sign-in with the status of a success, and `errors` in the answer. */
function tokensOf({ data, errors }: VeskResponse<TokenReply, object>): TokenReply {
  if (errors) {
    throw new HttpErrorResponse({ status: 400, error: { errors } });
  }
  if (!data?.access_token) {
    throw new Error('The sign-in brought no tokens.');
  }
  return data;
}

function checkTags(session: NewSession, { passes, isAdmin }: SignInOptions): NewSession {
  if (passes && !isAdmin && !(passes(session.userInfo) && session.anagrafiche.some(passes))) {
    throw new HttpErrorResponse({ status: 400, error: { errors: { missingMandatoryStickers: true } } });
  }
  return session;
}

/**
 * The customer record to begin with, or null for the user's own. It is the first of these that passes: the record that
 * the user acted for when the session ran out, their own, any other.
 */
function defaultAnagrafica(
  { userInfo, anagrafiche }: UserInfoReply,
  passes: SignInOptions['passes'] = () => true,
): number | null {
  const own = userInfo.idAnagrafica;
  const passing = anagrafiche.filter(passes).map(({ idAnagrafica }) => idAnagrafica);
  const wanted = [findReturnPage(userInfo)?.idAnagrafica, own, passing[0]];
  const first = wanted.find((id) => id && passing.includes(id));
  return first && first !== own ? first : null;
}
