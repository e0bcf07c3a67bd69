import { Utility } from '@vesk-common/enums/fornitura';
import { toCapitalCase } from '@vesk-common/text/capital-case';
import { MacroStato } from '@vesk-common/enums/contratto';
import { Contratto } from '@vesk-front/contratto/models/contratto';

/** A contract line with the fields that readings need. */
export type FornituraLettura = Contratto & { idsede: number };

export const MACROSTATI_PER_LETTURA = [MacroStato.ATTIVO];

export const PROPERTIES_CONTRATTI = [
  'canInsertLettura',
  'codicePunto',
  'codUtility',
  'finestraLetturaAl',
  'finestraLetturaDal',
  'idmacroStato',
  'idsede',
  'indirizzo',
  'localita',
  'tipoLettura',
];

/** Whether a reading can be sent now, or why not. */
export type Validation = 'valid' | 'noSupplies' | 'closedPeriod';

export function validateFornitura(fornitura: FornituraLettura | undefined, codUtility: string): Validation {
  if (fornitura?.codUtility !== codUtility || fornitura.idmacroStato !== MacroStato.ATTIVO) {
    return 'noSupplies';
  }
  return fornitura.canInsertLettura ? 'valid' : 'closedPeriod';
}

export function getSelectLabel({ indirizzo, localita }: Contratto): string {
  return `${toCapitalCase(indirizzo) ?? ''} - ${toCapitalCase(localita) ?? ''}`;
}

export function getSelectDescription({ codUtility, codicePunto }: Contratto): string {
  return `${codUtility === Utility.GAS ? 'PDR' : 'POD'}: ${codicePunto ?? ''}`;
}

/** One supply for each site, because readings belong to sites. Sorted by the id of the site. */
export function filterForniture(rows: readonly FornituraLettura[], codUtility: string): FornituraLettura[] {
  const own = rows.filter((row) => row.codUtility === codUtility && row.idsede);
  return own
    .filter((row, index) => own.findIndex(({ idsede }) => idsede === row.idsede) === index)
    .sort((one, other) => one.idsede - other.idsede);
}
