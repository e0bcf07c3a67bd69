/*
 * Fetches the lists of choices for template fields, one GET request per method. Results are passed
 * on as the server sends them, with no mapping, caching or error handling here, so callers deal
 * with failures themselves. The row types are declarations that nothing checks at run time, and
 * the name of the id differs from list to list.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { LookupBase } from '@vesk-common/lookup/models/lookup-base';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';

/** Lists from which a template chooses the allowed values of a field. */
@Injectable({ providedIn: 'root' })
export class FieldSettingsRepository {
  private readonly http = inject(AuthHttpService);

  getModalitaInvioFattura(): Observable<{ valoreFlags: number; descrizione: string }[]> {
    return this.http.get($api`anagrafica/tipi-invio-fattura`);
  }

  getTensioniEnergia(): Observable<{ iDeneTensione: number; valore: string }[]> {
    return this.http.get($api`scheda-tecnica/ee/tensioni`);
  }

  getTipoIndirizzi(): Observable<LookupBase[]> {
    return this.http.get($api`lookup/tipo-indirizzi`);
  }

  /**
   * The path speaks of `giorni-uso`, while the rows are identified by `idGasClassePrelievo`.
   */
  getGasClassePrelievo(): Observable<{ idGasClassePrelievo: number; descrizione: string }[]> {
    return this.http.get($api`scheda-tecnica/gas/giorni-uso`);
  }

  getGasCategoriaUso(): Observable<{ idGasCategoriaUso: number; descrizione: string }[]> {
    return this.http.get($api`scheda-tecnica/gas/categorie-uso`);
  }

  getCanaliContatto(): Observable<LookupBase[]> {
    return this.http.get($api`lookup/canale/contatto`);
  }

  getFormeGiuridiche(): Observable<{ idAnaForma: number; sigla: string; descrizione: string }[]> {
    return this.http.get($api`anagrafica/forme-giuridiche`);
  }
}
