import { provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { APP_CONFIG, AppConfig } from '@vesk-common/tokens/app-config.token';
import { provideServerCalls } from '@vesk-common/http/server-calls';
import { ROOT_API_URL } from '@vesk-common-root/api';

/** Providers for specs that answer server calls with `HttpTestingController`. */
export function provideMockServer(isMobileApp = false): (Provider | EnvironmentProviders)[] {
  const appConfig: AppConfig = { apiEndpoint: ROOT_API_URL, isMobileApp };
  return [provideServerCalls(), provideHttpClientTesting(), { provide: APP_CONFIG, useValue: appConfig }];
}
