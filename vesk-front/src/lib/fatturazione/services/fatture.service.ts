import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, defer, map, of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadToken } from '@vesk-common/downloads/download-file-base.service';
import { prepareGraphQLQuery, wholeNumber } from '@vesk-common/graphql/graph-ql-utils';
import { HttpService } from '@vesk-common/http/http.service';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$ } from '@vesk-common/page/page-restored';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { PAID_INVOICES } from '@vesk-common/storage/storage-utils';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { getPayment } from '../../front-store-state';
import { findBegunPayment } from '../models/begun-payment';
import { Fattura } from '../models/fattura';
import { FattureQuery, completeRows, prepareArgs, selectedFields } from '../models/fatture-query';
import { CardRegistrationRedirect, CheckoutRedirect, PaymentUrlResult } from '../models/payment-replies';
import { clearQueryFromUrl, getPaymentResultFromUrl, paymentReturnUrls } from '../models/payment-return';
import { PaymentType } from '../models/payment-type';
import { TotaleFatture } from '../models/totale-fatture';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';

const DOWNLOAD = 'downloadfattura';

const readPaidInvoices = () => tabStorage.read<number[]>(PAID_INVOICES) ?? [];

@Injectable({ providedIn: 'root' })
export class FattureService {
  private readonly authHttp = inject(AuthHttpService);
  private readonly http = inject(HttpService);
  private readonly page = inject(PageLocation);
  private readonly address = inject(AddressCleaner);
  private readonly store = inject(Store);
  private readonly payment = this.store.selectSignal(getPayment);

  /**
   * The ids of the invoices that the customer has paid in this tab. The server may still call them unpaid, because
   * gateways book later. They are stored, because the way back from a gateway and a step back each load the page anew.
   */
  readonly justPaid = signal(readPaidInvoices());

  constructor() {
    pageRestored$.subscribe(() => this.justPaid.set(readPaidInvoices()));
  }

  get(query: FattureQuery): Observable<Fattura[]> {
    if (!query.idAnagrafiche?.length) {
      return of([]);
    }
    return defer(() => this.ask(prepareArgs(query), query.properties, query.forceReload));
  }

  /** Undefined when the server has no such invoice. */
  getDettaglio(
    idfattura: number,
    properties: string[] = [],
    forceReload = false,
  ): Observable<Fattura | undefined> {
    const args = () => `idfattura: ${wholeNumber(idfattura)}`;
    return defer(() => this.ask(args(), properties, forceReload)).pipe(
      map(([row]) => row && { rateizzazione: 'No', ...row }),
    );
  }

  /**
   * Tells how a payment ended if the page's address is a return from the gateway. The outcome stays in the address
   * until the customer has closed the dialog that tells it, because the page may be loaded again before.
   */
  checkPaymentResults(): void {
    const { search } = this.page;
    const result = getPaymentResultFromUrl(search);
    // The list and the detail both call this, and may be on one page.
    const isTold = this.payment().rawData === search;
    if (result.isPaid === undefined || isTold) {
      return;
    }
    const idfattura = findBegunPayment();
    if (idfattura === undefined) {
      // Anybody can write an outcome into a link.
      this.address.clean(clearQueryFromUrl);
      return;
    }
    if (result.isPaid) {
      this.justPaid.update((paid) => [...paid, idfattura]);
      tabStorage.write(PAID_INVOICES, this.justPaid());
    }
    this.processPaymentResult(result, search);
  }

  processPaymentResult({ isPaid, transactionCode }: PaymentUrlResult, rawData: string): void {
    if (isPaid !== undefined) {
      this.store.dispatch(
        isPaid
          ? new PaymentSuccess(transactionCode, rawData)
          : new PaymentFailure('', transactionCode, rawData),
      );
    }
  }

  /** The gateway comes back to `returnUrl` or, without one, to the page that the customer is on. */
  getCheckoutRedirect(
    idFattura: number,
    returnUrl: string | null | undefined,
    paymentType: PaymentType,
    cardToken: string | null,
  ): Observable<VeskResponse<CheckoutRedirect>> {
    const body = { InvoiceId: idFattura, ...this.returnUrls(returnUrl), paymentType, cardToken };
    return this.authHttp.post($api`payment/invoice-checkout`, body, {
      verbatim: true,
    });
  }

