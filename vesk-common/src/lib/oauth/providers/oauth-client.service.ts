import { EnvironmentInjector, Injectable, inject } from '@angular/core';
import type { OAuthService } from 'angular-oauth2-oidc';
import { deviceStorage } from '@vesk-common/storage/browser-storage';

/** Storage keys of the identity that the provider has given: its tokens and claims. */
const IDENTITY_KEYS = [
  'access_token',
  'access_token_stored_at',
  'expires_at',
  'granted_scopes',
  'id_token',
  'id_token_claims_obj',
  'id_token_expires_at',
  'id_token_stored_at',
  'refresh_token',
  'session_state',
];

const IS_CHOSEN = 'provider_chosen';

/** The OpenID Connect client. Its library loads with the first use, because most customers sign in with a password. */
@Injectable({ providedIn: 'root' })
export class OAuthClient {
  /** Username of the user to whom the provider's identity was linked. */
  linkedTo?: string;

  private readonly injector = inject(EnvironmentInjector);
  private client?: Promise<OAuthService>;

  get(): Promise<OAuthService> {
    return (this.client ??= this.create().catch((failure) => {
      this.client = undefined;
      throw failure;
    }));
  }

  /**
   * True when the customer started the latest sign-in, false when a link did. Stored, because the app starts anew when
   * the provider sends the customer back.
   */
  get isChosen(): boolean {
    return deviceStorage.getItem(IS_CHOSEN) === 'true';
  }

  set isChosen(isChosen: boolean) {
    deviceStorage.setItem(IS_CHOSEN, String(isChosen));
  }

  /** Opens the provider's sign-out page, if it has one, for a customer who has signed in there. */
  async signOut(idToken?: string | null): Promise<void> {
    const client = await this.get();
    await client.loadDiscoveryDocument();
    const id_token_hint = idToken ?? client.getIdToken();
    if (id_token_hint) {
      // Amazon Cognito needs the last two parameters.
      client.logOut({ id_token_hint, client_id: client.clientId, logout_uri: client.postLogoutRedirectUri });
    }
  }

  /** Deletes the stored identity, which may be another person's. */
  forget(): void {
    IDENTITY_KEYS.forEach((key) => deviceStorage.removeItem(key));
  }

  /** Returns a function that stores the present identity again. */
  rememberIdentity(): () => void {
    const known = IDENTITY_KEYS.map((key) => [key, deviceStorage.getItem(key)] as const);
    return () => known.forEach(([key, value]) => value !== null && deviceStorage.setItem(key, value));
  }

  private async create(): Promise<OAuthService> {
    const { createOAuthService } = await import('./create-oauth-service');
    return createOAuthService(this.injector);
  }
}
