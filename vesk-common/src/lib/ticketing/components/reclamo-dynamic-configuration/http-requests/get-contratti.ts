/*
 * Asks for the contract lines of one customer record with a single GraphQL query. The client's
 * whole result is passed on, so callers find the lines in `data.contratti`.
 */
import { Observable } from 'rxjs';
import type { GraphQLResult } from '@vesk-common/graphql/apollo-helper';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { graphqlutils_prepareArg } from '@vesk-common/graphql/graph-ql-utils';

/** A contract line: one supply under one contract. */
export interface RigaContratto {
  idrigaContratto: number;
  codUtility: string;
  idsede?: number | null;
  codicePunto?: string | null;
  indirizzo?: string | null;
  localita?: string | null;
  provincia?: string | null;
  dataCessazione?: Date | null;
  dataFineValidita?: Date | null;
  dataInizioValidita?: Date | null;
}

/**
 * The server returns just the fields named here. TypeScript doesn't compare this text with
 * `RigaContratto`, so a new property has to be added in both places.
 */
const FIELDS = `idrigaContratto codUtility idsede codicePunto indirizzo localita provincia
  dataCessazione dataFineValidita dataInizioValidita`;

/** Loads the contract lines that are active or will be. */
export function getContratti(
  client: ApiHttpClient,
  idAnagrafica: number,
): Observable<GraphQLResult<{ contratti: RigaContratto[] }>> {
  // For the record 7 this gives `idanagrafica: "7"`, with the id in quotes.
  const record = graphqlutils_prepareArg('idanagrafica', idAnagrafica);
  return client.query(`{ contratti(${record}, idmacroStato: [1, 2], distinct: true) { ${FIELDS} } }`, null);
}