  registerCreditCard(returnUrl?: string | null): Observable<VeskResponse<CardRegistrationRedirect>> {
    return this.http.post($api`payment/register-credit-card`, this.returnUrls(returnUrl), {
      verbatim: true,
    });
  }

  /** Tells the server how a payment ended; it settles the invoice with the gateway. */
  saveCheckoutClientResult(
    transactionCode: string,
    isPaid: boolean,
    rawData?: string | null,
  ): Observable<unknown> {
    const body = { TransactionCode: transactionCode, IsPaid: isPaid, RawData: rawData ?? undefined };
    return this.authHttp.post($api`payment/checkout-client-result`, body);
  }

  disableCreditCard(cardToken: string | null): Observable<unknown> {
    return this.authHttp.post($api`payment/creditcard-disable`, { cardToken });
  }

  getStripePublicKey(): Observable<{ publicKey: string }> {
    return this.authHttp.get($api`payment/stripe-public-key`);
  }

  /** Call it after a payment, or after a change of the stored card: everything that shows invoices reads them again. */
  tellChange(): void {
    this.authHttp.apollo.forget();
  }

  createPermissionToken(idFattura: number): Observable<DownloadToken> {
    return this.authHttp.get($api`authorization/auth-operation-token`, {
      params: { operationType: DOWNLOAD, operationData: idFattura },
    });
  }

  createPermissionTokenBulk(idFatture: number[]): Observable<DownloadToken> {
    return this.authHttp.post($api`authorization/auth-operation-token`, {
      operationType: DOWNLOAD,
      operationData: idFatture.join(','),
    });
  }

  /** An address that opens the invoice, or its detail, once. */
  getDownloadFatturaPath(idFattura: number, dettaglio: boolean): Observable<string> {
    return this.createPermissionToken(idFattura).pipe(map((token) => invoicePdfUrl(token, dettaglio)));
  }

  getDownloadBulkFatturePath(idFatture: number[], dettaglio: boolean): Observable<string> {
    return this.createPermissionTokenBulk(idFatture).pipe(map((token) => invoicesPdfUrl(token, dettaglio)));
  }

  /** The server sends a link by mail once the archive is ready. */
  postDownloadBulkAsyncFatture(idFatture: number[], dettaglio: boolean): Observable<unknown> {
    return this.authHttp.post($api`fattura/pdf-bulk-async?detail=${dettaglio}`, idFatture);
  }

  /** Invoices that a request may name. */
  getReclamoFattura(
    idAnagrafica: number,
    statoPagamento: number,
    idTipiDocumento?: number[] | null,
    idReclamo?: number | null,
  ): Observable<Fattura[] | null> {
    return veskResponseData(
      this.authHttp.get<VeskResponse<Fattura[]>>($api`anagrafica/${idAnagrafica}/reclamo-fattura`, {
        params: { statoPagamento, idAnagrafica, idReclamo, idTipiDocumento: idTipiDocumento ?? [] },
      }),
    );
  }

  GetTotaliFatture(
    idAnagrafica: number,
    tipoRaggruppamento: number,
    utilities: string[] = [],
  ): Observable<TotaleFatture[] | null> {
    return veskResponseData(
      this.authHttp.get<VeskResponse<TotaleFatture[]>>($api`fattura/${idAnagrafica}/totali`, {
        params: { tipoRaggruppamento, utilities },
      }),
    );
  }

  private ask(args: string, properties: string[] = [], forceReload = false): Observable<Fattura[]> {
    const fields = selectedFields(properties);
    return this.authHttp
      .query(
        `{ fatture(${args}) {${prepareGraphQLQuery(fields)} } }`,
        null,
        ({ fatture }: { fatture: Fattura[] }) => fatture,
        forceReload ? { fetchPolicy: 'no-cache' } : {},
      )
      .pipe(map((rows) => completeRows(rows, fields)));
  }

  private returnUrls(returnUrl?: string | null) {
    return paymentReturnUrls(returnUrl || this.page.href);
  }
}

/** Where a one-time token opens an invoice, or its detail. */
export function invoicePdfUrl({ access_token }: DownloadToken, dettaglio: boolean): string {
  return $api`fattura/pdf?permissionToken=${access_token}&dettaglio=${dettaglio}`;
}

/** The same for several invoices in one file. */
export function invoicesPdfUrl({ access_token }: DownloadToken, dettaglio: boolean): string {
  return $api`fattura/pdf-bulk?token=${access_token}&detail=${dettaglio}`;
}
