import { MotiviReclamoConfigResource } from './motivi-reclamo';

/** A request as the server keeps it. */
export interface Reclamo {
  idreclamo: number;
  idanagrafica: number;
  idmotivoReclamo: number;
  /** `ReclamiStato`. */
  idstatoReclamo: number;
  idStatoReclamoNavigation?: { descrizione: string } | null;
  idstep?: number | null;
  /** When it was opened. */
  datpmo?: Date | null;
  /** The subject. */
  motivoReclamo: string;
  /** The description. */
  dettagli: string;
  /** What the retailer answered. */
  risoluzione?: string | null;
  reclamiSedi?: ReclamiSede[] | null;
}

/** What a request is about: a site or an invoice. */
export interface ReclamiSede {
  idreclamo: number;
  idreclamiSede: number;
  idsede: number;
  idfattura?: number;
  numeroFattura?: string;
}

export interface WorkflowTransition {
  idStepPrev: number | null;
  idStepNext: number;
  idStato: number;
  /** Preferred among those that leave the same step. */
  default?: boolean;
}

/** A document that the customer has uploaded. */
export interface MotiviReclamoDocumentiLog {
  idMotiviReclamoDocumenti: number;
  documentDefinitionLogId?: number;
  documentDefinitionLog: { documentDefinitionLogId?: number; userDocumentName: string };
}

export interface ReclamoResourceWithConfig {
  reclamo: Reclamo;
  aidFields?: Record<string, unknown> | null;
  motiviReclamoConfigResource?: MotiviReclamoConfigResource;
  motiviReclamoDocumentiLog?: MotiviReclamoDocumentiLog[] | null;
  /** The customer may still change it. */
  isUpdatable?: boolean;
  workflow?: WorkflowTransition[] | null;
}

/** What creates or changes a request. */
export interface TicketSaveBody {
  reclamo: {
    idreclamo: number;
    idfornitore: 0;
    idanagrafica: number | string;
    dataOra: Date;
    motivoReclamo: string;
    dettagli: string;
    idmotivoReclamo: number;
    idstatoReclamo: number;
    idstep: number | null;
    idreparto: number;
    codUtility?: string;
    idcanaleIn: number;
    reclamiSedi: ReclamiSede[];
  };
  aidFields: Record<string, unknown>;
}
