/*
 * Describes the table that compares consumption with forecast, by day and hour, with a total for
 * each row.
 */
import { SbilancioSerie } from '@vesk-common/enums/misure-elettriche/sbilancio-serie';
import { VALUES, VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { MISURE_ORARIE, dayColumns, hoursOfDay } from './measure-columns';

export { MISURE_ORARIE };

/**
 * The pipe has to exist before the columns are built, as `fontedati` holds a reference to it.
 */
export const generateTableConfig = (pipes: VeskPipeService) => {
  // `totale` and the hours have no unit in their labels, so the texts here tell kWh from percent.
  const series = pipes.createPipe(VeskPipes.I18nSelect, {
    [SbilancioSerie.Attiva]: 'Consumo (kWh)',
    [SbilancioSerie.Previsioning]: 'Previsione (kWh)',
    [SbilancioSerie.Sbilancio]: 'Sbilancio (kWh)',
    [SbilancioSerie.SbilancioPerc]: 'Sbilancio (%)',
  });
  return tableSource({
    tableId: '[misure-elettriche] dati-sbilancio',
    groups: [
      {
        groupId: 'misura',
        label: 'Misura',
        columns: {
          ...dayColumns,
          fontedati: { label: 'Fonte dati', pipe: series, searchable: true },
          totale: { label: 'Totale', pipe: VALUES.energy, total: true, sortable: true },
          [MISURE_ORARIE]: hoursOfDay,
        },
      },
    ],
  });
};
