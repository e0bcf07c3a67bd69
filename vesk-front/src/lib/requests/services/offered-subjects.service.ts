import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, map, of } from 'rxjs';
import { MacroStato } from '@vesk-common/enums/contratto/macro-stato';
import { FattureStatoPagamento } from '@vesk-common/enums/ticketing/fatture-stato-pagamento';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { selectableSites } from '@vesk-common/ticketing/utils/sites-rule';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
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

/** The request for which sites or invoices are offered. */
export interface OfferedFor {
  config: MotiviReclamoConfig;
  idAnagrafica: number;
  /** Absent until the request is stored. */
  idReclamo?: number | null;
  /** True for a sent request. Then sites without supply and paid invoices are offered too, because it may name them. */
  isSent: boolean;
  /** True in the app, which reads missing settings of a type in another way than web pages. */
  isOfApp?: boolean;
}

/** The sites and invoices that a request may be about. */
@Injectable({ providedIn: 'root' })
export class OfferedSubjects {
  private readonly sedi = inject(SediService);
  private readonly contratti = inject(ContrattiService);
  private readonly fatture = inject(FattureService);

  getSites({ config, idAnagrafica, isSent, isOfApp }: OfferedFor): Observable<SedeRow[]> {
    const sites = this.sedi.get([idAnagrafica], [], SITE).pipe(map((all) => selectableSites(config, all)));
    if (!config.sediInFornitura || isSent) {
      return sites;
    }
    const contracts = this.contratti.getContratti({
      idAnagrafiche: [idAnagrafica],
      macrostati: [MacroStato.ATTIVO, MacroStato.NONATTIVO],
      properties: CONTRACT,
      distinct: true,
    });
    return combineLatest([sites, contracts]).pipe(
      map(([all, lines]) => sitesInSupply(all, lines, new Date(), isOfApp)),
    );
  }

  getInvoices({ config, idAnagrafica, idReclamo, isSent, isOfApp }: OfferedFor): Observable<Fattura[]> {
    const { statoPagamento, motiviReclamoTipiDoc } = config;
    if (isOfApp && !statoPagamento) {
      console.warn('The request type does not say which invoices it is for.');
      return of([]);
    }
    return this.fatture
      .getReclamoFattura(
        idAnagrafica,
        isSent ? FattureStatoPagamento.Entrambe : (statoPagamento ?? 0),
        (motiviReclamoTipiDoc ?? []).map(({ idTipoDoc }) => idTipoDoc),
        idReclamo,
      )
      .pipe(map((invoices) => invoices ?? []));
  }
}
