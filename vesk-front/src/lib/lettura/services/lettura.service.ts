import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';
import { LetturaEnergiaSaveBody, LetturaGasSaveBody } from '../models/lettura-save-body';

/** Sends the readings that customers take themselves. */
@Injectable({ providedIn: 'root' })
export class LetturaService {
  private readonly http = inject(AuthHttpService);

  saveLetturaGas(lettura: LetturaGasSaveBody): Observable<unknown> {
    return this.http.post($api`lettura/gas/save`, lettura);
  }

  saveLetturaEnergia(lettura: LetturaEnergiaSaveBody): Observable<unknown> {
    return this.http.post($api`lettura/energia/save`, lettura);
  }

  /** Makes the lists of readings and of supplies ask the server again. */
  renewLists(): void {
    this.http.apollo.forget();
  }
}
