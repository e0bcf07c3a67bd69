import { Observable } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { $api } from '@vesk-common-root/api';

export interface SedeFornitura {
  idSede: number;
  descrizione: string;
}

/** Loads the supplied sites that have no billing address, and those of the billing address `idSede`. */
export function getSediFornituraNonAssociate(
  client: ApiHttpClient,
  idAnagrafica: number,
  idSede?: number | null,
): Observable<SedeFornitura[]> {
  return client.get($api`anagrafica/${idAnagrafica}/sedi-fornitura-non-associate`, { params: { idSede } });
}
