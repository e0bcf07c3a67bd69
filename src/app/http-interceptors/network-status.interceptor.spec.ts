/*
 * Sends one request per case through the interceptor and lets it fail. The caller must get the
 * failure each time, while the offline page opens only in the cases marked true.
 */
import {
  HTTP_INTERCEPTORS,
  HttpClient,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { onlyAsks } from '@vesk-common/http/only-asks';
import { OfflinePage } from '../components/offline/offline-page.service';
import { NetworkStatusInterceptor } from './network-status.interceptor';

// After the status and the expectation come the context, the method and the address, by default a
// GET of "/x". A POST opens no page unless it only asks, by its context or by the address
// "/graphql/batch". In the last case it only asks, but its caller shows the failure in place, and
// that decides.
it.each([
  [400, false],
  [401, false],
  [404, false],
  [0, true],
  [409, true],
  [500, true],
  [500, false, failsInPlace()],
  [0, false, failsInPlace()],
  [500, false, undefined, 'POST', '/x'],
  [500, true, undefined, 'POST', '/graphql/batch'],
  [500, true, onlyAsks(), 'POST', '/x'],
  [500, false, onlyAsks(failsInPlace()), 'POST', '/x'],
])(
  'a failure with status %i reaches the caller and opens the offline page: %s',
  (status, opens, context?, method = 'GET', url = '/x') => {
    const open = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        { provide: HTTP_INTERCEPTORS, useClass: NetworkStatusInterceptor, multi: true },
        { provide: OfflinePage, useValue: { open } },
      ],
    });
    const failed = vi.fn();
    TestBed.inject(HttpClient).request(method, url, { context }).subscribe({ error: failed });
    const request = TestBed.inject(HttpTestingController).expectOne(url);
    // Status 0 means that no answer came. The test has to raise a network error for it, which
    // HttpClient reports with this status.
    if (status) {
      request.flush(null, { status, statusText: 'x' });
    } else {
      request.error(new ProgressEvent('error'));
    }

    expect(failed).toHaveBeenCalledOnce();
    expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
  },
);
