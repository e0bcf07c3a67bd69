import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, defer, finalize, map, of } from 'rxjs';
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
import {
  clearQueryFromUrl,
  gatewayAnswer,
  getPaymentResultFromUrl,
  paymentReturnUrls,
} from '../models/payment-return';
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
   * Ids of the invoices that the customer has paid in this tab. The server may still list them as unpaid, because
   * gateways book payments later. They are stored, because the page loads again after a visit to the gateway.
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

  /** Emits undefined when the server has no such invoice. */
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
   * Shows the outcome of a payment if the page's address contains one. It stays in the address until the customer
   * closes the dialog, because the customer may reload the page before.
   */
  checkPaymentResults(): void {
    const answer = gatewayAnswer(this.page);
    const result = getPaymentResultFromUrl(answer);
    // The list and the detail of invoices both call this, and a page may contain both.
    const isShown = this.payment().rawData === answer;
    if (result.isPaid === undefined || isShown) {
      return;
    }
    const idfattura = findBegunPayment();
    if (idfattura === undefined) {
      // No payment was started here: the outcome may come from a forged link.
      this.address.clean(clearQueryFromUrl);
      return;
    }
    if (result.isPaid) {
      this.justPaid.update((paid) => [...paid, idfattura]);
      tabStorage.write(PAID_INVOICES, this.justPaid());
    }
    this.processPaymentResult(result, answer);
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

  /** The gateway returns the customer to `returnUrl` or, without one, to the current page. */
  getCheckoutRedirect(
    idFattura: number,
    returnUrl: string | null | undefined,
    paymentType: PaymentType,
    cardToken: string | null,
  ): Observable<VeskResponse<CheckoutRedirect> | null> {
    const body = { InvoiceId: idFattura, ...this.returnUrls(returnUrl), paymentType, cardToken };
    return (
      this.authHttp
        .post<VeskResponse<CheckoutRedirect> | null>($api`payment/invoice-checkout`, body, { verbatim: true })
        // The invoice may be paid now, because the server may have charged the stored card.
        .pipe(finalize(() => this.authHttp.apollo.forget()))
    );
  }

  registerCreditCard(returnUrl?: string | null): Observable<VeskResponse<CardRegistrationRedirect> | null> {
    return this.http.post($api`payment/register-credit-card`, this.returnUrls(returnUrl), {
      verbatim: true,
    });
  }

  /** Reports the outcome of a payment. The server then settles the invoice with the gateway. */
  saveCheckoutClientResult(
    transactionCode: string,
    isPaid: boolean,
    rawData?: string | null,
  ): Observable<unknown> {
    const body = { TransactionCode: transactionCode, IsPaid: isPaid, RawData: rawData ?? undefined };
    return this.authHttp.post($api`payment/checkout-client-result`, body);
  }

  disableCreditCard(cardToken: string | null): Observable<unknown> {
    return (
      this.authHttp
        .post($api`payment/creditcard-disable`, { cardToken })
        // Also after an error, because the server may have removed the card.
        .pipe(finalize(() => this.authHttp.apollo.forget()))
    );
  }

  getStripePublicKey(): Observable<{ publicKey: string }> {
    return this.authHttp.get($api`payment/stripe-public-key`);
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

  /** The address opens the invoice, or its detail, only once. */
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

  /** Invoices that the customer can choose in a request. */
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
    // The gateway can't return to a relative address.
    return paymentReturnUrls(new URL(returnUrl || this.page.href, document.baseURI).href);
  }
}

export function invoicePdfUrl({ access_token }: DownloadToken, dettaglio: boolean): string {
  return $api`fattura/pdf?permissionToken=${access_token}&dettaglio=${dettaglio}`;
}

/** Opens several invoices in one file. */
export function invoicesPdfUrl({ access_token }: DownloadToken, dettaglio: boolean): string {
  return $api`fattura/pdf-bulk?token=${access_token}&detail=${dettaglio}`;
}
