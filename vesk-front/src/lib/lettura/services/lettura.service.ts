import { Injectable, inject } from '@angular/core';
import { Observable, finalize } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';
import { LetturaEnergiaSaveBody, LetturaGasSaveBody } from '../models/lettura-save-body';

/** Sends the readings that customers take themselves. */
@Injectable({ providedIn: 'root' })
export class LetturaService {
  private readonly http = inject(AuthHttpService);

  saveLetturaGas(lettura: LetturaGasSaveBody): Observable<unknown> {
    return this.save('gas', lettura);
  }

  saveLetturaEnergia(lettura: LetturaEnergiaSaveBody): Observable<unknown> {
    return this.save('energia', lettura);
  }

  private save(meter: string, lettura: LetturaGasSaveBody | LetturaEnergiaSaveBody): Observable<unknown> {
    return (
      this.http
        .post($api`lettura/${meter}/save`, lettura)
        // Also when the answer is lost.
        .pipe(finalize(() => this.http.apollo.forget()))
    );
  }
}
