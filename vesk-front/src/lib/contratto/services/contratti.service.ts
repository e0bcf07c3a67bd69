/*
 * Builds GraphQL queries for contract lines and reads them as a list or one at a time. Both reads
 * take their text from `buildGQLQuery`, but only the list passes through `toRow`, which prepares
 * dates and names for tables. Their cache defaults are opposite: the list goes to the network
 * unless `disableCache` is false, the single line only when it is true.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of } from 'rxjs';
import { toCapitalCase } from '@vesk-common/text/capital-case';
import { toDate } from '@vesk-common/text/server-dates';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  ListPart,
  createStickersQueryParam,
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { Contratto } from '../models/contratto';

/** Filters and properties of a query for contract lines. A missing filter has no effect. */
export interface ContrattiQuery extends ListPart {
  /** Customer records. Without any the result is empty. */
  idAnagrafiche?: number[];
  /**
   * An empty array has the same effect as a missing one.
   */
  macrostati?: number[];
  /** Only the last contract line of each site. */
  lastContrattoSede?: boolean;
  /** Paths such as "idanagraficaNavigation.ragSoc". */
  properties: string[];
  /** False allows cached answers. */
  disableCache?: boolean;
  idBanca?: number | null;
  idCreditcard?: number | string | null;
  stickers?: StickersSelection | null;
  /**
   * An empty array isn't the same as a missing value, because it is sent as `[]`.
   */
  codUtility?: string | string[];
  distinct?: boolean;
}

const DEFAULT_PROPERTIES = ['idrigaContratto', 'codUtility', 'idbanca', 'idcreditcard'];

@Injectable({ providedIn: 'root' })
export class ContrattiService {
  private readonly http = inject(AuthHttpService);

  getContratti<T extends Contratto>(query: ContrattiQuery): Observable<T[]> {
    // An empty array would drop out of the arguments, and the query would no longer be limited to
    // customer records.
    if (!query.idAnagrafiche?.length) {
      return of([]);
    }
    // Building the text can throw on an invalid id. Inside `defer` that becomes an error of the
    // Observable, and no query is sent.
    return defer(() =>
      this.http.query(
        this.buildGQLQuery(query),
        null,
        ({ contratti }: { contratti: T[] }) => contratti,
        query.disableCache === false ? {} : { fetchPolicy: 'network-only' },
      ),
    ).pipe(map((rows) => rows.map(toRow)));
  }

  /** Emits undefined when the server has no such contract line. */
  getDettaglio<T extends Contratto>(
    idrigacontratto: number,
    properties: string[],
    codUtility?: ContrattiQuery['codUtility'],
    disableCache = false,
  ): Observable<T | undefined> {
    // The id alone selects the line, without customer records. `at(0)` gives undefined for an
    // empty answer.
    return defer(() =>
      this.http.query(
        this.buildGQLQuery({ properties, codUtility }, idrigacontratto),
        null,
        ({ contratti }: { contratti: T[] }) => contratti.at(0),
        disableCache ? { fetchPolicy: 'network-only' } : {},
      ),
    );
  }

  buildGQLQuery(values: ContrattiQuery, idrigaContratto?: number): string {
    const { codUtility, stickers } = values;
    // Null, undefined and 0 stay falsy and are filtered out below, while 4 gives `idbanca: 4`. The
    // value goes into the text without quotes, so `wholeNumber` has to refuse text such as "1) { x
    // }".
    const number = (name: string, value?: number | string | null) =>
      value && `${name}: ${wholeNumber(value)}`;
    // `JSON.stringify` handles both forms of the utility: one code becomes a quoted, escaped
    // string and a list becomes an array.
    const args = [
      graphqlutils_prepareArgArray('idanagrafica', (values.idAnagrafiche ?? []).map(String)),
      graphqlutils_prepareArgArray('idmacroStato', (values.macrostati ?? []).map(wholeNumber)),
      values.lastContrattoSede && 'lastContrattoSede: true',
      number('idrigaContratto', idrigaContratto),
      number('idbanca', values.idBanca),
      number('idcreditcard', values.idCreditcard),
      stickers && graphqlutils_prepareArg('bitMask', createStickersQueryParam(stickers)),
      codUtility && `codUtility: ${JSON.stringify(codUtility)}`,
      ...graphqlutils_prepareListPart(values, 'idrigaContratto'),
      values.distinct && 'distinct: true',
    ];
    // The defaults give each row its ids and utility code even if the caller names no properties.
    // A path named twice is written once.
    const fields = prepareGraphQLQuery([...DEFAULT_PROPERTIES, ...values.properties]);
    return `{ contratti(${args.filter(Boolean).join(', ')}) {${fields} } }`;
  }
}

/** Changes the row in place, because there may be thousands. */
function toRow<T extends Contratto>(row: T): T {
  // "VIA ROMA 1" becomes "Via Roma 1", and a null town stays null. A missing or empty `ragSoc`
  // becomes null.
  return Object.assign(row, {
    finestraLetturaDal: toDate(row.finestraLetturaDal),
    finestraLetturaAl: toDate(row.finestraLetturaAl),
    indirizzo: toCapitalCase(row.indirizzo),
    localita: toCapitalCase(row.localita),
    // Tables read the name under this path.
    'idanagraficaNavigation.ragSoc': row.idanagraficaNavigation?.ragSoc || null,
  });
}
