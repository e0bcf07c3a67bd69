import { textSearch } from '@qor/text/search';
import { Contratto } from '@vesk-front/contratto/models/contratto';
import { SupplySelection } from '@vesk-front/fornitura/store/fornitura.models';

/** A supply that the customer can choose. */
export interface SupplyRow extends Contratto {
  idsede: number;
  codicePunto: string | null;
  provincia: string | null;
}

/** Names of the supply point's code, by service. */
export const POINT_LABELS: Partial<Record<string, string>> = { EE: 'POD', GAS: 'PDR' };

/** Finds supplies whose point code or address contains the text. */
export function searchSupplies(rows: SupplyRow[], text: string): SupplyRow[] {
  const isFound = textSearch(text);
  return rows.filter(({ codicePunto, indirizzo, localita, descrizioneSede }) =>
    isFound([codicePunto, indirizzo, localita, descrizioneSede].join(' ')),
  );
}

export function toSupplySelection(row: SupplyRow, showIdSede?: boolean): SupplySelection {
  return {
    idRigaContratto: row.idrigaContratto,
    idSede: row.idsede,
    codUtility: row.codUtility,
    description: `${row.indirizzo ?? ''}|${(showIdSede ? row.idsede : row.codicePunto) ?? ''}`,
  };
}
