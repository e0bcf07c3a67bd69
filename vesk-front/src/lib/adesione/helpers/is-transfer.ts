import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** True if the customer takes over a supply that the retailer already has. */
export function isTransfer({ Info }: ContrattoAdesione): boolean {
  return Info?.['Operazione'] === AdesioneOperazione.VolturaTitoloIII;
}
