import type { DichiarazioneCatastale } from '../../dati-catastali/models/dichiarazione-catastale';

/**
 * A site of a customer record, such as an office or a supply point. Optional properties are present when the query
 * selected them.
 */
export interface Sede {
  idsede: number;
  idanagrafica: number;
  codiceSede?: string | null;
  descrizioneSede?: string | null;
  /** Ids of its types, joined by ",": see `TipoSede`. */
  idtipiSede?: string | null;
  tipiSede?: string | null;
  idsedeFatturazione?: number | null;
  indirizzo?: string | null;
  cap?: string | null;
  localita?: string | null;
  provincia?: string | null;
  nazione?: string | null;
  cellulare?: string | null;
  telefono?: string | null;
  fax?: string | null;
  email?: string | null;
  idanagraficaNavigation?: { ragSoc?: string | null } | null;
  schedaTecnicaEeToday?: SchedaTecnicaEe | null;
  schedaTecnicaGasToday?: SchedaTecnicaGas | null;
  dichiarazioneCatastale?: DichiarazioneCatastale | null;
  /** POD or PDR. */
  podpdr?: string | null;
}

/** A site in a list. */
export interface SedeRow extends Sede {
  listTipiSede: number[];
  /** The address in one line, if the query selected address, town and province. */
  indirizzoFull?: string;
  /** A copy of `ragSoc`, because tables read it under this name. */
  'idanagraficaNavigation.ragSoc'?: string | null;
}

/** Today's technical sheet of an electricity supply point. */
export interface SchedaTecnicaEe {
  pod?: string | null;
  idtensione?: number | null;
  valoreTensione?: number | null;
  codiceTensione?: string | null;
  potenzaDisponibile?: number | null;
  potenzaImpegnata?: number | null;
  iddistributore?: number | null;
  distributore?: string | null;
  /** 1 for the customer's own home. */
  residente?: number | null;
  consumoAnnuo?: number | null;
  /** Time bands of the meter, and the digits of its registers. */
  numeroFasce?: number | null;
  numeroCifreAttiva?: number | null;
  numeroCifreReattiva?: number | null;
  numeroCifrePotenza?: number | null;
  dataAllacciamento?: Date | null;
}

/** Today's technical sheet of a gas supply point. */
export interface SchedaTecnicaGas {
  pdr?: string | null;
  remi?: string | null;
  idcategoriaUso?: number | null;
  categoriaUso?: string | null;
  idclassePrelievo?: number | null;
  classePrelievo?: string | null;
  dataAttivazione?: Date | null;
  iddistributore?: number | null;
  distributore?: string | null;
  /** 1 when the meter has a volume corrector. */
  correttore?: number | null;
  cifreContatore?: number | null;
  matricolaContatore?: string | null;
  matricolaCorrettore?: string | null;
  ccorrettivo?: number | null;
  pcs?: number | null;
  consumoAnnuo?: number | null;
  dataAllacciamento?: Date | null;
}
