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

/** F1 to F3 are time bands. F4 is the only register of a meter without time bands. */
export type LetturaEnergia = Record<Register, number | null> &
  Pick<LetturaGas, 'idSede' | 'data' | 'origineDati'>;

/** The answer to a query for the readings of a site. */
export interface SedeLettureGas {
  letturaGas?: LetturaGas[] | null;
}

export interface SedeLettureEnergia {
  letturaEne?: LetturaEnergia[] | null;
}
