import {
  HttpClient,
  HttpContext,
  HttpHandler,
  HttpHeaders,
  HttpParams,
  HttpResponse,
} from '@angular/common/http';
import { Observable, map } from 'rxjs';
import { QorHttpInterceptor } from './http-interceptor';
import { DateMode, jsonPrepareDates, jsonReviveDates } from './json-dates';

type ParamValue = string | number | boolean | Date | null | undefined;

export interface RequestOptions {
  params?: HttpParams | Record<string, ParamValue | readonly ParamValue[]>;
  headers?: HttpHeaders | Record<string, string | string[]>;
  /** What the app's interceptors should know of the call. */
  context?: HttpContext;
  /** Hands on the reply as it came: what looks like a date in it is somebody else's text. */
  verbatim?: boolean;
}

/** Asks for a whole response whose body is a file. */
interface FileRequestOptions extends RequestOptions {
  responseType: 'blob';
  observe: 'response';
}

/**
 * What every HTTP client of the app is built on: an interceptor of its own in front of the app's
 * handler, and dates that are dates on this side and texts on the server's.
 */
export abstract class QorHttpClientBase {
  /** Without the conversion of dates, for libraries that bring their own reading of replies. */
  protected readonly client: HttpClient;

  protected constructor(
    handler: HttpHandler,
    interceptor: QorHttpInterceptor,
    protected readonly dateMode: DateMode,
  ) {
    this.client = new HttpClient({ handle: (request) => interceptor.intercept(request, handler) });
  }

  get(url: string, options: FileRequestOptions): Observable<HttpResponse<Blob>>;
  get<T>(url: string, options?: RequestOptions): Observable<T>;
  get(url: string, options?: RequestOptions): Observable<unknown> {
    return this.send('GET', url, undefined, options);
  }

  delete<T>(url: string, options?: RequestOptions): Observable<T> {
    return this.send('DELETE', url, undefined, options) as Observable<T>;
  }

  post(url: string, body: unknown, options: FileRequestOptions): Observable<HttpResponse<Blob>>;
  post<T>(url: string, body: unknown, options?: RequestOptions): Observable<T>;
  post(url: string, body: unknown, options?: RequestOptions): Observable<unknown> {
    return this.send('POST', url, body, options);
  }

  put<T>(url: string, body: unknown, options?: RequestOptions): Observable<T> {
    return this.send('PUT', url, body, options) as Observable<T>;
  }

  private send(method: string, url: string, body: unknown, { verbatim, ...options }: RequestOptions = {}) {
    const reply = this.client.request(method, url, {
      ...options,
      params: this.prepareParams(options.params),
      body: jsonPrepareDates(body, this.dateMode),
    });
    return verbatim ? reply : reply.pipe(map((answer) => jsonReviveDates(answer, this.dateMode)));
  }

  private prepareParams(params: RequestOptions['params']): HttpParams | undefined {
    if (!params || params instanceof HttpParams) {
      return params;
    }
    const given = Object.entries(params).filter(([, value]) => value !== undefined && value !== null);
    return new HttpParams({
      fromObject: jsonPrepareDates(Object.fromEntries(given), this.dateMode) as Record<string, string>,
    });
  }
}
