/*
 * Sends REST calls under `motivireclamo`, and a GraphQL query that turns a GUID into a numeric id,
 * and returns the answers as observables. One piece of state is shared: the extra fields that come
 * with a type's definition are kept in a map. So `getMotivoReclamoDefinition` must have answered
 * for a type before `getFieldDefinitions` can return its fields.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { graphqlutils_prepareArg } from '@vesk-common/graphql/graph-ql-utils';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import {
  AidFieldDefinition,
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
  TicketWidgetConfig,
} from '../models/motivi-reclamo';

/** Loads and saves request types and their settings. */
@Injectable({ providedIn: 'root' })
export class MotiviReclamoService {
  private readonly http = inject(AuthHttpService);
  /**
   * The key is the id in the server's answer. A later load of the same type replaces its entry,
   * whatever `applicationId` it was made with.
   */
  private readonly fieldDefinitions = new Map<number, readonly AidFieldDefinition[]>();

  /** The extra fields of a type whose definition was loaded before. This makes no call. */
  getFieldDefinitions(idMotivoReclamo: number): readonly AidFieldDefinition[] {
    // A type that was not loaded yet and a type without extra fields both give an empty list, so
    // callers can't tell them apart here.
    return this.fieldDefinitions.get(idMotivoReclamo) ?? [];
  }

  saveMotivoReclamoConfig(mrc: MotiviReclamoConfigResource): Observable<VeskResponse<unknown>> {
    const address = $api`motivireclamo/config`;
    // An id of 0 or none marks new settings, which are posted; others are put.
    return mrc.motiviReclamoConfig.idMotiviReclamoConfig
      ? this.http.put(address, mrc)
      : this.http.post(address, mrc);
  }

  getForApplication(applicationId: string): Observable<VeskResponse<unknown[]>> {
    return this.http.get($api`motivireclamo/configurable`, { params: { applicationId } });
  }

  getMotivoReclamoDefinition(
    idMotivoReclamo: number,
    applicationId?: string,
  ): Observable<VeskResponse<MotivoReclamoDefinition>> {
    // The fields are stored as the answer passes through the stream, before the subscriber gets
    // it. An answer without data leaves the earlier entry in place.
    return this.http
      .get<VeskResponse<MotivoReclamoDefinition>>($api`motivireclamo/${idMotivoReclamo}`, {
        params: applicationId ? { applicationId } : {},
      })
      .pipe(
        tap(
          ({ data }) => data && this.fieldDefinitions.set(data.idMotivoReclamo, data.fieldDefinitions ?? []),
        ),
      );
  }

  /** Emits null if the server has no such type. */
  getIdMotivoReclamo(motivoGuid: string): Observable<number | null> {
    // The query gives a list, of which the first entry counts; an empty or absent list ends as
    // null.
    return this.http.query(
      `{ motiviReclamo(${graphqlutils_prepareArg('motivoGuid', motivoGuid)}) { idmotivoReclamo } }`,
      null,
      ({ motiviReclamo }: { motiviReclamo?: { idmotivoReclamo: number }[] | null }) =>
        motiviReclamo?.at(0)?.idmotivoReclamo ?? null,
    );
  }

  getMotivoReclamoConfig(
    idMotiviReclamoConfig: number,
    idAnagrafica?: number,
  ): Observable<VeskResponse<MotiviReclamoConfigResource>> {
    // An `idAnagrafica` of 0 is left out of the call, just like a missing one.
    return this.http.get($api`motivireclamo/config/${idMotiviReclamoConfig}`, {
      params: idAnagrafica ? { idAnagrafica } : {},
    });
  }

  /** Loads the request types that the app offers. */
  getMobileMotivoReclamoConfigs(): Observable<VeskResponse<TicketWidgetConfig[]>> {
    return this.http.get($api`motivireclamo/widget-configs/mobile-app`);
  }

  getMotivoReclamoSystemCustomlayout(id: number): Observable<unknown> {
    return this.http
      .get<VeskResponse<unknown>>($api`motivireclamo/config/${id}/system-custom-layout`)
      .pipe(veskResponseData);
  }
}
