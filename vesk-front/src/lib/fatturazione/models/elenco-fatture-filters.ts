import type { SedeRow } from '@vesk-front/sede/models/sede';

/** Filters of an invoice list. An empty filter has no effect. */
export interface ElencoFattureFilters {
  selectedSedi?: SedeRow[];
  dataCompetenzaDal?: Date | null;
  dataCompetenzaAl?: Date | null;
  dataEmissioneDal?: Date | null;
  dataEmissioneAl?: Date | null;
}
