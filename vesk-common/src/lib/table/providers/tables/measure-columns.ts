import { VALUES } from '@vesk-common/pipes';
import { dateFormat } from '@vesk-common/pipes/values';
import {
  ColumnText,
  TableSourceConfig,
  TableSourceGroup,
  tableSource,
} from '../../models/table-source-config';

/** Name of the placeholder for the columns of a day's hours. */
export const MISURE_ORARIE = 'misure_orarie';

export const hoursOfDay: ColumnText = { label: 'Valori orari', prop: 'a', abstract: true, sortable: true };

/** One day in two columns: a search finds the weekday too. */
export const dayColumns = {
  date: { label: 'Data', prop: 'day', pipe: VALUES.date, searchable: true, sortable: true },
  giornosettimana: { label: 'Giorno', prop: 'day', pipe: dateFormat('EEEE'), searchable: true },
};

/** Hourly energy of withdrawal points: a row for each point and day. */
export const curveSource = (
  tableId: string,
  { hours, ...group }: TableSourceGroup & { hours: Record<string, ColumnText> },
): TableSourceConfig =>
  tableSource({
    tableId,
    groups: [
      {
        ...group,
        columns: {
          ...dayColumns,
          unitamisura: { label: 'UM', prop: 'um', pipe: { transform: () => 'kWh' }, searchable: true },
          ...hours,
        },
      },
      {
        groupId: 'sede',
        label: 'Sede',
        columns: {
          pod: { label: 'POD', searchable: true, sortable: true },
          descrizione: { label: 'Descrizione', searchable: true },
          indirizzofull: { label: 'Indirizzo', prop: 'indirizzoFull', searchable: true },
        },
      },
      {
        groupId: 'anagrafica',
        label: 'Anagrafica',
        columns: { anagraficaRagSoc: { label: 'Ragione Sociale', searchable: true, sortable: true } },
      },
    ],
  });
