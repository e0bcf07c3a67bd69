import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { MonoTypeOperatorFunction, Observable, defer, from, identity, map, of, switchMap } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { findAwaited } from '@vesk-common/session/left-page';
import { SESSION, oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { FK_AuthFeature, getAuth } from '@vesk-common/session/store-keys';
import { readStoredSlice } from '@vesk-common/storage/browser-storage';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { ChangeAnagrafica, LoginSuccess, Logout, SetFingerprint } from '../store/auth.actions';
import { AnagraficaInfo, AuthState, TokenReply, UserInfo, UserInfoReply } from '../../session/auth.models';

/** Somebody whom the server lets in. */
interface NewSession extends UserInfoReply {
  tokens: TokenReply;
  /** The one that the sign-in has sent. */
  fingerprint: string;
}

interface SignInOptions {
  /** Somebody has asked for it here. Anybody else may have written a link, with tokens of their own. */
  isChosen?: boolean;
  /** Whether a user, and a record to begin with, may be signed in. */
  passes?: (record: AnagraficaInfo | UserInfo) => boolean;
  isAdmin?: boolean;
  /** The session comes from a token that another system vouches for. */
  isSso?: boolean;
  /** What else happens while the server is asked. */
  asking?: MonoTypeOperatorFunction<NewSession>;
}

/** What all ways to sign in have in common. Somebody may be signed in already. */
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
   * Signs in whom the tokens belong to that a call brings, and tells whether they wanted it. Until then whoever is
   * signed in stays so.
   */
  signIn(
    call: Observable<VeskResponse<TokenReply, object>>,
    fingerprint: string,
    options: SignInOptions,
  ): Observable<boolean> {
    return call.pipe(
      map(tokensOf),
      switchMap((tokens) => {
        const headers = { Authorization: `Bearer ${tokens.access_token}` };
        return this.http
          .get<UserInfoReply | null>($api`user/info`, { headers })
          .pipe(map((reply) => ({ ...checked(reply, options), tokens, fingerprint })));
      }),
      options.asking ?? identity,
      switchMap((session) =>
        (options.isChosen ? of(true) : this.isWanted(session.userInfo)).pipe(
          switchMap((isWanted) => (isWanted ? this.begin(session, options) : of(false))),
        ),
      ),
    );
  }

  /** Nobody becomes somebody unasked, but who they are already, or in a frame of the retailer's own site. */
  private isWanted({ username }: UserInfo): Observable<boolean> {
    return this.auth().user?.username === username || this.trustedOrigins.includes(this.page.embedder)
      ? of(true)
      : from(this.askWhetherWanted(username)).pipe(
          switchMap((dialog) => dialog.afterClosed()),
          map(Boolean),
        );
  }

  private begin(session: NewSession, options: SignInOptions): Observable<boolean> {
    return oneTabAtATime(
      SESSION,
      defer(() => {
        this.replaceSession(session, options);
        return of(true);
      }),
    );
  }

  /** Whoever is signed in as somebody else stays so until now, and leaves nothing behind. */
  private replaceSession(session: NewSession, { passes, isAdmin, isSso = false }: SignInOptions): void {
    const { userInfo, anagrafiche, tokens, fingerprint } = session;
    // Another tab may have signed somebody in meanwhile.
    const users = [this.auth().user, readStoredSlice<AuthState>(FK_AuthFeature)?.user];
    if (users.some((user) => user && user.username !== userInfo.username)) {
      this.store.dispatch(new Logout(this.auth().isAdmin, true));
    }
    this.store.dispatch(new SetFingerprint(fingerprint));
    this.authHttp.applyToken(tokens.access_token, tokens.refresh_token);
    const record = defaultAnagrafica(session, passes);
    const before = this.auth().anagrafica?.idAnagrafica;
    const next = record ?? userInfo.idAnagrafica;
    if (before && before !== next) {
      this.store.dispatch(new ChangeAnagrafica(next));
    }
    this.store.dispatch(new LoginSuccess(userInfo, anagrafiche, record, isAdmin, isSso));
  }
}

/** A refusal may come with the status of a success. */
function tokensOf({ data, errors }: VeskResponse<TokenReply, object>): TokenReply {
  if (errors) {
    throw new HttpErrorResponse({ status: 400, error: { errors } });
  }
  if (!data?.access_token) {
    throw new Error('The sign-in brought no tokens.');
  }
  return data;
}

function checked(session: UserInfoReply | null, { passes, isAdmin }: SignInOptions): UserInfoReply {
  if (!session?.userInfo || !session.anagrafiche) {
    throw new Error('The session has no user.');
  }
  const anagrafiche = session.anagrafiche.filter(Boolean);
  if (passes && !isAdmin && !(passes(session.userInfo) && anagrafiche.some(passes))) {
    throw new HttpErrorResponse({ status: 400, error: { errors: { missingMandatoryStickers: true } } });
  }
  return { ...session, anagrafiche };
}

/**
 * The record to begin with when it can't be the user's own: the one that they acted for when their session ran out, or
 * the first that passes. Without it, somebody who only acts for others would have no record, and no page would let them
 * in.
 */
function defaultAnagrafica(
  { userInfo, anagrafiche }: UserInfoReply,
  passes: SignInOptions['passes'] = () => true,
): number | null {
  const own = userInfo.idAnagrafica;
  const passing = anagrafiche.filter(passes).map(({ idAnagrafica }) => idAnagrafica);
  const wanted = [findAwaited(userInfo)?.idAnagrafica, own, passing[0]];
  const first = wanted.find((id) => id && passing.includes(id));
  return first && first !== own ? first : null;
}
