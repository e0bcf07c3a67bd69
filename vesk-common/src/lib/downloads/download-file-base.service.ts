import { HttpContext, HttpErrorResponse, HttpHeaders, HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, ReplaySubject, Subject, from, map, merge, of, switchMap, take, tap } from 'rxjs';
import { QorHttpClientBase } from '@qor/http/http-client-base';
import { isIOS } from '@vesk-common/downloads/ios-view-file';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { FileDownloadFailed } from './download-file.actions';

export { FileDownloadFailed };

/** The reply to a token request. The token opens one file, once. */
export interface DownloadToken {
  access_token: string;
}

/** How a download has ended. "closed": the customer closed the phone's browser before it showed the file. */
export type DownloadEnd = 'delivered' | 'failed' | 'closed';

/** The browser begins to save a file within this time, in milliseconds. */
const SAVE_START = 100;

/**
 * Downloads a file in two steps: the server gives a token, and an address with that token opens the file once. The
 * token is needed because the phone's browser doesn't have the session. Never log these addresses, because anybody can
 * open the file with them.
 */
export abstract class DownloadFileBaseService {
  readonly isIOS = isIOS();

  private readonly store = inject(Store);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly phoneShell = inject(PhoneShell);

  protected constructor(private readonly fileClient: QorHttpClientBase) {}

  /**
   * Starts at once, also without a subscription. Emits how the download has ended. A failure opens a dialog; with
   * `errorLambda`, it only calls that function, and the stream emits nothing. `context` is for the call that fetches
   * the file.
   */
  downloadFile(
    tokenUrl: string | Observable<string>,
    requestBody?: object | null,
    downloadUrlFactory?: (token: DownloadToken) => string,
    errorLambda?: (failure: unknown) => void,
    httpCli: QorHttpClientBase = this.fileClient,
    context?: HttpContext,
  ): Observable<DownloadEnd> {
    const ended = new ReplaySubject<DownloadEnd>(1);
    const askToken = (url: string) =>
      requestBody ? httpCli.post<DownloadToken>(url, requestBody) : httpCli.get<DownloadToken>(url);

    (typeof tokenUrl === 'string' ? of(tokenUrl) : tokenUrl)
      .pipe(
        switchMap((url) =>
          askToken(url).pipe(
            map(downloadUrlFactory ?? (({ access_token }) => `${url}?token=${access_token}`)),
            switchMap((fileUrl) => this.download(fileUrl, ended, context)),
          ),
        ),
        take(1),
      )
      .subscribe({
        error: (failure) => {
          if (errorLambda) {
            errorLambda(failure);
          } else {
            this.store.dispatch(new FileDownloadFailed(failure));
            end(ended, 'failed');
          }
        },
      });
    return ended.asObservable();
  }

  /** Opens a file by an address that has its token already. */
  download(fileUrl: string, ended: Subject<DownloadEnd>, context?: HttpContext): Observable<unknown> {
    return this.appConfig.isMobileApp && this.phoneShell.available
      ? this.downloadMobile(fileUrl, ended)
      : this.downloadWeb(fileUrl, ended, context);
  }

  downloadMobile(fileUrl: string, ended: Subject<DownloadEnd>): Observable<void> {
    const { pageLoaded$, browserClosed$ } = this.phoneShell;
    // The page may never load. The download then ends when the customer closes the browser.
    const waiting = merge(
      pageLoaded$.pipe(
        tap(() => console.info('browser info: page loaded')),
        map((): DownloadEnd => 'delivered'),
      ),
      browserClosed$.pipe(map((): DownloadEnd => 'closed')),
    )
      .pipe(take(1))
      .subscribe((reason) => end(ended, reason));
    return from(this.phoneShell.openBrowser(fileUrl)).pipe(tap({ error: () => waiting.unsubscribe() }));
  }

  downloadWeb(
    fileUrl: string,
    ended: Subject<DownloadEnd>,
    context?: HttpContext,
  ): Observable<HttpResponse<Blob>> {
    return this.fileClient
      .get(fileUrl, {
        headers: this._getHeaders(),
        responseType: 'blob',
        observe: 'response',
        context,
      })
      .pipe(
        tap((response) => {
          const file = response.body ?? new Blob();
          // A web page doesn't come from the server, but from a firewall or the Wi-Fi of a hotel.
          if (file.type.startsWith('text/html')) {
            throw new HttpErrorResponse({ status: 0 });
          }
          const name = this._getBlobName(response);
          if (this.isIOS) {
            // Safari opens a window only after a tap.
            window.iosViewFile(() => this._handleBlobFile(file, name, window.open()));
          } else {
            this._handleBlobFile(file, name);
          }
          end(ended, 'delivered');
        }),
      );
  }

  protected _getHeaders(contentType = 'application/json'): HttpHeaders {
    return new HttpHeaders({ 'Content-Type': contentType });
  }

  protected _getBlobName({ headers }: HttpResponse<Blob>): string {
    return /filename="?([^;"]+)/i.exec(headers.get('content-disposition') ?? '')?.[1] ?? 'untitled';
  }

  /** Shows the file in a window that is already open, or saves it. */
  protected _handleBlobFile(file: Blob, fileName: string, targetWindow?: Window | null): void {
    const address = URL.createObjectURL(file);
    if (targetWindow) {
      targetWindow.location.href = address;
      return;
    }
    const link = document.createElement('a');
    link.href = address;
    link.download = fileName;
    link.click();
    setTimeout(() => URL.revokeObjectURL(address), SAVE_START);
  }
}

function end(ended: Subject<DownloadEnd>, reason: DownloadEnd): void {
  ended.next(reason);
  ended.complete();
}
