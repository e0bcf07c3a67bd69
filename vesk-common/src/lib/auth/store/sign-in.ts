import { HttpErrorResponse } from '@angular/common/http';
import { Observable, TimeoutError, map } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { HttpService } from '@vesk-common/utils/http.service';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { LoginSuccess } from './auth.actions';
import { AnagraficaInfo, LoginErrors, TokenReply, UserInfoReply } from './auth.models';

/** What all ways to sign in have in common. */

/** Who waits longer to be signed in can try again. */
export const LONGEST_WAIT = 60_000;

/** Where the address of the page is kept on which the customer last signed in with a password. */
export const LOGIN_URL = 'loginUrl';

/** The hash may carry actions, which must not run again, and their tokens, which must not be kept. */
export const withoutHash = (url: string) => url.split('#', 1)[0];

export function tokensOf({ data }: Pick<VeskResponse<TokenReply>, 'data'>): TokenReply {
  if (!data?.access_token) {
    throw new Error('The sign-in brought no tokens.');
  }
  return data;
}

/** Reads whom tokens belong to, and leaves alone who is signed in. */
export function readSession(http: HttpService, { access_token }: TokenReply): Observable<UserInfoReply> {
  const headers = { Authorization: `Bearer ${access_token}` };
  return http.get<UserInfoReply>($api`user/info`, { headers }).pipe(map(checkSession));
}

function checkSession(session: UserInfoReply | null): UserInfoReply {
  if (!session?.userInfo || !session.anagrafiche) {
    throw new Error('The session has no user.');
  }
  return { ...session, anagrafiche: session.anagrafiche.filter(Boolean) };
}

/**
 * The record to begin with when it can't be the user's own: the first that passes. Without it, somebody who
 * only acts for others would have no record, and no page would let them in.
 */
export function defaultAnagrafica(
  { userInfo, anagrafiche }: UserInfoReply,
  passes: (record: AnagraficaInfo) => boolean = () => true,
): number | null {
  const own = anagrafiche.find(({ idAnagrafica }) => idAnagrafica === userInfo.idAnagrafica);
  return own && passes(own) ? null : (anagrafiche.find(passes)?.idAnagrafica ?? null);
}

/** The sign-in with a token that another system vouches for. */
export function exchangedSession(session: UserInfoReply): LoginSuccess {
  return new LoginSuccess(session.userInfo, session.anagrafiche, defaultAnagrafica(session), null, true);
}

/** Why the server refused a sign-in; nothing when the failure was not the server's. */
export function readLoginErrors(failure: unknown): LoginErrors | undefined {
  return failure instanceof HttpErrorResponse || failure instanceof TimeoutError
    ? ((failure as HttpErrorResponse).error?.errors ?? { apiNotReachable: true })
    : undefined;
}
