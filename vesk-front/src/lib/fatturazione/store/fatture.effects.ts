import { Injectable, Type, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, Subject, catchError, map, of, switchMap, take, tap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { DownloadZipFattureService } from '@vesk-common/downloads/download-zip-fatture.service';
import { MINUTE } from '@vesk-common/http/server-calls';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { $api } from '@vesk-common-root/api';
import {
  DownloadInvoicesBulkZipAsync,
  DownloadInvoicesBulkZipAsyncFail,
  DownloadInvoicesBulkZipAsyncSuccess,
  DownloadInvoicesBulkZipAsyncTokenExpired,
} from './fatture.actions';

@Injectable()
export class FattureEffects {
  private readonly actions = inject(Actions);
  private readonly downloads = inject(DownloadZipFattureService);
  private readonly address = inject(AddressCleaner);

  readonly downloadInvoicesBulkZipAsync$ = createEffect(() =>
    this.actions.pipe(
      ofAction(DownloadInvoicesBulkZipAsync),
      // At once: wherever the customer goes meanwhile, the history keeps no token.
      tap(() => this.address.cleanHash()),
      switchMap((link) => this.download(link)),
    ),
  );

  readonly downloadInvoicesBulkZipAsyncSuccess$ = this.tell(DownloadInvoicesBulkZipAsyncSuccess, () =>
    import('../components/modals/bulk-download/invoices-bulk-download-zip-async-success-modal.component').then(
      (m) => m.InvoicesBulkDownloadZipAsyncSuccessModalComponent,
    ),
  );

  readonly downloadInvoicesBulkZipAsyncTokenExpired$ = this.tell(
    DownloadInvoicesBulkZipAsyncTokenExpired,
    () =>
      import('../components/modals/bulk-download/invoices-bulk-download-zip-async-expired-modal.component').then(
        (m) => m.InvoicesBulkDownloadZipAsyncExpiredModalComponent,
      ),
  );

  readonly downloadInvoicesBulkZipAsyncFail$ = this.tell(DownloadInvoicesBulkZipAsyncFail, () =>
    import('../components/modals/bulk-download/invoices-bulk-download-zip-async-fail-modal.component').then(
      (m) => m.InvoicesBulkDownloadZipAsyncFailModalComponent,
    ),
  );

  private download({
    permissionToken,
    idAnagrafica,
    expiresDate,
  }: DownloadInvoicesBulkZipAsync): Observable<Action> {
    if (expiresDate instanceof Date && expiresDate.getTime() < Date.now()) {
      return of(new DownloadInvoicesBulkZipAsyncTokenExpired());
    }
    const address = $api`download-center/download?idAnagrafica=${idAnagrafica}&permissionToken=${permissionToken}`;
    // The archive is there before its link is mailed.
    return this.downloads.download(address, new Subject(), MINUTE).pipe(
      take(1),
      map(() => new DownloadInvoicesBulkZipAsyncSuccess()),
      catchError(() => of(new DownloadInvoicesBulkZipAsyncFail())),
    );
  }

  private tell<T extends Action>(
    outcome: { new (): T; readonly type: string },
    load: () => Promise<Type<unknown>>,
  ) {
    const open = lazyNotice(load);
    return createEffect(
      () =>
        this.actions.pipe(
          ofAction<T>(outcome),
          tap(() => void open()),
        ),
      { dispatch: false },
    );
  }
}
