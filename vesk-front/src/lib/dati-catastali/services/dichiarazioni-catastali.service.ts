import { Injectable, inject } from '@angular/core';
import { isSameMonth } from 'date-fns';
import { Observable, Subject, filter, finalize, fromEvent } from 'rxjs';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/utils/vesk-response';
import { $api } from '@vesk-common-root/api';
import { Sede } from '@vesk-front/sede/models/sede';
import {
  DichiarazioneCatastaleSaveBody,
  DichiarazioneCatastaleStato,
} from '../models/dichiarazione-catastale';

type Declared = Pick<Sede, 'dichiarazioneCatastale'>;

/** Each site gets one declaration a month. */
@Injectable({ providedIn: 'root' })
export class DichiarazioniCatastaliService {
  private readonly http = inject(AuthHttpService);
  private readonly changes = new Subject<void>();

  /** The server has a new declaration, or may have: what shows any asks again. */
  readonly changed$ = this.changes.asObservable();

  constructor() {
    // A page that the browser has kept shows what was there when it was left.
    fromEvent<PageTransitionEvent>(window, 'pageshow')
      .pipe(filter(({ persisted }) => persisted))
      .subscribe(() => this.tellChange());
  }

  createDichiarazioneCatastale(body: DichiarazioneCatastaleSaveBody): Observable<unknown> {
    return this.save(this.http.post<VeskResponse>($api`dati-catastali/dichiarazione-catastale`, body));
  }

  updateDichiarazioneCatastale(body: DichiarazioneCatastaleSaveBody): Observable<unknown> {
    return this.save(this.http.put<VeskResponse>($api`dati-catastali/dichiarazione-catastale`, body));
  }

  /** Whether a municipality is that of the site. */
  checkComuneCatastale(
    idSede: number,
    codComune: string | null | undefined,
    descrizioneComune: string | null | undefined,
  ): Observable<{ isValid: boolean } | null> {
    const params = { idSede, codiceComune: codComune ?? '', descrizioneComune };
    return this.http
      .get<VeskResponse<{ isValid: boolean }>>($api`dati-catastali/comune/exists`, {
        params,
        context: failsInPlace(),
      })
      .pipe(veskResponseData);
  }

  canDaticatastaliEdit({ dichiarazioneCatastale: declared }: Declared): boolean {
    return declared?.idstato === DichiarazioneCatastaleStato.DaValidare;
  }

  canDaticatastaliCreate({ dichiarazioneCatastale: declared }: Declared): boolean {
    const today = new Date();
    return !declared || !isSameMonth(declared.dataDichiarazione ?? today, today);
  }

  canDaticatastaliCreateOrEdit(sede: Declared): boolean {
    return this.canDaticatastaliEdit(sede) || this.canDaticatastaliCreate(sede);
  }

  private save(call: Observable<VeskResponse>): Observable<unknown> {
    return call.pipe(
      veskResponseData,
      finalize(() => this.tellChange()),
    );
  }

  private async tellChange(): Promise<void> {
    await this.http.apollo.forget('sedi');
    this.changes.next();
  }
}
