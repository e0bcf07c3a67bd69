import { ContractTemplateModel } from './contract-template';

/** What somebody signs up to. */
export interface AdesioneConfig {
  adesione: Adesione;
  vociProdotto?: { vociEE?: VoceProdotto[] | null; vociGAS?: VoceProdotto[] | null } | null;
  template: ContractTemplateModel;
}

export interface Adesione {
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
  Contratto: { IdAdesione?: number; [entity: string]: unknown };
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

export enum TipoIndicizzazione {
  Fissa = 'F',
  Variabile = 'V',
}

export interface PrezziProdotto {
  indicizzazione: TipoIndicizzazione;
  prezzoF0?: number | null;
  prezzoF1?: number | null;
  prezzoF2?: number | null;
  prezzoF3?: number | null;
  prezzoSmc?: number | null;
  prezzoScontoCarica?: number | null;
  prezzoScontoOnline?: number | null;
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
