import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** Somebody takes over a supply that the retailer has already. */
export function isTransfer({ Info }: ContrattoAdesione): boolean {
  return Info?.['Operazione'] === AdesioneOperazione.VolturaTitoloIII;
}
