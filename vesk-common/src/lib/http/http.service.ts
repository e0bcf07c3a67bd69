/*
 * Binds the shared API client to the plain `QorHttpInterceptor`, injected while the one root
 * instance is built.
 */
import { Injectable, inject } from '@angular/core';
import { QorHttpInterceptor } from '@qor/http/http-interceptor';
import { ApiHttpClient } from './api-http-client';

/** Calls that need no signed-in user. */
@Injectable({ providedIn: 'root' })
export class HttpService extends ApiHttpClient {
  constructor() {
    super(inject(QorHttpInterceptor));
  }
}
