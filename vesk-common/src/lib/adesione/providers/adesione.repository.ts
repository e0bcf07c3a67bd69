import { HttpContext, HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, throwError } from 'rxjs';
import { nonEmpty } from '@qor/core/is-empty';
import { RequestOptions } from '@qor/http/http-client-base';
import { $api, $tavrel } from '@vesk-common-root/api';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { isGone, isRefusal } from '@vesk-common/http/http-utils';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { CALL_TIMEOUT } from '@vesk-common/http/server-calls';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { isContractComplete } from '../is-contract-complete';
import {
  AdesioneConfig,
  AdesioneParams,
  AdesioneSaveModel,
  CfiscCheck,
  CodiceTesseraDorvResult,
  ContractRecoveryResult,
  ContractValidationsResult,
  InfoVolturato,
  StageAuth,
  VolturaCheck,
} from '../models/adesione';
import { PrezziProdotto } from '../models/prezzi-prodotto';
import { failWithText } from './fail-with-text';

const DUPLICATE = 'Esiste già una associazione valida nello stesso periodo con lo stesso token.';

/** The id of a stage: a number from the server, or a text from a mailed link. */
type IdStage = number | string | null;

/** Options for calls about the contract itself, whose property names begin with a capital letter. */
const asContract = (params?: { token: string | null }): RequestOptions => ({
  params,
  headers: { 'X-Json-Case': 'AllPascalCaseExceptDictionary' },
});

const fallbackTo =
  <F>(fallback: F) =>
  <T>(answer: Observable<T>): Observable<T | F> =>
    answer.pipe(catchError(() => of(fallback)));

/** Gives null if the server refuses the call, because then the offer or contract doesn't exist. */
const nullIfRefused = <T>(answer: Observable<T>): Observable<T | null> =>
  answer.pipe(catchError((failure) => (isRefusal(failure) ? of(null) : throwError(() => failure))));

/** A refused import of a complete contract is a success: the answer to an earlier import was lost. */
const orImported = <T>(answer: Observable<T>): Observable<T | { esito: true } | null> =>
  answer.pipe(catchError((failure) => of(isContractComplete(failure) ? { esito: true as const } : null)));

function toQuery(params: AdesioneParams): string {
  const pairs = Object.entries(params).map(([name, value]) => `${name}=${encodeURIComponent(value || '')}`);
  return pairs.length ? `?${pairs.join('&')}` : '';
}

/**
 * The calls of an enrollment, in which a customer accepts an offer and signs its contract. Other programs call the methods
 * that have no caller here.
 */
