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
  /** The date of the request. */
  datpmo?: Date | null;
  /** The subject. */
  motivoReclamo: string;
  /** The description. */
  dettagli: string;
  /** The retailer's answer. */
  risoluzione?: string | null;
  reclamiSedi?: ReclamiSede[] | null;
}

/** A site or an invoice that a request is about. */
export interface ReclamiSede {
  idreclamo: number;
  idreclamiSede: number;
  idsede: number;
  idfattura?: number;
  numeroFattura?: string;
}

export interface WorkflowTransition {
  idStepPrev?: number | null;
  idStepNext: number;
  idStato: number;
  /** True for the preferred one of several transitions from the same step. */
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
  /** True if the customer may still change the request. */
  isUpdatable?: boolean;
  workflow?: WorkflowTransition[] | null;
}

/** The body of a call that creates or updates a request. */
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
