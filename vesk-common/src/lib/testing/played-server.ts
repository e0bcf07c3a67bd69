import { provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { APP_CONFIG, AppConfig } from '@vesk-common/tokens/app-config.token';
import { ROOT_API_URL } from '@vesk-common-root/api';

/** What server calls need in a spec that plays the server with `HttpTestingController`. */
export function playedServer(isMobileApp = false): (Provider | EnvironmentProviders)[] {
  const appConfig: AppConfig = { apiEndpoint: ROOT_API_URL, isMobileApp };
  return [
    provideHttpClient(withInterceptorsFromDi()),
    provideHttpClientTesting(),
    { provide: APP_CONFIG, useValue: appConfig },
  ];
}
