import {
  AidFieldDefinition,
  MotiviReclamoConfig,
  MotiviReclamoDynamicConfig,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import {
  MotiviReclamoDocumentiLog,
  Reclamo,
  WorkflowTransition,
} from '@vesk-common/ticketing/models/reclamo';

/** A request with its type and settings, from which the form is made. */
export interface TicketRemoteData {
  /** True for a new request. */
  readonly isCreation: boolean;
  readonly ticketInformations: TicketInformations | null;
  readonly ticketSystemConfiguration: TicketSystemConfiguration;
  readonly motivoReclamo: MotivoReclamoDefinition;
}

export interface TicketInformations {
  readonly reclamo: Reclamo;
  readonly motiviReclamoDocumentiLog?: readonly MotiviReclamoDocumentiLog[] | null;
  readonly aidFields?: Readonly<Record<string, unknown>> | null;
  /** True if the customer may still change the request. */
  readonly isUpdatable: boolean;
  readonly workflows?: readonly WorkflowTransition[] | null;
  readonly isDraft: boolean;
}

export interface TicketSystemConfiguration {
  readonly aidFieldsDefinition?: readonly AidFieldDefinition[] | null;
  readonly motiviReclamoConfig: MotiviReclamoConfig;
  readonly motiviReclamoDynamicConfig?: MotiviReclamoDynamicConfig | null;
}
