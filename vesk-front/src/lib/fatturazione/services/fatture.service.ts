import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, Subject, defer, filter, fromEvent, interval, map, merge, of, tap } from 'rxjs';
import { givesRecords } from '@qor/http/asker';
import { toDateTimeString } from '@vesk-common/helpers';
import { StickersSelection } from '@vesk-common/stickers/models/stickers-selection';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { DownloadToken } from '@vesk-common/utils/download-file-base.service';
import {
  ListPart,
  createStickersQueryParam,
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/utils/graph-ql-utils';
import { HttpService } from '@vesk-common/utils/http.service';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { VeskResponse, veskResponseData } from '@vesk-common/utils/vesk-response';
import { $api } from '@vesk-common-root/api';
import { billingPeriod } from '../models/billing-period';
import { Fattura } from '../models/fattura';
import { CardRegistrationRedirect, CheckoutRedirect, PaymentUrlResult } from '../models/payment-replies';
import { clearOutcomeFromUrl, getPaymentResultFromUrl, paymentReturnUrls } from '../models/payment-return';
import { PaymentType } from '../models/payment-type';
import { TotaleFatture } from '../models/totale-fatture';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';

/** Which invoices to ask for, and what of each. A filter that is left out lets every invoice through. */
export interface FattureQuery extends ListPart {
  /** Customer records; without one there is nothing to ask. */
  idAnagrafiche?: (number | string)[] | null;
  /** Paths such as "idanagraficaNavigation.ragSoc"; also "competenza" and "rateizzazione". */
  properties?: string[];
  stickerBitmask?: StickersSelection | null;
  statiPagamento?: string[] | null;
  causaliMovimento?: number[] | null;
  idSedi?: number[] | null;
  dataCompetenzaDal?: Date | null;
  dataCompetenzaAl?: Date | null;
  dataEmissioneDal?: Date | null;
  dataEmissioneAl?: Date | null;
  /** Ask the server even when the same query was answered before. */
  forceReload?: boolean;
}

const DEFAULT_PROPERTIES = [
  'idfattura',
  'statoPagamento',
  'pagamentoOnlineAbilitato',
  'cardToken',
  'creditCard',
  'cardStatusMask',
];

/** What the server can't be asked for, and what it is made of. */
const DERIVED: Record<string, string[]> = { competenza: ['compDal', 'compAl'], rateizzazione: ['rate'] };

const RAG_SOC = 'idanagraficaNavigation.ragSoc';
const DOWNLOAD = 'downloadfattura';
/** Keeps the way back from the gateway that was told last, for the next start of the app. */
const TOLD = 'vesk-app-payment-told';

@Injectable({ providedIn: 'root' })
export class FattureService {
  private readonly authHttp = inject(AuthHttpService);
  private readonly http = inject(HttpService);
  private readonly page = inject(PageLocation);
  private readonly store = inject(Store);
  private readonly answers = new Subject<void>();
  /** The way back from the gateway that was told last. */
  private told?: string;

  /** Chances for what the server could not be asked or told: it has named invoices again, the phone is back, or time has passed. */
  readonly reachable$ = merge(
    this.answers,
    interval(30_000),
    fromEvent(window, 'online'),
    fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden)),
  );

  get(query: FattureQuery): Observable<Fattura[]> {
    if (!query.idAnagrafiche?.length) {
      return of([]);
    }
    return defer(() => this.ask(prepareArgs(query), query.properties, query.forceReload));
  }

  /** Nothing when the server has no such invoice. */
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

  /** For whoever paid an invoice, or changed what pays it: what shows any, in sight or behind another page, asks again. */
  async tellChange(): Promise<void> {
    this.authHttp.apollo.forget('fatture', 'movimenti', 'creditcard');
  }

  /**
   * Looks whether the gateway has just sent the customer back, and tells the app how the payment ended: once,
   * since the address stays in the history, and the router may write it there anew.
   */
  checkPaymentResults(search = this.page.search): void {
    const result = getPaymentResultFromUrl(search);
    if (result.isPaid === undefined) {
      return;
    }
    clearOutcomeFromUrl();
    // A phone that ended the app may start it anew with the link of a payment long past.
    const isPast = Boolean(result.transactionCode) && search === localStorage.getItem(TOLD);
    if (search !== this.told && !isPast) {
      this.told = search;
      localStorage.setItem(TOLD, search);
      this.processPaymentResult(result, search);
    }
  }

  processPaymentResult({ isPaid, transactionCode }: PaymentUrlResult, rawData: string): void {
    if (isPaid === undefined) {
      return;
    }
    this.store.dispatch(
      isPaid
        ? new PaymentSuccess(transactionCode, rawData)
        : new PaymentFailure('', transactionCode, rawData),
    );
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
    ).pipe(givesRecords('fatture'));
  }

  private ask(args: string, properties: string[] = [], forceReload = false): Observable<Fattura[]> {
    const fields = selectedFields(properties);
    return this.authHttp
      .query(
        `{ fatture(${args}) {${prepareGraphQLQuery(fields)} } }`,
        null,
        ({ fatture }: { fatture: Fattura[] }) => fatture.map((row) => toRow(row, fields)),
        forceReload ? { fetchPolicy: 'no-cache' } : {},
      )
      .pipe(tap(({ length }) => length && this.answers.next()));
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

function selectedFields(properties: string[]): string[] {
  return [
    ...DEFAULT_PROPERTIES,
    ...properties.filter((property) => !(property in DERIVED)),
    ...Object.keys(DERIVED).flatMap((property) => (properties.includes(property) ? DERIVED[property] : [])),
  ];
}

function prepareArgs(query: FattureQuery): string {
  const { stickerBitmask } = query;
  const date = (name: string, value?: Date | null) =>
    value && graphqlutils_prepareArg(name, toDateTimeString(value, true));
  return [
    graphqlutils_prepareArgArray('idanagrafica', (query.idAnagrafiche ?? []).map(String)),
    stickerBitmask && graphqlutils_prepareArg('bitMask', createStickersQueryParam(stickerBitmask)),
    graphqlutils_prepareArgArray('statoPagamento', query.statiPagamento ?? []),
    graphqlutils_prepareArgArray('idCausaliMovimenti', (query.causaliMovimento ?? []).map(wholeNumber)),
    ...graphqlutils_prepareListPart(query, 'idfattura'),
    graphqlutils_prepareArgArray('idSedi', (query.idSedi ?? []).map(wholeNumber)),
    date('compDal', query.dataCompetenzaDal),
    date('compAl', query.dataCompetenzaAl),
    date('dataEmissioneDal', query.dataEmissioneDal),
    date('dataEmissioneAl', query.dataEmissioneAl),
  ]
    .filter(Boolean)
    .join(',');
}

function toRow(row: Fattura, fields: string[]): Fattura {
  const asked = (...names: string[]) => names.every((name) => fields.includes(name));
  const competenza = asked('compDal', 'compAl') && billingPeriod(row.compDal, row.compAl);
  return {
    ...row,
    ...(competenza && { competenza }),
    ...(asked('rate') && { rateizzazione: row.rate === 1 ? 'Sì' : 'No' }),
    ...(asked(RAG_SOC) && { [RAG_SOC]: row.idanagraficaNavigation?.ragSoc ?? null }),
  };
}
