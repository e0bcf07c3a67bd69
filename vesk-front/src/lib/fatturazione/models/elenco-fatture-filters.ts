import type { SedeRow } from '@vesk-front/sede/models/sede';

/** Which invoices a list shows; what is empty lets every invoice through. */
export interface ElencoFattureFilters {
  selectedSedi?: SedeRow[];
  dataCompetenzaDal?: Date | null;
  dataCompetenzaAl?: Date | null;
  dataEmissioneDal?: Date | null;
  dataEmissioneAl?: Date | null;
}
