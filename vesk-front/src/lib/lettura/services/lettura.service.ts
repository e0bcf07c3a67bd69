/*
 * Posts a gas or an electricity reading to its own endpoint and returns the resulting observable
 * as it is. Errors aren't caught here, so callers have to handle a refused reading themselves.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';
import { LetturaEnergiaSaveBody, LetturaGasSaveBody } from '../models/lettura-save-body';

/** Saves the readings that customers send. */
@Injectable({ providedIn: 'root' })
export class LetturaService {
  private readonly http = inject(AuthHttpService);

  saveLetturaGas(lettura: LetturaGasSaveBody): Observable<unknown> {
    return this.http.post($api`lettura/gas/save`, lettura);
  }

  saveLetturaEnergia(lettura: LetturaEnergiaSaveBody): Observable<unknown> {
    return this.http.post($api`lettura/energia/save`, lettura);
  }
}
