export interface LetturaGas {
  idSede: number;
  data: Date;
  lettura: number;
  /** Who took the reading. */
  origineDati: string | null;
  pcs?: number | null;
  tipoLettura?: string | null;
  idTipoLettura?: number | null;
}

type Register = `lettura${'Attiva' | 'Reattiva' | 'Potenza'}F${1 | 2 | 3 | 4}`;

/** F1 to F3 are the time bands; F4 is the one register of a meter without them. */
export type LetturaEnergia = Record<Register, number | null> &
  Pick<LetturaGas, 'idSede' | 'data' | 'origineDati'>;

/** What a query for the readings of one site yields. */
export interface SedeLettureGas {
  letturaGas?: LetturaGas[] | null;
}

export interface SedeLettureEnergia {
  letturaEne?: LetturaEnergia[] | null;
}
