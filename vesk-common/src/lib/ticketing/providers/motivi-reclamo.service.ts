import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { graphqlutils_prepareArg } from '@vesk-common/utils/graph-ql-utils';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { $api } from '@vesk-common-root/api';
import { MotiviReclamoConfigResource, MotivoReclamoDefinition } from '../models/motivi-reclamo';

/** What customers can ask of the retailer: the types of requests. */
@Injectable({ providedIn: 'root' })
export class MotiviReclamoService {
  private readonly http = inject(AuthHttpService);

  getMotivoReclamoDefinition(
    idMotivoReclamo: number,
    applicationId?: string,
  ): Observable<VeskResponse<MotivoReclamoDefinition>> {
    return this.http.get($api`motivireclamo/${idMotivoReclamo}`, {
      params: applicationId ? { applicationId } : {},
    });
  }

  /** Null when the server has no such type. */
  getIdMotivoReclamo(motivoGuid: string): Observable<number | null> {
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
    return this.http.get($api`motivireclamo/config/${idMotiviReclamoConfig}`, {
      params: idAnagrafica ? { idAnagrafica } : {},
    });
  }
}
