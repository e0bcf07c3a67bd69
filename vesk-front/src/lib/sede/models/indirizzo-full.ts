import { toCapitalCase } from '@vesk-common/text/capital-case';

interface Indirizzo {
  indirizzo?: string | null;
  cap?: string | null;
  localita?: string | null;
  provincia?: string | null;
}

/** "Via Roma 12, 42121 Reggio Emilia (RE)" */
export function getIndirizzoFull({ indirizzo, cap, localita, provincia }: Indirizzo): string {
  const place = `${cap ?? ''} ${toCapitalCase(localita) ?? ''}`;
  return `${toCapitalCase(indirizzo) ?? ''}, ${place} (${provincia?.toUpperCase() || '..'})`;
}
