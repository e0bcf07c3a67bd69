/*
 * Holds the server calls for reading and saving provider configurations, for exchanging a
 * provider's token and for linking an identity to a user. Saving goes through `AuthHttpService`,
 * the other calls through `HttpService`. The class keeps no state, so callers pass the provider's
 * id and token each time.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { LoginErrors, TokenReply } from '@vesk-common/auth/auth.models';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { OAuthConfig } from '../../auth/oauth.models';

type ConfigId = OAuthConfig['oAuthConfigId'];

/** Server calls about identity providers. */
@Injectable({ providedIn: 'root' })
export class VeskOAuthService {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);

  getConfiguration(oAuthConfigId: ConfigId): Observable<OAuthConfig> {
    return this.http.get($api`oauth/configurations/${oAuthConfigId}`);
  }

  /** The provider to sign out from, or null. */
  getLogoutConfiguration(): Observable<OAuthConfig | null> {
    return this.http.get($api`oauth/logout-configuration`);
  }

  getConfigurations(): Observable<OAuthConfig[]> {
    return this.http.get($api`oauth/configurations`);
  }

  saveConfigurations(configurations: OAuthConfig[]): Observable<unknown> {
    return this.authHttp.post($api`oauth/configurations`, configurations);
  }

  /** Exchanges the provider's access token for the system's own tokens. */
  login(
    oAuthConfigId: ConfigId,
    token: string,
    fingerprint: string,
  ): Observable<VeskResponse<TokenReply, LoginErrors>> {
    // A reply with a success status can still carry `LoginErrors` instead of tokens, so callers
    // must look into the body before they start a session.
    return this.http.post($api`oauth/login`, { oAuthConfigId, token, fingerprint });
  }

  /** Links the provider's identity to an existing user. */
  associateWithCredentials(
    oAuthConfigId: ConfigId,
    token: string,
    username: string | null,
    password: string | null,
  ): Observable<unknown> {
    // The token stands for the provider's identity, the username and password for the user who
    // receives it. The reply isn't used as a session: the caller signs in separately afterwards.
    const body = { oAuthConfigId, token, username, password };
    return this.http.post($api`oauth/associate-with-credentials`, body);
  }
}
