import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { MotiviReclamoDynamicConfig, MotivoReclamoDefinition } from '../models/motivi-reclamo';
import { readList } from './json-list';

/** With requests of this type customers ask for another delivery of their bills. */
export function isDeliveryChange(type: Pick<MotivoReclamoDefinition, 'motivoGuid'> | null): boolean {
  return type?.motivoGuid?.toUpperCase() === TicketGuid.ModalitaInvioFattura;
}

/** Whether somebody whose bills come in this way may ask for another one. */
export function canChangeDelivery(
  config: MotiviReclamoDynamicConfig | null | undefined,
  valoreFlags: number | null | undefined,
): boolean {
  return !readList(config?.disabilitazioneAperturaTicketAnagrafica).includes(valoreFlags ?? null);
}
