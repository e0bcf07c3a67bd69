/*
 * Turns a mailed download link into an archive download and shows the customer how it ended. One
 * effect runs the download and emits a success, expired or failure action; three others each open
 * the dialog for one of these. The dialogs' code is imported on demand.
 */
import { Injectable, Type, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, Subject, catchError, map, of, switchMap, take, tap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { DownloadZipFattureService } from '@vesk-common/downloads/download-zip-fatture.service';
import { $api } from '@vesk-common-root/api';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { injectLinkCheck } from '@vesk-common/mailed-links/mailed-link';
import {
  DownloadInvoicesBulkZipAsync,
  DownloadInvoicesBulkZipAsyncFail,
  DownloadInvoicesBulkZipAsyncSuccess,
  DownloadInvoicesBulkZipAsyncTokenExpired,
} from './fatture.actions';

@Injectable()
export class FattureEffects {
  /**
   * Must stand above the effects: `createEffect` runs its function at once, and that function
   * already reads this field.
   */
  private readonly actions = inject(Actions);
  private readonly downloads = inject(DownloadZipFattureService);
  private readonly checkLink = injectLinkCheck();

  /**
   * A new link replaces one that is still being handled, because of `switchMap`.
   */
  readonly downloadInvoicesBulkZipAsync$ = createEffect(() =>
    this.actions.pipe(
      ofAction(DownloadInvoicesBulkZipAsync),
      switchMap((link) => this.checkLink(this.download(link))),
    ),
  );

  readonly downloadInvoicesBulkZipAsyncSuccess$ = this.showDialog(DownloadInvoicesBulkZipAsyncSuccess, () =>
    import('../components/modals/bulk-download/invoices-bulk-download-zip-async-success-modal.component').then(
      (m) => m.InvoicesBulkDownloadZipAsyncSuccessModalComponent,
    ),
  );

  readonly downloadInvoicesBulkZipAsyncTokenExpired$ = this.showDialog(
    DownloadInvoicesBulkZipAsyncTokenExpired,
    () =>
      import('../components/modals/bulk-download/invoices-bulk-download-zip-async-expired-modal.component').then(
        (m) => m.InvoicesBulkDownloadZipAsyncExpiredModalComponent,
      ),
  );

  readonly downloadInvoicesBulkZipAsyncFail$ = this.showDialog(DownloadInvoicesBulkZipAsyncFail, () =>
    import('../components/modals/bulk-download/invoices-bulk-download-zip-async-fail-modal.component').then(
      (m) => m.InvoicesBulkDownloadZipAsyncFailModalComponent,
    ),
  );

  private download(link: DownloadInvoicesBulkZipAsync): Observable<Action> {
    const { permissionToken, idAnagrafica, expiresDate } = link;
    // A date that is absent or invalid does not count as expired, since `NaN < Date.now()` is
    // false. Such a link goes to the server.
    if (expiresDate instanceof Date && expiresDate.getTime() < Date.now()) {
      return of(new DownloadInvoicesBulkZipAsyncTokenExpired());
    }
    const address = $api`download-center/download?idAnagrafica=${idAnagrafica}&permissionToken=${permissionToken}`;
    // The first value counts as success. Errors become an action in here, inside the inner stream,
    // so that a failed download does not end the effect for later links.
    return this.downloads.download(address, new Subject()).pipe(
      take(1),
      map(() => new DownloadInvoicesBulkZipAsyncSuccess()),
      catchError((failure) => of(new DownloadInvoicesBulkZipAsyncFail(failure, link))),
    );
  }

  private showDialog<T extends Action>(
    outcome: { new (): T; readonly type: string },
    load: () => Promise<Type<unknown>>,
  ) {
    const open = lazyNotice(load);
    // `tap` passes the action on. Without `dispatch: false` it would be dispatched again, match
    // again and loop without end.
    return createEffect(() => this.actions.pipe(ofAction<T>(outcome), tap(open)), { dispatch: false });
  }
}
