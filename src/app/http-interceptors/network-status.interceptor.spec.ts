import {
  HTTP_INTERCEPTORS,
  HttpClient,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { OfflinePage } from '../components/offline/offline-page.service';
import { NetworkStatusInterceptor } from './network-status.interceptor';

it.each([
  [400, false],
  [401, false],
  [404, false],
  [0, true],
  [409, true],
  [500, true],
  [500, false, failsInPlace()],
  [0, false, failsInPlace()],
])(
  'a failure with status %i reaches the caller and opens the offline page: %s',
  (status, opens, context?) => {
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
    TestBed.inject(HttpClient).get('/x', { context }).subscribe({ error: failed });
    const request = TestBed.inject(HttpTestingController).expectOne('/x');
    if (status) {
      request.flush(null, { status, statusText: 'x' });
    } else {
      request.error(new ProgressEvent('error'));
    }

    expect(failed).toHaveBeenCalledOnce();
    expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
  },
);
