import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { EnvironmentInjector, Injectable, createEnvironmentInjector, inject } from '@angular/core';
import type { OAuthService } from 'angular-oauth2-oidc';
import { endInSilence } from '@vesk-common/http/server-calls';
import { deviceStorage } from '@vesk-common/storage/browser-storage';

/** What the client's library keeps of whom the provider has named. */
const STORED = [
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

/** Of the latest sign-in. */
const CHOSEN = 'provider_chosen';

/** The OpenID Connect client. Its library comes with the first use: most customers sign in with a password. */
@Injectable({ providedIn: 'root' })
export class OAuthClient {
  /** The user name of whom the provider's identity was linked to. */
  linkedTo?: string;

  private readonly injector = inject(EnvironmentInjector);
  private client?: Promise<OAuthService>;

  get(): Promise<OAuthService> {
    return (this.client ??= this.create().catch((failure) => {
      this.client = undefined;
      throw failure;
    }));
  }

  /** Whether the customer has chosen to sign in there, and no link. Outlives the way there and back. */
  get isChosen(): boolean {
    return deviceStorage.getItem(CHOSEN) === 'true';
  }

  set isChosen(isChosen: boolean) {
    deviceStorage.setItem(CHOSEN, String(isChosen));
  }

  /** Drops the provider's tokens and claims, which may be another person's. */
  forget(): void {
    STORED.forEach((key) => deviceStorage.removeItem(key));
  }

  /** Gives what puts back what is known now. */
  rememberIdentity(): () => void {
    const known = STORED.map((key) => [key, deviceStorage.getItem(key)] as const);
    return () => known.forEach(([key, value]) => value !== null && deviceStorage.setItem(key, value));
  }

  private async create(): Promise<OAuthService> {
    const { OAuthService, OAuthStorage, provideOAuthClient } = await import('angular-oauth2-oidc');
    const providers = [
      // A provider that can't be reached is no reason to tell the customer that the connection is lost.
      provideHttpClient(withInterceptors([endInSilence])),
      provideOAuthClient(),
      // The tokens and the nonce outlive the page loads that a sign-in goes through.
      { provide: OAuthStorage, useValue: deviceStorage },
    ];
    return createEnvironmentInjector(providers, this.injector).get(OAuthService);
  }
}
