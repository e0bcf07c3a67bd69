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

/** A request with everything that its form is made from. Nobody changes it. */
export interface TicketRemoteData {
  /** It isn't stored yet. */
  readonly isCreation: boolean;
  readonly ticketInformations: TicketInformations | null;
  readonly ticketSystemConfiguration: TicketSystemConfiguration;
  readonly motivoReclamo: MotivoReclamoDefinition;
}

export interface TicketInformations {
  readonly reclamo: Reclamo;
  readonly motiviReclamoDocumentiLog?: readonly MotiviReclamoDocumentiLog[] | null;
  readonly aidFields?: Readonly<Record<string, unknown>> | null;
  /** The customer may still send changes. */
  readonly isUpdatable: boolean;
  readonly workflows?: readonly WorkflowTransition[] | null;
  readonly isDraft: boolean;
}

export interface TicketSystemConfiguration {
  readonly aidFieldsDefinition?: readonly AidFieldDefinition[] | null;
  readonly motiviReclamoConfig: MotiviReclamoConfig;
  readonly motiviReclamoDynamicConfig?: MotiviReclamoDynamicConfig | null;
}
