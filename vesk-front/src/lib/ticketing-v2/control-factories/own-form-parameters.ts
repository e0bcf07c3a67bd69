/*
 * Gathers what the own form of an automated type needs from the remote data and the customer's
 * details. The result lacks isDisabled, which the caller has to add.
 */
import { SpecializedFormParameters } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/models/specialized-form';
import { TicketRemoteData } from '../models/ticket-remote-data';

export type OwnFormParameters = Omit<SpecializedFormParameters, 'isDisabled'>;

/** The parameters of the own form of an automated type. */
export function ownFormParameters(
  { ticketSystemConfiguration, motivoReclamo }: TicketRemoteData,
  customer: Pick<OwnFormParameters, 'anagrafica' | 'user' | 'moduli'>,
): OwnFormParameters {
  // These defaults replace undefined, so a missing configuration reaches the form as null; a
  // missing motivoGuid goes the other way and becomes undefined.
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
