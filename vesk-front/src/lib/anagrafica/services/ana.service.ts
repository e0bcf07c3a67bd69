import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { graphqlutils_prepareArg, prepareGraphQLQuery } from '@vesk-common/graphql/graph-ql-utils';
import { $api } from '@vesk-common-root/api';
import { Anagrafica } from '../models/anagrafica';

const DEFAULT_PROPERTIES = ['idanagrafica', 'cfisc', 'piva'];

@Injectable({ providedIn: 'root' })
export class AnaService {
  private readonly http = inject(AuthHttpService);

  /** Emits null when the server has no such record. */
  get(idAnagrafica: number | string, properties: readonly string[]): Observable<Anagrafica | null> {
    const record = graphqlutils_prepareArg('idanagrafica', idAnagrafica);
    return this.http.query(
      `{ anagrafica(${record}) {${prepareGraphQLQuery([...DEFAULT_PROPERTIES, ...properties])} } }`,
      null,
      ({ anagrafica }: { anagrafica: Anagrafica | null }) => anagrafica,
    );
  }

  /** The record's tags. */
  getStickersBitMask(idAnagrafica: number): Observable<string> {
    return this.http
      .get<{ stickers: string }>($api`anagrafica/${idAnagrafica}/stickers`)
      .pipe(map(({ stickers }) => stickers));
  }
}
