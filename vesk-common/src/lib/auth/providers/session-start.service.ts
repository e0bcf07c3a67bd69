import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, from, map, of, switchMap } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { getAuth } from '@vesk-common/session/store-keys';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { LoginSuccess, Logout, SetFingerprint } from '../store/auth.actions';
import { AnagraficaInfo, TokenReply, UserInfo, UserInfoReply } from '../../session/auth.models';

/** Somebody whom the server lets in. */
interface NewSession extends UserInfoReply {
  tokens: TokenReply;
  /** The one that the sign-in has sent. */
  fingerprint: string;
}

interface SessionOptions {
  /** Whether a record may be the one to begin with. */
  passes?: (record: AnagraficaInfo) => boolean;
  isAdmin?: boolean;
  /** The session comes from a token that another system vouches for. */
  isSso?: boolean;
}

/** What all ways to sign in have in common. Somebody may be signed in already. */
@Injectable({ providedIn: 'root' })
export class SessionStart {
  private readonly store = inject(Store);
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly page = inject(PageLocation);
  private readonly askWhetherWanted = lazyNotice(() =>
    import('../components/other-account-dialog.component').then((m) => m.OtherAccountDialogComponent),
  );
  private readonly trustedOrigins = inject(APP_CONFIG).trustedOrigins ?? [];
  private readonly auth = this.store.selectSignal(getAuth);

  /** Asks whose tokens a sign-in has brought, and leaves alone who is signed in. */
  read(signIn: Observable<VeskResponse<TokenReply, object>>, fingerprint: string): Observable<NewSession> {
    return signIn.pipe(
      map(tokensOf),
      switchMap((tokens) => {
        const headers = { Authorization: `Bearer ${tokens.access_token}` };
        return this.http
          .get<UserInfoReply | null>($api`user/info`, { headers })
          .pipe(map((reply) => ({ ...checked(reply), tokens, fingerprint })));
      }),
    );
  }

  /**
   * Whether somebody wants to be whom a sign-in names that they may not have begun. Nobody becomes somebody else
   * unasked, but in a frame of the retailer's own site.
   */
  isWanted(user: UserInfo): Observable<boolean> {
    if (!this.replacesSomebody(user) || this.trustedOrigins.includes(this.page.embedder)) {
      return of(true);
    }
    return from(this.askWhetherWanted(user.username)).pipe(
      switchMap((dialog) => dialog.afterClosed()),
      map(Boolean),
    );
  }

  /** Whoever is signed in as somebody else stays so until now, and leaves nothing behind. */
  begin(session: NewSession, { passes, isAdmin, isSso = false }: SessionOptions = {}): void {
    const { userInfo, anagrafiche, tokens, fingerprint } = session;
    if (this.replacesSomebody(userInfo)) {
      this.store.dispatch(new Logout(this.auth().isAdmin, true));
    }
    this.store.dispatch(new SetFingerprint(fingerprint));
    this.authHttp.applyToken(tokens.access_token, tokens.refresh_token);
    const record = defaultAnagrafica(session, passes);
    this.store.dispatch(new LoginSuccess(userInfo, anagrafiche, record, isAdmin, isSso));
  }

  private replacesSomebody({ username }: UserInfo): boolean {
    const { user } = this.auth();
    return Boolean(user && user.username !== username);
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

function checked(session: UserInfoReply | null): UserInfoReply {
  if (!session?.userInfo || !session.anagrafiche) {
    throw new Error('The session has no user.');
  }
  return { ...session, anagrafiche: session.anagrafiche.filter(Boolean) };
}

/**
 * The record to begin with when it can't be the user's own: the first that passes. Without it, somebody who
 * only acts for others would have no record, and no page would let them in.
 */
function defaultAnagrafica(
  { userInfo, anagrafiche }: UserInfoReply,
  passes: (record: AnagraficaInfo) => boolean = () => true,
): number | null {
  const own = anagrafiche.find(({ idAnagrafica }) => idAnagrafica === userInfo.idAnagrafica);
  return own && passes(own) ? null : (anagrafiche.find(passes)?.idAnagrafica ?? null);
}
