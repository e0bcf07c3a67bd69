import { Observable } from 'rxjs';

/** What of billed consumption a page shows. */
export interface ConsumiShowConfiguration {
  customFilters?: boolean;
  chart?: boolean;
  table?: boolean;
  excelExportAction?: boolean;
  /** The server prepares extractions of very many sites in another way. */
  massiveExportEnabled?: boolean;
}

export interface ConsumiConfiguration {
  defaultLastMonths: number;
  show: ConsumiShowConfiguration;
}

/** Both months are included, each as its first day. */
export interface ConsumiFilters {
  dataDal: Date;
  dataAl: Date;
  idSedi: number[];
  idAnagrafica: number[];
}

/** How the server names the two services. */
export type BilledUtility = 'ee' | 'gas';

/** What an extraction is about. */
export interface ConsumiRequest {
  /** Days without a time. */
  from: string;
  to: string;
  idSede: string[];
  idAnagrafica: number[];
  massive: boolean;
}

/** A billed month of electricity, in kWh: by time band, at peak hours and off them, and in all. */
export interface ConsumoFatturatoEE {
  competenza: Date;
  f0: number;
  f1: number;
  f2: number;
  f3: number;
  fp: number;
  op: number;
  tot: number;
}

/** A billed month of gas. */
export interface ConsumoFatturatoGas {
  competenza: Date;
  pcs: number;
  prelieviGJ: number;
  prelieviSMC: number;
}

/** How far a job of the server is. */
export interface ServerJobHandle {
  /** In percent. */
  readonly progress$: Observable<number>;
  readonly phaseMessage$: Observable<string>;
}
