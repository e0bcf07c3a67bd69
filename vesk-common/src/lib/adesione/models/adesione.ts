import { ContractTemplateModel } from './contract-template';

/** What somebody signs up to. */
export interface AdesioneConfig {
  adesione: Adesione;
  vociProdotto?: { vociEE?: VoceProdotto[] | null; vociGAS?: VoceProdotto[] | null } | null;
  template: ContractTemplateModel;
}

interface Adesione {
  idAdesione: number;
  /** That of the offer, from the page's address. */
  token: string;
  /** Only the first counts. */
  adesioneProdotti: AdesioneProdotto[];
  /** The token of the offer that this one can be changed for. */
  twinToken?: string | null;
  twinTokenButtonLabel?: string | null;
}

export interface AdesioneProdotto {
  idProdottoEE?: number | null;
  idProdottoGAS?: number | null;
  idProdottoEENavigation?: { descrINFattura: string } | null;
  idProdottoGASNavigation?: { descrINFattura: string } | null;
}

/** Something that a product may include. */
export interface VoceProdotto {
  idProdottiVoceCnt: number;
  descrizione: string;
  tooltip?: string | null;
  valore: unknown;
}

/** The contract that the server keeps while it is being signed, and the right to change it. */
export interface StageAuth {
  IdStage: number | null;
  Token: string | null;
}

export interface AdesioneSaveModel extends StageAuth {
  Contratto: { IdAdesione: number; [entity: string]: unknown };
}

/** What the server still asks for before a contract goes on, or is complete. */
export interface ContractValidationsResult {
  toContinue: { confirmEmail: boolean; confirmPhone: boolean; sendEmail: boolean };
  toComplete: { confirmViaEmail: boolean; confirmViaPhone: boolean };
}

export interface ContractRecoveryResult {
  /** The customer may get a link by which to go on later. */
  sendEmail: boolean;
}

/** The supply that somebody takes over. */
export interface InfoVolturato {
  esito: boolean;
  puntoEnergia?: Record<'energiaAnno' | 'potDis' | 'potImp' | 'ideneTensione', unknown> | null;
  puntoGas?: Record<'gasAnno' | 'idGasCategoriaUso' | 'idTipoAllocazione', unknown> | null;
  sedeFornitura?: Record<
    'cap' | 'civico' | 'idDug' | 'nazione' | 'provincia' | 'idComune' | 'toponimo',
    unknown
  > | null;
}

/** What stands in the address of a save. An existing contract is only changed for who knows its token. */
export interface AdesioneParams {
  IdStage?: number | null;
  token?: string | null;
  [name: string]: string | number | boolean | null | undefined;
}

/** A person's tax code, and what it has to fit. */
export interface CfiscCheck {
  codiceFiscale: string;
  nome: string;
  cognome: string;
  dataNascita?: Date | null;
  nazione?: string | null;
  codiceComune?: string | null;
  sesso?: string | null;
}

/** A supply that is to be taken over, and by what its holder is known. */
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
  /** 11 the card is somebody else's, 12 there is none of this code. */
  esito: number;
}

/** A paper that was sent for a contract. */
export interface UploadLogEntry {
  idUploadLog: number;
  userFileName: string;
}

export interface UploadEntry {
  files?: UploadLogEntry[] | null;
}
