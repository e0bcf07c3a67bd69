import { Observable } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { $api } from '@vesk-common-root/api';

export interface SedeFornitura {
  idSede: number;
  descrizione: string;
}

/** The supplied sites whose bills go to no address of their own, and those of the address that is given. */
export function getSediFornituraNonAssociate(
  client: ApiHttpClient,
  idAnagrafica: number,
  idSede?: number | null,
): Observable<SedeFornitura[]> {
  return client.get($api`anagrafica/${idAnagrafica}/sedi-fornitura-non-associate`, { params: { idSede } });
}
