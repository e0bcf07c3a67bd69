import { toCapitalCase } from '@vesk-common/text/capital-case';

interface Indirizzo {
  indirizzo?: string | null;
  cap?: string | null;
  localita?: string | null;
  provincia?: string | null;
}

/** An address such as "Via Roma 12, 42121 Reggio Emilia (RE)". */
export function getIndirizzoFull({ indirizzo, localita, ...rest }: Indirizzo): string {
  return joinIndirizzo({ ...rest, indirizzo: toCapitalCase(indirizzo), localita: toCapitalCase(localita) });
}

/** Like `getIndirizzoFull`, but keeps capital letters as they are. */
export function joinIndirizzo({ indirizzo, cap, localita, provincia }: Indirizzo): string {
  return `${indirizzo ?? ''}, ${cap ?? ''} ${localita ?? ''} (${provincia?.toUpperCase() || '..'})`;
}
