import { Observable } from 'rxjs';

/** The parts that a page shows. */
export interface ConsumiShowConfiguration {
  customFilters?: boolean;
  chart?: boolean;
  table?: boolean;
  excelExportAction?: boolean;
  /** True for extractions of very many sites, which the server makes in another way. */
  massiveExportEnabled?: boolean;
}

export interface ConsumiConfiguration {
  defaultLastMonths: number;
  show: ConsumiShowConfiguration;
}

/** `dataDal` and `dataAl` are the first days of the first and the last month. */
export interface ConsumiFilters {
  dataDal: Date;
  dataAl: Date;
  idSedi: number[];
  idAnagrafica: number[];
}

/** The server's names for electricity and gas. */
export type BilledUtility = 'ee' | 'gas';

/** The parameters of an extraction. */
export interface ConsumiRequest {
  /** Dates without a time. */
  from: string;
  to: string;
  idSede: string[];
  idAnagrafica: number[];
  massive: boolean;
}

/** A billed month of electricity in kWh: by time band, at peak hours, off peak, and in total. */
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

/** The progress of an extraction by the server. */
export interface ServerJobHandle {
  /** In percent. */
  readonly progress$: Observable<number>;
  readonly phaseMessage$: Observable<string>;
}
