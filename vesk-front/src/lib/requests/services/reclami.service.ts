import { Injectable, inject } from '@angular/core';
import { Observable, finalize, map, of } from 'rxjs';
import { toDate, toDateTimeString } from '@vesk-common/text/server-dates';
import { ReclamoResourceWithConfig, TicketSaveBody } from '@vesk-common/ticketing/models/reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  ListPart,
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
} from '@vesk-common/graphql/graph-ql-utils';
import { VeskResponse, veskResponseMap } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';

export interface TicketListFilters extends ListPart {
  idAnagrafiche: readonly number[];
  /** Dotted paths of the fields that the table shows. */
  properties: readonly string[];
  canaliIn?: readonly number[] | null;
  fornitori?: readonly number[] | null;
  statiIn?: readonly number[] | null;
}

/** A row of a list of requests: the requested fields and always the id. */
export interface TicketRow {
  idreclamo: number;
  isUpdatable?: boolean;
  /** Its subject. */
  motivoReclamo?: string;
  /** When it was opened. */
  datpmo?: Date | null;
  descrizioneStato?: string;
  descrizioneStep?: string | null;
  [property: string]: unknown;
}

const APPLICATION = 'Halvio';
const COMPANY = 'idanagraficaNavigation.ragSoc';

/** Loads and saves requests on web pages, and loads lists of requests. */
@Injectable({ providedIn: 'root' })
export class ReclamiService {
  private readonly http = inject(AuthHttpService);
  private readonly motivi = inject(MotiviReclamoService);

  /** Reserves the id of an unsaved request, because uploads of its documents need it. */
  getIdReclamo(): Observable<number | undefined> {
    return this.http
      .get<VeskResponse<{ idReclamo: number }>>($api`ticket/id`)
      .pipe(map(({ data }) => data?.idReclamo));
  }

  createReclamo(reclamoResource: TicketSaveBody): Observable<ReclamoResourceWithConfig> {
    return this.save(this.http.post($api`ticket`, this.enforceAidFieldDates(reclamoResource, false)));
  }

  updateReclamo(reclamoResource: TicketSaveBody): Observable<ReclamoResourceWithConfig> {
    return this.save(this.http.put($api`ticket`, this.enforceAidFieldDates(reclamoResource, false)));
  }

  getReclamo(idReclamo: number): Observable<ReclamoResourceWithConfig> {
    return this.http
      .get<VeskResponse<ReclamoResourceWithConfig>>($api`ticket/${idReclamo}`)
      .pipe(veskResponseMap);
  }

  getGQL(filters: TicketListFilters): Observable<TicketRow[]> {
    const { idAnagrafiche, properties, canaliIn, fornitori, statiIn } = filters;
    if (!idAnagrafiche?.length) {
      return of([]);
    }
    const args = [
      graphqlutils_prepareArgArray('idanagrafica', idAnagrafiche.map(String)),
      graphqlutils_prepareArg('applicationID', APPLICATION),
      graphqlutils_prepareArgArray('idcanaleIn', canaliIn ?? []),
      graphqlutils_prepareArgArray('idfornitore', fornitori ?? []),
      graphqlutils_prepareArgArray('idstatoReclamo', statiIn ?? []),
      ...graphqlutils_prepareListPart(filters, 'idreclamo'),
    ].filter(Boolean);
    const fields = prepareGraphQLQuery(['idreclamo', 'applicationID', 'isUpdatable', ...properties]);
    return this.http.query(
      `{ tickets(${args.join(', ')}) {${fields} } }`,
      null,
      ({ tickets }: { tickets: TicketRow[] }) =>
        properties.includes(COMPANY) ? tickets.map(withCompany) : tickets,
      // A request that was just sent has to be in the list.
      { fetchPolicy: 'network-only' },
    );
  }

  /** Emits an address that opens the document once. */
  getTicketDocumentDownloadUrl(
    idMotiviReclamoDocumenti: number,
    idReclamo: number | null,
    documentDefinitionLogId?: number,
  ): Observable<string> {
    return this.http
      .get<{ access_token: string }>(
        this.getDownloadTokenUrl(idMotiviReclamoDocumenti, idReclamo, documentDefinitionLogId),
      )
      .pipe(map(({ access_token }) => this.getDownloadUrl(access_token)));
  }

  getDownloadTokenUrl(
    idMotiviReclamoDocumenti: number,
    idReclamo: number | null,
    documentDefinitionLogId?: number,
  ): string {
    const operationData = JSON.stringify({ idMotiviReclamoDocumenti, idReclamo, documentDefinitionLogId });
    return $api`authorization/auth-operation-token?operationType=ticket-document-download&operationData=${operationData}`;
  }

  getDownloadUrl(token: string): string {
    return $api`ticket/document/?token=${token}`;
  }

  getUploadUrl(
    idMotiviReclamoDocumenti: number,
    idReclamo: number,
    documentDefinitionLogId?: number | null,
  ): string {
    return $api`ticket/document?idMotiviReclamoDocumenti=${idMotiviReclamoDocumenti}&idReclamo=${idReclamo}&documentDefinitionLogId=${documentDefinitionLogId ?? ''}`;
  }

  delTicketDocumentUpload(
    idMotiviReclamoDocumenti: number,
    idReclamo: number,
    documentDefinitionLogId: number,
  ): Observable<unknown> {
    return this.http.delete(this.getUploadUrl(idMotiviReclamoDocumenti, idReclamo, documentDefinitionLogId));
  }

  /**
   * Converts the dates among the extra fields: to the server's text or, in `readMode`, to `Date`. The definition of the
   * request type must have been read before.
   */
  enforceAidFieldDates<
    T extends Pick<TicketSaveBody, 'aidFields'> & { reclamo: { idmotivoReclamo: number } },
  >(reclamoResource: T, readMode: boolean): T {
    const dates = this.motivi
      .getFieldDefinitions(reclamoResource.reclamo.idmotivoReclamo)
      .filter(({ dataType }) => dataType?.startsWith('date'))
      .map(({ name }) => name.toLowerCase());
    const convert = (value: unknown) =>
      readMode ? toDate(value as string) : toDateTimeString(value as string);
    const aidFields = Object.entries(reclamoResource.aidFields).map(([name, value]) => [
      name,
      dates.includes(name.toLowerCase()) ? convert(value) : value,
    ]);
    return { ...reclamoResource, aidFields: Object.fromEntries(aidFields) };
  }

  private save(
    call: Observable<VeskResponse<ReclamoResourceWithConfig>>,
  ): Observable<ReclamoResourceWithConfig> {
    return call.pipe(
      veskResponseMap,
      // Also after an error, because the server may have saved the request.
      finalize(() => this.http.apollo.forget()),
    );
  }
}

/** Tables look for the company under the path of its column. */
function withCompany(row: TicketRow): TicketRow {
  const record = row['idanagraficaNavigation'] as { ragSoc?: string } | null | undefined;
  return { ...row, [COMPANY]: record?.ragSoc };
}
