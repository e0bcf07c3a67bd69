/*
 * Turns a filter on invoice movements into the text of one GraphQL query and emits the rows of the
 * answer. Without invoices it emits an empty list and sends nothing.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  ListPart,
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { Movimento } from '../models/movimento';

export interface MovimentiQuery extends ListPart {
  /** Without any invoice the result is empty. */
  idFattura?: number | null;
  /**
   * Combined with `idFattura`, not an alternative to it.
   */
  idFatture?: number[] | null;
  idMovimento?: number | null;
  idCausali?: number[] | null;
  properties: string[];
  /** True ignores cached answers. */
  forceReload?: boolean;
}

@Injectable({ providedIn: 'root' })
export class MovimentiService {
  private readonly http = inject(AuthHttpService);

  getMovimentiFattura(query: MovimentiQuery): Observable<Movimento[]> {
    const { idFattura, idFatture, idMovimento, idCausali } = query;
    // An `idFattura` of 0 counts as missing. Duplicates are kept: 5 and [5, 7] give [5, 5, 7].
    const invoices = [...(idFattura ? [idFattura] : []), ...(idFatture ?? [])];
    if (!invoices.length) {
      return of([]);
    }
    // Deferring turns an exception from `wholeNumber` into an error of the observable and builds
    // the query anew for each subscriber.
    return defer(() => {
      // Filters that are not set leave falsy entries, which must be dropped before joining, or
      // stray commas would remain.
      const args = [
        idMovimento && `idMovimento: ${wholeNumber(idMovimento)}`,
        graphqlutils_prepareArgArray('idFattura', invoices.map(wholeNumber)),
        graphqlutils_prepareArgArray('idCausale', (idCausali ?? []).map(wholeNumber)),
        ...graphqlutils_prepareListPart(query, 'idfattura'),
      ];
      const fields = prepareGraphQLQuery(['iDFattura', 'iDMovimento', ...query.properties]);
      return this.http.query(
        `{ movimenti(${args.filter(Boolean).join(',')}) {${fields} } }`,
        null,
        ({ movimenti }: { movimenti: Movimento[] }) => movimenti,
        query.forceReload ? { fetchPolicy: 'no-cache' } : {},
      );
    });
  }
}
