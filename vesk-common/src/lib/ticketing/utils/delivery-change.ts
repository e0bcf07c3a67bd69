import { isSame } from '@qor/select/list-item';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { MotiviReclamoDynamicConfig, MotivoReclamoDefinition } from '../models/motivi-reclamo';
import { readList } from './json-list';

/** True if requests of this type change the delivery of bills. */
export function isDeliveryChange(type: Pick<MotivoReclamoDefinition, 'motivoGuid'> | null): boolean {
  return type?.motivoGuid?.toUpperCase() === TicketGuid.ModalitaInvioFattura;
}

/** True if customers with this delivery of bills can ask for another one. In the settings, null stands for no delivery. */
export function canChangeDelivery(
  config: MotiviReclamoDynamicConfig | null | undefined,
  valoreFlags: number | null | undefined,
): boolean {
  const closed = readList(config?.disabilitazioneAperturaTicketAnagrafica);
  return !closed.some((mode) => isSame(mode, valoreFlags ?? null));
}
