import { MotiviReclamoDynamicConfig } from '../models/motivi-reclamo';
import { readList } from './json-list';

/** Whether somebody whose bills come in this way may ask for another one. */
export function canChangeDelivery(
  config: MotiviReclamoDynamicConfig | null | undefined,
  valoreFlags: number | null | undefined,
): boolean {
  return !readList(config?.disabilitazioneAperturaTicketAnagrafica).includes(valoreFlags ?? null);
}
