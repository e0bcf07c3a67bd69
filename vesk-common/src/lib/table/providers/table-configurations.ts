import { InjectionToken, inject } from '@angular/core';
import { VeskPipeService } from '@vesk-common/pipes';
import { TableSourceConfig } from '../models/table-source-config';
import { generateTableConfig as consumiFatturatiEnergia } from './tables/consumi-fatturati-energia.table';
import { generateTableConfig as consumiFatturatiGas } from './tables/consumi-fatturati-gas.table';
import { generateTableConfig as contatti } from './tables/contatti.table';
import { generateTableConfig as creditcardList } from './tables/creditcard-list.table';
import { generateTableConfig as elencoDownloads } from './tables/elenco-downloads.table';
import { generateTableConfig as elencoFatture } from './tables/elenco-fatture.table';
import { generateTableConfig as graficiIndici } from './tables/grafici-indici.table';
import { generateTableConfig as listaBanche } from './tables/lista-banche.table';
import { generateTableConfig as listaContratti } from './tables/lista-contratti.table';
import { generateTableConfig as listaDatiCatastali } from './tables/lista-dati-catastali.table';
import { generateTableConfig as listaDichiarazioniIva } from './tables/lista-dichiarazioni-iva.table';
import { generateTableConfig as listaSedi } from './tables/lista-sedi.table';
import { generateTableConfig as misureDatiCosphi } from './tables/misure-dati-cosphi.table';
import { generateTableConfig as misureDatiCurve } from './tables/misure-dati-curve.table';
import { generateTableConfig as misureDatiFasce } from './tables/misure-dati-fasce.table';
import { generateTableConfig as misureDatiSbilancio } from './tables/misure-dati-sbilancio.table';
import { generateTableConfig as movimenti } from './tables/movimenti.table';
import { generateTableConfig as previsioniCurve } from './tables/previsioni-curve.table';
import { generateTableConfig as previsioniStorico } from './tables/previsioni-storico.table';
import { generateTableConfig as storicoLettureEnergia } from './tables/storico-letture-energia.table';
import { generateTableConfig as storicoLettureGas } from './tables/storico-letture-gas.table';
import { generateTableConfig as storicoReclami } from './tables/storico-reclami.table';
import { generateTableConfig as totaliFatture } from './tables/totali-fatture.table';

const SOURCES = [
  consumiFatturatiEnergia,
  consumiFatturatiGas,
  contatti,
  creditcardList,
  listaDichiarazioniIva,
  elencoDownloads,
  elencoFatture,
  graficiIndici,
  listaContratti,
  listaBanche,
  listaDatiCatastali,
  listaSedi,
  storicoLettureGas,
  storicoLettureEnergia,
  storicoReclami,
  movimenti,
  totaliFatture,
  misureDatiCurve,
  misureDatiFasce,
  misureDatiCosphi,
  misureDatiSbilancio,
  previsioniStorico,
  previsioniCurve,
];

/** Sources of tables that an embedding page adds, each with `multi: true`. */
export const TABLE_CONFIGURATIONS = new InjectionToken<TableSourceConfig[]>('VeskTableConfigurations', {
  factory: () => [],
});

/**
 * The sources of all tables. They load with the first screen that has a table, so no module of the start may import
 * them. All screens share them: copy a source before you change it.
 */
export function injectTableSources(): readonly TableSourceConfig[] {
  const pipes = inject(VeskPipeService);
  return [...SOURCES.map((generate) => generate(pipes)), ...inject(TABLE_CONFIGURATIONS)];
}
