/*
 * Fetches the sites of one customer record for a request. Unless the caller asks for supplied
 * sites, the list goes out as the sites service gives it; otherwise it is joined with the contract
 * lines of the same record and narrowed by sitesInSupply.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, map } from 'rxjs';
import { MacroStato } from '@vesk-common/enums/contratto/macro-stato';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import type { SedeRow } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { sitesInSupply } from '../utils/sites-in-supply';

const SITE = [
  'idtipiSede',
  'indirizzo',
  'localita',
  'provincia',
  'idsede',
  'schedaTecnicaEeToday.dataAllacciamento',
  'schedaTecnicaGasToday.dataAllacciamento',
];
const CONTRACT = [
  'idsede',
  'codUtility',
  'idstatoRiga',
  'dataInizioValidita',
  'dataFineValidita',
  'dataCessazione',
];

/** The sites that a request may be about. */
@Injectable({ providedIn: 'root' })
export class ReclamoSediService {
  private readonly sedi = inject(SediService);
  private readonly contratti = inject(ContrattiService);

  get(idAnagrafica: number, sediInFornitura = false): Observable<SedeRow[]> {
    const sites = this.sedi.get([idAnagrafica], [], SITE);
    if (!sediInFornitura) {
      return sites;
    }
    const contracts = this.contratti.getContratti({
      idAnagrafiche: [idAnagrafica],
      macrostati: [MacroStato.ATTIVO, MacroStato.NONATTIVO],
      properties: CONTRACT,
      distinct: true,
    });
    // Nothing comes out until both lists have arrived. A new emission of either one filters again,
    // against the moment of that emission and not of the call.
    return combineLatest([sites, contracts]).pipe(
      map(([all, lines]) => sitesInSupply(all, lines, new Date())),
    );
  }
}
