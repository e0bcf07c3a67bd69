import type { DatoCatastale, NomeInviato } from './dati-catastali';

/** A site without a declaration has no state. */
export enum DichiarazioneCatastaleStato {
  /** The only state in which the customer may correct it. */
  DaValidare,
  Validato,
  Annullato,
}

/** What the land registry knows of a supplied property, as the customer declared it. It has what was asked for. */
export interface DichiarazioneCatastale extends Partial<Record<DatoCatastale, string | number | null>> {
  iddichiarazione: number;
  idstato: DichiarazioneCatastaleStato;
  /** The state in the server's words. */
  stato?: string | null;
  dataDichiarazione?: Date | null;
  validoDal?: Date | null;
  validoAl?: Date | null;
}

export type DichiarazioneCatastaleSaveBody = Record<NomeInviato, string | number | null> & {
  IDSede: number;
  /** Only of a declaration that is there already. */
  IDDichiarazione?: number;
  Idstato?: DichiarazioneCatastaleStato;
  ValidoDal?: Date | null;
};

/** What decides about a declaration, asked for with every site. */
export const DECLARATION_STATE = [
  'stato',
  'idstato',
  'iddichiarazione',
  'dataDichiarazione',
  'validoDal',
  'validoAl',
].map((name) => `dichiarazioneCatastale.${name}`);
