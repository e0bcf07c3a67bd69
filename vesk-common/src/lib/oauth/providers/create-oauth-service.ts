import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { OAuthService, OAuthStorage, provideOAuthClient } from 'angular-oauth2-oidc';
import { callTimeoutInterceptor } from '@vesk-common/http/server-calls';
import { deviceStorage } from '@vesk-common/storage/browser-storage';

export function createOAuthService(parent: EnvironmentInjector): OAuthService {
  const providers = [
    // Without the message that the connection is lost, because only the provider can't be reached.
    provideHttpClient(withInterceptors([callTimeoutInterceptor])),
    provideOAuthClient(),
    // The tokens and the nonce must outlive the page loads of a sign-in.
    { provide: OAuthStorage, useValue: deviceStorage },
  ];
  return createEnvironmentInjector(providers, parent).get(OAuthService);
}