@Injectable({ providedIn: 'root' })
export class AdesioneRepository {
  private readonly http = inject(HttpService);
  private readonly stageHttp = inject(ZelkAuthHttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly page = inject(PageLocation);

  getByToken(token: string): Observable<AdesioneConfig | null> {
    return this.http.get<AdesioneConfig>($api`contracts/tokens/${token}`).pipe(nullIfRefused);
  }

  getContratto(idStage: IdStage, token: string | null): Observable<AdesioneSaveModel | null> {
    return this.http
      .get<AdesioneSaveModel>($tavrel`v1/retailer/contratto/${idStage}`, asContract({ token }))
      .pipe(
        map((saved) => (saved?.Contratto ? { ...saved, Token: saved.Token || token } : null)),
        nullIfRefused,
      );
  }

  /** Gives null if the save fails, but throws the server's error if the contract is complete already, or may be gone. */
  saveContratto(contratto: object, params: AdesioneParams): Observable<AdesioneSaveModel | null> {
    const stage = Number(params.IdStage) > 0 ? `/${params.IdStage}` : '';
    const url = $tavrel.raw`v1/retailer/contratto${stage}${toQuery(params)}`;
    return this.http.post<AdesioneSaveModel | null>(url, contratto, asContract()).pipe(
      map((saved) => saved && { ...saved, Token: saved.Token || (params.token ?? null) }),
      catchError((failure: HttpErrorResponse) =>
        isContractComplete(failure) || isGone(failure) ? throwError(() => failure) : of(null),
      ),
    );
  }

  /** Creates the stage of a contract that has not been saved yet. */
  getStageAuth(idAdesione: number, params: AdesioneParams): Observable<StageAuth | null> {
    const url = $tavrel.raw`v1/retailer/idstage-generate/${idAdesione}${toQuery(params)}`;
    return this.http.post<StageAuth>(url, null, asContract()).pipe(fallbackTo(null));
  }

  importContratto(idStage: IdStage, token: string | null): Observable<{ esito: boolean } | null> {
    return this.http
      .post<{ esito?: boolean; Esito?: boolean }>(
        $tavrel`v1/retailer/contratto/${idStage}/import`,
        null,
        asContract({ token }),
      )
      .pipe(
        // Some servers write `Esito`, like the names in contracts, and others write `esito`.
        map(({ esito, Esito }) => ({ esito: Boolean(esito ?? Esito) })),
        orImported,
      );
  }

  /** Gives null after a failure, and any other value after a success, whose answer may be empty. */
  completeStepAndImportContratto(idStage: IdStage, token: string | null): Observable<unknown> {
    return this.http
      .post($tavrel`v1/retailer/contratto/${idStage}/complete-import`, null, asContract({ token }))
      .pipe(
        map((reply) => reply ?? { esito: true }),
        orImported,
      );
  }

  /** `step` is the index of the step on the screen, or "complete". */
  changeStepContratto(idStage: IdStage, token: string | null, step: string): Observable<unknown> {
    return this.http
      .post($tavrel`v1/retailer/contratto/${idStage}/state`, { step }, { params: { token } })
      .pipe(fallbackTo(null));
  }

  getPrezziProdotto(idProduct: number): Observable<PrezziProdotto> {
    return this.http.get($api`contracts/product-prices/${idProduct}`);
  }

  /** True if the retailer already supplies this point. */
  getPpdExists(pdp: string, idProdotto: number | null): Observable<boolean> {
    return this.http
      .post<{ exists: boolean }>($tavrel`v1/pdp/check-exists`, { pdp, idProdotto })
      .pipe(map(({ exists }) => exists));
  }

  getCfiscIsValid(cfiscCheck: CfiscCheck): Observable<boolean> {
    return this.http
      .post<{ valid: boolean }>($tavrel`v1/codice-fiscale/check`, nonEmpty(cfiscCheck))
      .pipe(map(({ valid }) => valid));
  }

  getIbanIsValid(iban: string): Observable<boolean> {
    return this.http
      .post<{ valid: boolean }>($tavrel`v1/iban/check`, { iban: iban.toUpperCase() })
      .pipe(map(({ valid }) => valid));
  }

  getEmailIsValid(email: string): Observable<boolean> {
    return this.http
      .get<{ valid: boolean }>($tavrel`v1/email/soft-bounce`, { params: { email } })
      .pipe(map(({ valid }) => valid));
  }

  /** True if the user name was free. The server then reserves it for this contract. */
  getUsernameExists(username: string, idStage: number | null): Observable<boolean> {
    return this.http
      .post<{ esito: boolean }>($tavrel`v1/sc-username-lock`, { username, srcId: idStage || -1, src: 'ZELK' })
      .pipe(map(({ esito }) => esito));
  }

  pdpIsVolturabile(params: VolturaCheck): Observable<boolean> {
    const { pdp, codFiscale, partitaIva, idAnagrafica, tipoVoltura, idAdesione, idProdotto } = params;
    return this.http
      .get<{ esito: boolean }>($tavrel`v1/volture/pdp-is-volturabile`, {
        params: nonEmpty({ pdp, codFiscale, partitaIva, idAnagrafica, tipoVoltura, idAdesione, idProdotto }),
      })
      .pipe(map(({ esito }) => esito));
  }

  infoVolturato(
    pdp?: string | null,
    codFiscale?: string | null,
    partitaIva?: string | null,
    idAnagrafica?: string | null,
  ): Observable<InfoVolturato> {
    return this.http.get($tavrel`v1/volture/info-volturato`, {
      params: nonEmpty({ pdp, codFiscale, partitaIva, idAnagrafica }),
    });
  }

  checkCodiceTesseraDorv(
    codiceTessera: string,
    dataNascita?: Date | null,
  ): Observable<CodiceTesseraDorvResult> {
    return this.http.get($api`codice-esterno/dorv`, {
      params: nonEmpty({ codiceTessera, dataNascita }),
    });
  }

  /** The server leaves out checks that are done already. */
  getValidationActions(idStage: IdStage, idAdesione: number): Observable<ContractValidationsResult> {
    return this.stageHttp
      .get<Partial<ContractValidationsResult> | null>($api`contracts-validation/${idStage}/actions`, {
        params: { idAdesione },
      })
      .pipe(map((due) => ({ toContinue: due?.toContinue ?? {}, toComplete: due?.toComplete ?? {} })));
  }

  /** An empty answer means that the customer is offered no email to continue later. */
  getRecoveryActions(idStage: IdStage, idAdesione: number | string): Observable<ContractRecoveryResult> {
    return this.stageHttp
      .get<ContractRecoveryResult | null>($api`contracts-recovery/${idStage}/actions`, {
        params: { idAdesione },
      })
      .pipe(map((offered) => offered ?? { sendEmail: false }));
  }

  /** Tells a marketing campaign that it has led to a contract. */
  trackQelmoEvent(qelmoCode: string, idStage: IdStage): Observable<unknown> {
    const token = new URLSearchParams(this.page.search).get('token') ?? '';
    return this.http
      .get($api`contracts/qelmo-tracking/`, {
        params: { code: qelmoCode, idStage, token },
        // The customer has signed and waits for this call.
        context: new HttpContext().set(CALL_TIMEOUT, 20_000),
      })
      .pipe(fallbackTo(null));
  }

  getAdminConfigurations(): Observable<unknown> {
    return this.authHttp.get($api`contracts-admin/adesione`);
  }

  getAdminConfigurationById(idAdesione: number): Observable<unknown> {
    return this.authHttp.get($api`contracts-admin/adesione/${idAdesione}`);
  }

  getAdminProducts(filters: RequestOptions['params']): Observable<unknown> {
    return this.authHttp.get($api`contracts-admin/products`, { params: filters });
  }

  getAdminPlichi(): Observable<unknown> {
    return this.authHttp.get($api`contracts-admin/plichi`);
  }

  createAdminConfiguration(adesione: object): Observable<unknown> {
    return this.authHttp
      .post($api`contracts-admin/adesione`, adesione)
      .pipe(failWithText('Creazione non riuscita.', `Creazione non possibile: ${DUPLICATE}`));
  }

  updateAdminConfiguration(adesione: { idAdesione: number }): Observable<unknown> {
    return this.authHttp
      .put($api`contracts-admin/adesione/${adesione.idAdesione}`, adesione)
      .pipe(failWithText('Salvataggio non riuscito.', `Salvataggio non possibile: ${DUPLICATE}`));
  }

  deleteAdminConfiguration(idAdesione: number): Observable<unknown> {
    return this.authHttp.delete($api`contracts-admin/adesione/${idAdesione}`);
  }

  getAdminTipiNotifica(): Observable<unknown> {
    return this.authHttp.get($api`contracts-admin/tipi-notifica`);
  }

  getVociProdottoDmx(idProdotti: number[]): Observable<unknown> {
    return this.authHttp.post($api`contracts-admin/voci-prodotto-dmx`, idProdotti);
  }

  getAgentiCodiciPartner(): Observable<unknown> {
    return this.authHttp.get($api`contracts-admin/agenti-codici-partner`);
  }

  createAgenteCodicePartner(nuovaAssociazione: object): Observable<unknown> {
    return this.authHttp.post($api`contracts-admin/agenti-codici-partner`, nuovaAssociazione);
  }

  updateAgenteCodicePartner(associazione: { idAgente: number }): Observable<unknown> {
    return this.authHttp.put(
      $api`contracts-admin/agenti-codici-partner/${associazione.idAgente}`,
      associazione,
    );
  }

  deleteAgenteCodicePartner(idAgente: number): Observable<unknown> {
    return this.authHttp.delete($api`contracts-admin/agenti-codici-partner/${idAgente}`);
  }
}
