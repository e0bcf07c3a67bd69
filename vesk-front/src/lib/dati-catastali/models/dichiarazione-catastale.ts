import type { DatoCatastale, NomeInviato } from './dati-catastali';

/** The state of a declaration. */
export enum DichiarazioneCatastaleStato {
  /** The customer can correct the declaration only in this state. */
  DaValidare,
  Validato,
  Annullato,
}

/** A cadastral declaration of a site. It has only the requested fields. */
export interface DichiarazioneCatastale extends Partial<Record<DatoCatastale, string | number | null>> {
  iddichiarazione: number;
  idstato: DichiarazioneCatastaleStato;
  /** The name of the state. */
  stato?: string | null;
  dataDichiarazione?: Date | null;
  validoDal?: Date | null;
  validoAl?: Date | null;
}

export type DichiarazioneCatastaleSaveBody = Record<NomeInviato, string | number | null> & {
  IDSede: number;
  /** Only when an existing declaration is corrected. */
  IDDichiarazione?: number;
  Idstato?: DichiarazioneCatastaleStato;
  ValidoDal?: Date | null;
};

/** The fields that decide whether a declaration can be made or corrected. */
export const DECLARATION_STATE = [
  'stato',
  'idstato',
  'iddichiarazione',
  'dataDichiarazione',
  'validoDal',
  'validoAl',
].map((name) => `dichiarazioneCatastale.${name}`);
