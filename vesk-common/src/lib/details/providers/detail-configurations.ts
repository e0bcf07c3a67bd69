import { InjectionToken, inject } from '@angular/core';
import { VeskPipeService } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../models/detail-config';
import * as bancaAppoggio from './details/banca-appoggio.detail';
import * as banche from './details/banche.detail';
import * as contratto from './details/contratto.detail';
import * as creditcard from './details/creditcard.detail';
import * as datiCatastali from './details/dati-catastali.detail';
import * as dichiarazioneIva from './details/dichiarazione-iva.detail';
import * as fattura from './details/fattura.detail';
import * as fornitura from './details/fornitura.detail';
import * as sede from './details/sede.detail';

const SOURCES = [
  bancaAppoggio,
  banche,
  contratto,
  creditcard,
  datiCatastali,
  dichiarazioneIva,
  fattura,
  fornitura,
  sede,
];

/**
 * The sources of all details, made with the first one that a screen asks for. They come with the screens that
 * ask: no module of the start may name them.
 */
export const DETAIL_CONFIGURATIONS = new InjectionToken<DetailSourceConfig[]>('VeskDetailConfigurations', {
  providedIn: 'root',
  factory: () => {
    const pipes = inject(VeskPipeService);
    return SOURCES.map(({ generateDetailConfig }) => generateDetailConfig(pipes));
  },
});
