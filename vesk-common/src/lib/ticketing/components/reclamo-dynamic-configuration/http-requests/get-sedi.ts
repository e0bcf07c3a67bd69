import { Observable, map } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { graphqlutils_prepareArg } from '@vesk-common/graphql/graph-ql-utils';

export interface Sede {
  idsede: number;
  indirizzo?: string | null;
  localita?: string | null;
  descrizioneSede?: string | null;
  provincia?: string | null;
  cap?: string | null;
  cellulare?: string | null;
  email?: string | null;
  telefono?: string | null;
  /** The kind of street, such as "VIA". */
  iDDUG?: number | string | null;
  civico?: string | null;
  /** The street's name without its kind. */
  toponimo?: string | null;
  frazione?: string | null;
}

const EVERY_TYPE = [1, 2, 3, 4, 5, 6];
const FIELDS = `idsede indirizzo localita descrizioneSede provincia cap cellulare email telefono
  iDDUG civico toponimo frazione`;

/** Loads the sites of a customer record. `idtipiSede` are values of `TipoSede`; without them, all types. */
export function getSedi(
  client: ApiHttpClient,
  idAnagrafica: number,
  idtipiSede?: readonly number[] | null,
  forceReload = false,
): Observable<{ sedi: Sede[] } | undefined> {
  const args = [
    graphqlutils_prepareArg('idanagrafica', idAnagrafica),
    graphqlutils_prepareArg('idtipiSede', (idtipiSede?.length ? idtipiSede : EVERY_TYPE).join(',')),
  ];
  return client
    .query<{ sedi: Sede[] }>(
      `{ sedi(${args.join(', ')}) { ${FIELDS} } }`,
      null,
      forceReload ? { fetchPolicy: 'network-only' } : {},
    )
    .pipe(map(({ data }) => data));
}
