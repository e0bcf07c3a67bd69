import { Observable } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';

/** A bank account of a customer record, with its mandate for direct debit. */
export interface Banca {
  idbanca: number;
  iban: string;
  /** The bank's name. */
  descrizioneAbi?: string | null;
  /** The contact who signed the mandate. */
  idreferente?: number | null;
  /** The contact who holds the account. */
  idintestatario?: number | null;
  idtipoMandatoSdd?: number | string | null;
  mandatoValidoDal?: Date | null;
  luogoSottoscrizioneMandato?: string | null;
  dataSottoscrizioneMandato?: Date | null;
  idtipoIncassoSdd?: number | string | null;
}

export function getBanche(client: ApiHttpClient, idAnagrafica: number): Observable<Banca[] | null> {
  return client.get<VeskResponse<Banca[]>>($api`banche/anagrafica/${idAnagrafica}`).pipe(veskResponseData);
}
