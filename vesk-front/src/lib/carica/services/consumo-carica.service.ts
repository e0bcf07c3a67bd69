/*
 * Requests a site's report from the address for its type of supply and adds the derived values to
 * each month, so the charts needn't calculate them.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';
import { ReportCaricaReply, ReportConsumiCarica, toConsumoCarica } from '../models/consumo-carica';

/** Loads the monthly consumption and charges of a site. */
@Injectable({ providedIn: 'root' })
export class ConsumoCaricaService {
  private readonly http = inject(AuthHttpService);

  /** Emits the latest months; null for a site without a supply. */
  getConsumiCarica(
    idSede: number,
    tipoSede: TipoSede,
    lastMonths = 1,
  ): Observable<ReportConsumiCarica | null> {
    // Looks up the address by type. A type other than these two finds undefined.
    const url = {
      [TipoSede.Energia as number]: $api`carica/consumi-energia/${idSede}`,
      [TipoSede.Gas as number]: $api`carica/consumi-gas/${idSede}`,
    }[tipoSede];
    // Without an address no request is sent, and the caller gets null as a normal value, not as an
    // error.
    return url
      ? this.http
          .get<ReportCaricaReply>(url, { params: { lastMonths } })
          .pipe(map((report) => ({ ...report, consumiCarica: report.consumiCarica.map(toConsumoCarica) })))
      : of(null);
  }
}
