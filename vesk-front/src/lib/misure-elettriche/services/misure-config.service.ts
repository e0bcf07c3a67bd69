import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { MisureConfig, TipoMisura } from '@vesk-common/misure-elettriche';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';

/** Loads the data sources of a kind of measures. */
@Injectable({ providedIn: 'root' })
export class MisureConfigService {
  private readonly http = inject(AuthHttpService);

  getConfig(tipoMisura: TipoMisura): Observable<MisureConfig[] | null> {
    return this.http
      .get<VeskResponse<MisureConfig[]>>($api`misure/config/${tipoMisura}`)
      .pipe(veskResponseData);
  }
}
