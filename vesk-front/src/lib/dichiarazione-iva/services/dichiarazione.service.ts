/*
 * Reads declarations with GraphQL queries, whose text is put together here. Both public methods
 * end in `query`, which adds the id of the declaration to the fields and unwraps the answer.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { graphqlutils_prepareArg, prepareGraphQLQuery } from '@vesk-common/graphql/graph-ql-utils';
import { VatDeclarationRecord } from '../models/vat-declaration';

/** Ids are checked, because links can contain invalid ones. */
const INTEGER = /^-?(0|[1-9]\d*)$/;

@Injectable({ providedIn: 'root' })
export class DichiarazioneIvaService {
  private readonly http = inject(AuthHttpService);

  /**
   * Adds `idanagrafica` to the fields, because selecting a row needs it along with
   * `iddichiarazione`.
   */
  get(idanagrafica: number, properties: string[]): Observable<VatDeclarationRecord[]> {
    return this.query(graphqlutils_prepareArg('idanagrafica', idanagrafica), ['idanagrafica', ...properties]);
  }

  /** Emits undefined when the server has no such declaration. */
  getDettaglio(
    idanagrafica: number | undefined,
    iddichiarazione: number,
    properties: string[],
  ): Observable<VatDeclarationRecord | undefined> {
    // The test is on the text of the id, so 7 and "7" pass, while undefined becomes "undefined"
    // and fails, as does "07".
    return [idanagrafica, iddichiarazione].every((id) => INTEGER.test(String(id)))
      ? this.query(`idanagrafica: ${idanagrafica}, iddichiarazione: ${iddichiarazione}`, properties).pipe(
          map((found) => found.at(0)),
        )
      : of(undefined);
  }

  private query(args: string, properties: string[]): Observable<VatDeclarationRecord[]> {
    // A field that the caller also names still appears once in the query.
    const fields = prepareGraphQLQuery(['iddichiarazione', ...properties]);
    return this.http.query(
      `{ dichiarazioneIva(${args}) {${fields} } }`,
      null,
      ({ dichiarazioneIva }: { dichiarazioneIva: VatDeclarationRecord[] }) => dichiarazioneIva,
    );
  }
}
