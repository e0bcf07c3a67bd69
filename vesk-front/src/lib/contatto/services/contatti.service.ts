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
  /** Paths beside the default ones. */
  properties: string[];
  /** Customer records. Without one, a single user is asked for by id and origin. */
  idAnagrafica?: (number | string)[];
  idContatto?: number | null;
  userOrigin?: string | null;
  unifiedStatusCodes?: string[] | null;
  /** Ask the server even when the same query was answered before. */
  forceReload?: boolean;
}

/** The users who act for a customer record. */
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
    if (!idAnagrafica?.length && !(idContatto && userOrigin)) {
      return of([]);
    }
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
    return this.http
      .post($api`contatto/update-user-status`, { userOrigin, idContatto, statusCode })
      .pipe(tap(() => this.tellChange()));
  }

  /** For whoever learns in another way that a user was changed. */
  tellChange(): void {
    this.http.apollo.forget();
  }

  private prepareQueryArgs(query: ContattiQuery): string {
    const { idAnagrafica, idContatto, userOrigin, unifiedStatusCodes, first, sort } = query;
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
