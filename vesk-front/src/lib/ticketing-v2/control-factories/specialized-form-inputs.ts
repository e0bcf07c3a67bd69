/*
 * Builds the inputs of a specialized form from the system configuration, the request type and the
 * customer's details. It needs just two parts of the remote data, so it can be called before a
 * whole ticket exists.
 */
import { SpecializedFormParameters } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/models/specialized-form';
import { TicketRemoteData } from '../models/ticket-remote-data';

/**
 * isDisabled is left out because it doesn't follow from this data; the caller supplies it.
 */
export type SpecializedFormInputs = Omit<SpecializedFormParameters, 'isDisabled'>;

/** The parameters of the specialized form of an automated type. */
export function specializedFormInputs(
  {
    ticketSystemConfiguration,
    motivoReclamo,
  }: Pick<TicketRemoteData, 'ticketSystemConfiguration' | 'motivoReclamo'>,
  customer: Pick<SpecializedFormInputs, 'anagrafica' | 'user' | 'moduli'>,
): SpecializedFormInputs {
  // Undefined turns into null here, while a null motivoGuid turns into undefined below.
  const { motiviReclamoDynamicConfig = null, aidFieldsDefinition = null } = ticketSystemConfiguration;
  return {
    motivoGuid: motivoReclamo.motivoGuid ?? undefined,
    environment: 'user',
    idMotivoReclamo: motivoReclamo.idMotivoReclamo,
    dynamicConfig: motiviReclamoDynamicConfig,
    applicationFieldDefinitions: aidFieldsDefinition,
    ...customer,
  };
}
