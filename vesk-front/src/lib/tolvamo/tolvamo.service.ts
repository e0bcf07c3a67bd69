/*
 * Asks the backend for the partner link of one customer record. Both fields of the reply may be
 * missing or null, so the caller has to check them.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';

interface TolvamoReply {
  url?: string | null;
  isVisible?: boolean | null;
}

@Injectable({ providedIn: 'root' })
export class TolvamoService {
  private readonly http = inject(AuthHttpService);

  getUrl(idAnagrafica: number): Observable<TolvamoReply> {
    return this.http.get($api`tolvamo/`, { params: { idAnagrafica } });
  }
}
