/*
 * Turns the generator functions of the built-in details into one list of sources and appends those
 * given through the injection token. `DetailSourceConfigService` calls this once and keeps the
 * result, so the generators don't run again for each screen.
 */
import { InjectionToken, inject } from '@angular/core';
import { VeskPipeService } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../models/detail-config';
import { generateDetailConfig as anagrafica } from './details/anagrafica.detail';
import { generateDetailConfig as bancaAppoggio } from './details/banca-appoggio.detail';
import { generateDetailConfig as banche } from './details/banche.detail';
import { generateDetailConfig as contatto } from './details/contatto.detail';
import { generateDetailConfig as contratto } from './details/contratto.detail';
import { generateDetailConfig as creditcard } from './details/creditcard.detail';
import { generateDetailConfig as datiCatastali } from './details/dati-catastali.detail';
import { generateDetailConfig as dichiarazioneIva } from './details/dichiarazione-iva.detail';
import { generateDetailConfig as fattura } from './details/fattura.detail';
import { generateDetailConfig as fornitura } from './details/fornitura.detail';
import { generateProfileInfoConfig, generateProfilePrivacyConfig } from './details/info-profilo.detail';
import { generateDetailConfig as sede } from './details/sede.detail';

/**
 * Each generator is called with the pipe service, but one that needs no pipes may leave out the
 * parameter. A new built-in detail has to be listed here to be found by its id.
 */
const SOURCES: ((pipes: VeskPipeService) => DetailSourceConfig)[] = [
  anagrafica,
  bancaAppoggio,
  banche,
  contatto,
  contratto,
  creditcard,
  datiCatastali,
  dichiarazioneIva,
  fattura,
  fornitura,
  generateProfileInfoConfig,
  generateProfilePrivacyConfig,
  sede,
];

/** Sources of details that an embedding page adds, each with `multi: true`. */
export const DETAIL_CONFIGURATIONS = new InjectionToken<DetailSourceConfig[]>('VeskDetailConfigurations', {
  // Without a provider the token gives an empty list, so the spread below works in an application
  // that adds nothing.
  factory: () => [],
});

/**
 * The sources of all details. They load with the first screen that has a detail, so no module of the start may import
 * them.
 */
export function injectDetailSources(): readonly DetailSourceConfig[] {
  const pipes = inject(VeskPipeService);
  // Built-in sources come first. A lookup takes the first match, so an added source with the id of
  // a built-in one is not found and can't replace it.
  return [...SOURCES.map((generate) => generate(pipes)), ...inject(DETAIL_CONFIGURATIONS)];
}
