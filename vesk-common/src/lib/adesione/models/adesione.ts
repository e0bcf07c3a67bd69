import { ContractTemplateModel } from './contract-template';

/** An offer, with the form that customers fill in to accept it. */
export interface AdesioneConfig {
  adesione: Adesione;
  vociProdotto?: { vociEE?: VoceProdotto[] | null; vociGAS?: VoceProdotto[] | null } | null;
  template: ContractTemplateModel;
}

interface Adesione {
  idAdesione: number;
  /** The token of the offer, from the page's address. */
  token: string;
  /** Only the first one is used. */
  adesioneProdotti: AdesioneProdotto[];
  /** The token of an alternative offer, the twin. The customer can change to it. */
  twinToken?: string | null;
  twinTokenButtonLabel?: string | null;
}

export interface AdesioneProdotto {
  idProdottoEE?: number | null;
  idProdottoGAS?: number | null;
  idProdottoEENavigation?: { descrINFattura: string } | null;
  idProdottoGASNavigation?: { descrINFattura: string } | null;
}

/** An optional item of a product. */
export interface VoceProdotto {
  idProdottiVoceCnt: number;
  descrizione: string;
  tooltip?: string | null;
  valore: unknown;
}

/** The "stage" of an unfinished contract: its id on the server, and the token that allows changes. */
export interface StageAuth {
  IdStage: number | null;
  Token: string | null;
}

export interface AdesioneSaveModel extends StageAuth {
  Contratto: { IdAdesione: number | string; [entity: string]: unknown };
}

/** The checks that the server still requires before the next step, or before the contract is complete. */
export interface ContractValidationsResult {
  toContinue: Partial<Record<'confirmEmail' | 'confirmPhone' | 'sendEmail', boolean>>;
  toComplete: Partial<Record<'confirmViaEmail' | 'confirmViaPhone', boolean>>;
}

export interface ContractRecoveryResult {
  /** True if the customer can get an email with a link to continue the contract later. */
  sendEmail: boolean;
}

/** The server's data about a supply that the customer takes over. */
export interface InfoVolturato {
  esito: boolean;
  puntoEnergia?: Record<'energiaAnno' | 'potDis' | 'potImp' | 'ideneTensione', unknown> | null;
  puntoGas?: Record<'gasAnno' | 'idGasCategoriaUso' | 'idTipoAllocazione', unknown> | null;
  sedeFornitura?: Record<
    'cap' | 'civico' | 'idDug' | 'nazione' | 'provincia' | 'idComune' | 'toponimo',
    unknown
  > | null;
}

/** The query parameters of a save. The server changes an existing contract only if the token is right. */
export interface AdesioneParams {
  IdStage?: number | null;
  token?: string | null;
  [name: string]: string | number | boolean | null | undefined;
}

/** A person's tax code, and the data that it must match. */
export interface CfiscCheck {
  codiceFiscale: string;
  nome: string;
  cognome: string;
  dataNascita?: Date | null;
  nazione?: string | null;
  codiceComune?: string | null;
  sesso?: string | null;
}

/** A supply that the customer takes over, and the data that identify its present holder. */
export interface VolturaCheck {
  pdp?: string | null;
  codFiscale?: string | null;
  partitaIva?: string | null;
  idAnagrafica?: string | null;
  tipoVoltura?: number | null;
  idAdesione?: number | null;
  idProdotto?: number | null;
}

export interface CodiceTesseraDorvResult {
  isValid: boolean;
  /** 11: the card doesn't match the birth date. 12: no card has this code. */
  esito: number;
}

/** A file that was uploaded for a contract. */
export interface UploadLogEntry {
  idUploadLog: number;
  userFileName: string;
}

export interface UploadEntry {
  files?: UploadLogEntry[] | null;
}
