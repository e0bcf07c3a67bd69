/*
 * Fetches the direct debit state of a customer record's bank accounts and takes the list out of
 * the response's wrapper.
 */
import { Observable } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';

/** The state of the direct debit from an account. */
export enum StatoDomiciliazione {
  NonDomiciliata = -1,
  Nuova = 1,
  InElaborazione = 2,
  Domiciliata = 3,
}

interface StatoBanca {
  idBanca: number;
  idStatoDomiciliazione: StatoDomiciliazione;
}

/**
 * The result can be null, which callers have to handle apart from an empty list.
 */
export function getStatoBanche(client: ApiHttpClient, idAnagrafica: number): Observable<StatoBanca[] | null> {
  return client
    .get<VeskResponse<StatoBanca[]>>($api`banche/anagrafica/${idAnagrafica}/stato`)
    .pipe(veskResponseData);
}
