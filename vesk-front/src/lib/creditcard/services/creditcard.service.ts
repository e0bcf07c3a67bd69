/*
 * Reads stored cards with one GraphQL query, filtered by customer record or by card id. The public
 * methods prepare the argument; the private one builds the query and unwraps the answer.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { graphqlutils_prepareArg, prepareGraphQLQuery } from '@vesk-common/graphql/graph-ql-utils';
import { CreditcardInfo } from '../models/creditcard-info';

@Injectable({ providedIn: 'root' })
export class CreditcardService {
  private readonly http = inject(AuthHttpService);

  get(idAnagrafica: number | string, properties: readonly string[]): Observable<CreditcardInfo[]> {
    return this.ask(graphqlutils_prepareArg('idAnagrafica', idAnagrafica), properties);
  }

  /** Emits undefined when the server has no such card. */
  getDetail(
    idCreditcard: number | string,
    properties: readonly string[],
  ): Observable<CreditcardInfo | undefined> {
    // The answer is a list here too. Its first card is taken, and an empty list gives undefined.
    return this.ask(graphqlutils_prepareArg('id', idCreditcard), properties).pipe(map(([card]) => card));
  }

  private ask(args: string, properties: readonly string[]): Observable<CreditcardInfo[]> {
    // `id` is asked for whatever the caller wants, because selecting a card needs it.
    return this.http.query(
      `{ creditcard(${args}) {${prepareGraphQLQuery(['id', ...properties])} } }`,
      null,
      ({ creditcard }: { creditcard: CreditcardInfo[] }) => creditcard,
    );
  }
}
