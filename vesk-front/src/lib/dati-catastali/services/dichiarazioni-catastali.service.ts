/*
 * Sends declarations to the server and tells which commands a site allows. The permission methods
 * read only the declaration already loaded with the site and make no request. Both kinds of save
 * share one path, which also clears what the Apollo client remembers.
 */
import { Injectable, inject } from '@angular/core';
import { isSameMonth } from 'date-fns';
import { Observable, finalize } from 'rxjs';
import { withStraightApostrophes } from '@qor/text/apostrophes';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { Sede } from '@vesk-front/sede/models/sede';
import {
  DichiarazioneCatastaleSaveBody,
  DichiarazioneCatastaleStato,
} from '../models/dichiarazione-catastale';

type Declared = Pick<Sede, 'dichiarazioneCatastale'>;

/** Saves cadastral declarations: one a month for each site. */
@Injectable({ providedIn: 'root' })
export class DichiarazioniCatastaliService {
  private readonly http = inject(AuthHttpService);

  createDichiarazioneCatastale(body: DichiarazioneCatastaleSaveBody): Observable<unknown> {
    return this.save(this.http.post<VeskResponse>($api`dati-catastali/dichiarazione-catastale`, body));
  }

  updateDichiarazioneCatastale(body: DichiarazioneCatastaleSaveBody): Observable<unknown> {
    return this.save(this.http.put<VeskResponse>($api`dati-catastali/dichiarazione-catastale`, body));
  }

  /** Asks the server whether the town is that of the site. */
  checkComuneCatastale(
    idSede: number,
    codComune: string | null | undefined,
    descrizioneComune: string | null | undefined,
  ): Observable<{ isValid: boolean } | null> {
    // A missing code is sent as an empty string, so the parameter is present in the query.
    const params = {
      idSede,
      codiceComune: codComune ?? '',
      descrizioneComune: withStraightApostrophes(descrizioneComune),
    };
    return this.http
      .get<VeskResponse<{ isValid: boolean }>>($api`dati-catastali/comune/exists`, {
        params,
      })
      .pipe(veskResponseData);
  }

  /**
   * Without a declaration the result is false. DaValidare is 0, so a test for truthiness would
   * fail here.
   */
  canDaticatastaliEdit({ dichiarazioneCatastale: declared }: Declared): boolean {
    return declared?.idstato === DichiarazioneCatastaleStato.DaValidare;
  }

  /**
   * Compares calendar months, not days: a declaration of 28 February allows a new one on 1 March.
   * The state doesn't matter, and a declaration without a date counts as made today, which blocks
   * a new one.
   */
  canDaticatastaliCreate({ dichiarazioneCatastale: declared }: Declared): boolean {
    const today = new Date();
    return !declared || !isSameMonth(declared.dataDichiarazione ?? today, today);
  }

  canDaticatastaliCreateOrEdit(sede: Declared): boolean {
    return this.canDaticatastaliEdit(sede) || this.canDaticatastaliCreate(sede);
  }

  /**
   * finalize also runs when the caller unsubscribes before the answer.
   */
  private save(call: Observable<VeskResponse>): Observable<unknown> {
    return call.pipe(
      veskResponseData,
      // Also after an error, because the server may have saved the declaration.
      finalize(() => this.http.apollo.forget()),
    );
  }
}
