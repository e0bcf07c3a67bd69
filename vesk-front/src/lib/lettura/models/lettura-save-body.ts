export type RegistroEnergia = `Lettura${'Attiva' | 'Reattiva' | 'Potenza'}F${1 | 2 | 3 | 4}`;

export interface LetturaSaveBody {
  data: Date;
  idRigaContratto: number;
  idSede: number;
  sendNotifica: boolean;
  /** See `TipoLettura`. */
  tipo: number | null;
}

/** A meter or corrector that the customer is not asked for has no value here, not even null. */
export interface LetturaGasSaveBody extends LetturaSaveBody {
  letturaContatore?: number | null;
  letturaCorrettore?: number | null;
}

/** Every register is there; those that the meter lacks are null. */
export interface LetturaEnergiaSaveBody extends LetturaSaveBody, Record<RegistroEnergia, number | null> {
  numeroFasce: number | null;
}

/** Why a reading was refused, and what became of it all the same. */
export interface LetturaRefusal {
  errors?: Record<string, unknown> | null;
  data?: { letturaSaved?: boolean; notificaSent?: boolean } | null;
}
