/*
 * Reads users through GraphQL and changes their status through a POST. `get` turns the filters
 * into argument text and asks for the default properties plus those of the caller. After a
 * successful change, `updateStatus` calls `forget` on the Apollo client, so that users are read
 * again.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, of, tap } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  ListPart,
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { $api } from '@vesk-common-root/api';
import { Contatto } from '../models/contatto';

export interface ContattiQuery extends ListPart {
  /** Paths in addition to `defaultProperties`. */
  properties: string[];
  /** Customer records. Without any, the query needs `idContatto` and `userOrigin`, and finds one user. */
  idAnagrafica?: (number | string)[];
  idContatto?: number | null;
  userOrigin?: string | null;
  unifiedStatusCodes?: string[] | null;
  /** True ignores cached answers. */
  forceReload?: boolean;
}

@Injectable({ providedIn: 'root' })
export class ContattiService {
  readonly defaultProperties = [
    'idContatto',
    'username',
    'unifiedStatusCode',
    'isActive',
    'isValidating',
    'userOrigin',
  ];

  private readonly http = inject(AuthHttpService);

  get<T extends Contatto>(query: ContattiQuery): Observable<T[]> {
    const { idAnagrafica, idContatto, userOrigin, properties, forceReload } = query;
    // Half of the pair of id and origin can't identify a user, so no query is sent. An empty list
    // and the id 0 count as missing.
    if (!idAnagrafica?.length && !(idContatto && userOrigin)) {
      return of([]);
    }
    // The text is built on subscription, so an exception while building it fails the Observable
    // instead of escaping from `get`.
    return defer(() =>
      this.http.query(
        `{ contatti(${this.prepareQueryArgs(query)}) {${prepareGraphQLQuery([...this.defaultProperties, ...properties])} } }`,
        null,
        ({ contatti }: { contatti: T[] }) => contatti,
        forceReload ? { fetchPolicy: 'no-cache' } : {},
      ),
    );
  }

  /** "1" lets the user sign in, "0" doesn't. */
  updateStatus(userOrigin: string, idContatto: number, statusCode: string): Observable<unknown> {
    // `tap` acts on an emitted value only, so a failed POST never reaches `forget`.
    return this.http
      .post($api`contatto/update-user-status`, { userOrigin, idContatto, statusCode })
      .pipe(tap(() => this.http.apollo.forget()));
  }

  private prepareQueryArgs(query: ContattiQuery): string {
    const { idAnagrafica, idContatto, userOrigin, unifiedStatusCodes, first, sort } = query;
    // Unset filters leave falsy entries, which `filter(Boolean)` removes. A limited list without a
    // sort gets a fixed order: `first` 1 gives `first: 1, sort: "idContatto"`.
    return [
      idContatto && `idContatto: ${wholeNumber(idContatto)}`,
      graphqlutils_prepareArgArray('idAnagrafica', (idAnagrafica ?? []).map(String)),
      userOrigin && graphqlutils_prepareArg('userOrigin', userOrigin),
      graphqlutils_prepareArgArray('unifiedStatusCode', unifiedStatusCodes ?? []),
      ...graphqlutils_prepareListPart(query, 'idContatto'),
      first && !sort && graphqlutils_prepareArg('sort', 'idContatto'),
    ]
      .filter(Boolean)
      .join(', ');
  }
}
