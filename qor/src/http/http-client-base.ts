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
  /** Settings for the app's interceptors. */
  context?: HttpContext;
  /** Returns the reply without converting texts that look like dates. */
  verbatim?: boolean;
}

/** Returns the whole response, with a file as its body. */
interface FileRequestOptions extends RequestOptions {
  responseType: 'blob';
  observe: 'response';
}

/**
 * Base of the app's HTTP clients. Each has an interceptor of its own before the app's handler. Dates are sent as texts,
 * and date texts in replies become dates.
 */
export abstract class QorHttpClientBase {
  /** Sends calls without converting dates, for GraphQL, which converts only the part that is used. */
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
    const present = Object.entries(params).filter(([, value]) => value !== undefined && value !== null);
    return new HttpParams({
      fromObject: jsonPrepareDates(Object.fromEntries(present), this.dateMode) as Record<string, string>,
    });
  }
}
