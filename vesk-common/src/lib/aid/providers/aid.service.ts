/*
 * Reads the extra fields of a kind of entity, and the values of one record, from the server. The
 * `fieldName` of a configuration is the key under which its value comes back. Both methods unwrap
 * `data` from the reply and pass errors on to the caller.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { AidFieldValues, AidIndiciConfig } from '../models/aid-indici-config';

/** Extra fields that the retailer has added to an entity, and their values. */
@Injectable({ providedIn: 'root' })
export class AidService {
  private readonly http = inject(AuthHttpService);

  /**
   * Gives undefined when the reply carries no `data`.
   */
  getConfigurations(entity: string): Observable<AidIndiciConfig[] | undefined> {
    return this.http
      .get<VeskResponse<AidIndiciConfig[]>>($api.raw`${entity}/aid-fields`)
      .pipe(map(({ data }) => data));
  }

  /**
   * Reads, although it posts: the body is the list of properties asked for, and the record's id
   * ends the path.
   */
  getValues(
    entity: string,
    id: number | string,
    properties: readonly string[],
  ): Observable<AidFieldValues | undefined> {
    return this.http
      .post<VeskResponse<AidFieldValues>>($api.raw`${entity}/aid-fields/${id}`, properties)
      .pipe(map(({ data }) => data));
  }
}
