import {
  HttpErrorResponse,
  HttpInterceptorFn,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { EnvironmentInjector, createEnvironmentInjector, inject } from '@angular/core';
import { CapacitorHttp } from '@capacitor/core';
import { OAuthService, OAuthStorage, provideOAuthClient } from 'angular-oauth2-oidc';
import { from, map } from 'rxjs';
import { callTimeoutInterceptor } from '@vesk-common/http/server-calls';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { deviceStorage } from '@vesk-common/storage/browser-storage';

/**
 * In the phone app, the phone itself calls the provider, because a web view adds the header `Origin`. With that header,
 * Microsoft gives an installed app no token.
 */
const phoneCallInterceptor: HttpInterceptorFn = (request, next) => {
  if (!inject(PhoneShell).available) {
    return next(request);
  }
  const { method, urlWithParams: url, headers, body } = request;
  const call = CapacitorHttp.request({
    method,
    url,
    headers: Object.fromEntries(headers.keys().map((name) => [name, headers.get(name) ?? ''])),
    // The library sends only URL-encoded forms, which the phone takes as a text.
    data: body?.toString(),
    responseType: 'json',
  });
  return from(call).pipe(
    map(({ status, data }) => {
      const answer = new HttpResponse({ status, url, body: data });
      if (!answer.ok) {
        throw new HttpErrorResponse({ status, url, error: data });
      }
      return answer;
    }),
  );
};

export function createOAuthService(parent: EnvironmentInjector): OAuthService {
  const providers = [
    // Without the message that the connection is lost, because only the provider can't be reached.
    provideHttpClient(withInterceptors([callTimeoutInterceptor, phoneCallInterceptor])),
    provideOAuthClient(),
    // The tokens and the nonce must outlive the page loads of a sign-in.
    { provide: OAuthStorage, useValue: deviceStorage },
  ];
  return createEnvironmentInjector(providers, parent).get(OAuthService);
}
