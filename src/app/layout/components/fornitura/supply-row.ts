import { Contratto } from '@vesk-front/contratto/services/contratti.service';

/** A supply that the customer can choose. */
export interface SupplyRow extends Contratto {
  idsede: number;
  codicePunto: string | null;
  provincia: string | null;
}
