import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { DatiFasce, TipoFascia } from '../models/misure';
import { DatiMisureService } from './dati-misure.service';

/** Loads monthly energy by time bands. */
@Injectable({ providedIn: 'root' })
export class DatiFasceService extends DatiMisureService<DatiFasce> {
  private readonly client = inject(AuthHttpService);

  constructor() {
    super($api`misure/fasce`);
  }

  getTipiFasce(): Observable<TipoFascia[] | null> {
    return this.client.get<VeskResponse<TipoFascia[]>>($api`misure/tipi-fasce`).pipe(veskResponseData);
  }
}
