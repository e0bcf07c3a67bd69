/*
 * Loads one contact by its id over GraphQL and returns the whole result, so callers unwrap it and
 * deal with a null `contatto`.
 */
import { Observable } from 'rxjs';
import type { GraphQLResult } from '@vesk-common/graphql/apollo-helper';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { wholeNumber } from '@vesk-common/graphql/graph-ql-utils';

/** A contact of a customer record: a person or, with a VAT number, a company. */
export interface Contatto {
  cellulare?: string | null;
  telefono1?: string | null;
  nome?: string | null;
  cognome?: string | null;
  cfisc?: string | null;
  piva?: string | null;
  ragSoc?: string | null;
}

export function getContatto(
  client: ApiHttpClient,
  idContatto: number,
): Observable<GraphQLResult<{ contatto: Contatto | null }>> {
  // These names have to match `Contatto`: a property added only there stays undefined.
  const fields = 'cellulare telefono1 nome cognome cfisc piva ragSoc';
  return client.query(`{ contatto(idcontatto: ${wholeNumber(idContatto)}) { ${fields} } }`, null);
}
