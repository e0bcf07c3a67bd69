/*
 * Asks the server whether an IBAN is valid and emits at most one answer, which may be null;
 * `take(1)` then ends the stream.
 */
import { Observable, take } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';

export interface IbanCheck {
  isValid: boolean;
}

export function checkIban(client: ApiHttpClient, iban: string): Observable<IbanCheck | null> {
  return client
    .get<VeskResponse<IbanCheck>>($api`banche/check-iban`, { params: { iban } })
    .pipe(veskResponseData, take(1));
}
