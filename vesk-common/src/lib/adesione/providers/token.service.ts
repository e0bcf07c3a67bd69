/*
 * Hands out an access token for this browser and asks the server for one only when needed.
 * `getToken` gives the stored token while it is valid; otherwise its callers join one running
 * request, which renews the token if a refresh token is stored and starts afresh if not. The reply
 * replaces the stored tokens, and a failure clears them, so the next attempt starts without a
 * refresh token.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, defer, finalize, map, of, share, tap } from 'rxjs';
import { readClaims } from '@dalo/jwt/jwt.store';
import { $api } from '@vesk-common-root/api';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { VeskResponse } from '@vesk-common/http/vesk-response';

const CLIENT_ID = 'zelk-cliId';

/**
 * `expiration` is read from the claims of the access token. A token without it counts as valid
 * until it is cleared.
 */
interface ClientTokens {
  accessToken: string;
  refreshToken: string;
  expiration?: Date;
}

/** Identifies this browser in enrollment calls, whether or not a user is signed in. */
@Injectable({ providedIn: 'root' })
export class ZelkTokenService {
  private readonly http = inject(HttpClient);
  readonly fingerprint = getFingerprint();
  /**
   * `||` also replaces an empty stored id. The constructor body runs after this initializer, so it
   * saves whichever id was chosen.
   */
  readonly clientId = deviceStorage.getItem(CLIENT_ID) || uuidv4();

  private tokens: ClientTokens | null = null;
  /** The running request. All callers share it, and its failure. */
  private request: Observable<string> | null = null;

  constructor() {
    deviceStorage.setItem(CLIENT_ID, this.clientId);
  }

  getToken(): Observable<string> {
    // `defer` repeats the check for each subscription, so an observable that is kept and
    // subscribed to again doesn't give an expired token.
    return defer(() => {
      const { accessToken, expiration } = this.tokens ?? {};
      // A token whose expiration equals the current time is already expired.
      const isValid = accessToken && !(expiration && expiration.getTime() <= Date.now());
      return isValid ? of(accessToken) : (this.request ??= this.askForTokens());
    });
  }

  clearToken(): void {
    this.tokens = null;
  }

  private askForTokens(): Observable<string> {
    const { clientId, fingerprint } = this;
    const { refreshToken } = this.tokens ?? {};
    const reply = refreshToken
      ? this.http.post($api`contracts/refresh-auth`, { clientId, fingerprint, refreshToken })
      : this.http.post($api`contracts/auth`, { clientId, fingerprint });
    // The tokens are stored before any caller receives one. `finalize` stands before `share`, so
    // it runs once for the shared request, after success, failure or the departure of the last
    // caller, and lets the next caller start a new one.
    return (reply as Observable<VeskResponse<ClientTokens>>).pipe(
      map(({ data }) => {
        const { accessToken, refreshToken } = data as ClientTokens;
        this.tokens = { accessToken, refreshToken, expiration: readClaims(accessToken).expiration };
        return accessToken;
      }),
      tap({ error: () => this.clearToken() }),
      finalize(() => (this.request = null)),
      share(),
    );
  }
}
