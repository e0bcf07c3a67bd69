export type RegistroEnergia = `Lettura${'Attiva' | 'Reattiva' | 'Potenza'}F${1 | 2 | 3 | 4}`;

export interface LetturaSaveBody {
  data: Date;
  idRigaContratto: number;
  idSede: number;
  sendNotifica: boolean;
  /** A value of `TipoLettura`. */
  tipo: number | null;
}

/** A value that the form doesn't ask for is absent, not null. */
export interface LetturaGasSaveBody extends LetturaSaveBody {
  letturaContatore?: number | null;
  letturaCorrettore?: number | null;
}

/** All registers are present. Those that the meter lacks are null. */
export interface LetturaEnergiaSaveBody extends LetturaSaveBody, Record<RegistroEnergia, number | null> {
  numeroFasce: number | null;
}

/** The server's answer to a refused reading. The reading may have been saved all the same. */
export interface LetturaRefusal {
  errors?: Record<string, unknown> | null;
  data?: { letturaSaved?: boolean; notificaSent?: boolean } | null;
}
