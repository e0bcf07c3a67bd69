/*
 * Describes the table of active energy, reactive energy and cos φ, with a row's hours held by a
 * placeholder column.
 */
import { CosPhiSerie } from '@vesk-common/enums/misure-elettriche/cos-phi-serie';
import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { MISURE_ORARIE, dayColumns, hoursOfDay } from './measure-columns';

export { MISURE_ORARIE };

/**
 * Needs the pipe service to turn series codes into texts.
 */
export const generateTableConfig = (pipes: VeskPipeService) => {
  // The unit is part of the text, because rows of different series share the same hour columns.
  const series = pipes.createPipe(VeskPipes.I18nSelect, {
    [CosPhiSerie.Att]: 'Attiva (kWh)',
    [CosPhiSerie.Rea]: 'Reattiva (kVarh)',
    [CosPhiSerie.Cos]: 'Cos φ',
  });
  return tableSource({
    tableId: '[misure-elettriche] dati-cosphi',
    groups: [
      {
        groupId: 'misura',
        label: 'Misura',
        columns: {
          unitamisura: { label: 'Tipo Energia', prop: 'um', pipe: series, searchable: true },
          ...dayColumns,
          [MISURE_ORARIE]: hoursOfDay,
        },
      },
    ],
  });
};
