/*
 * Describes the history of electricity meter readings, with one abstract column for the detail of
 * a reading.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { date } from './shared-columns';

/**
 * The three quantities use `VALUES.reading`, not the energy pipe. 'dettaglio-letture' has neither
 * `prop` nor pipe and needs quotes for its hyphen.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[lettura] storico-letture-energia',
    groups: [
      {
        groupId: 'lettura',
        label: 'Lettura',
        columns: {
          idSede: { label: 'ID Sede', sortable: true },
          data: { label: 'Data', ...date, sortable: true },
          attiva: { label: 'Attiva (kWh)', pipe: VALUES.reading, sortable: true },
          reattiva: { label: 'Reattiva (kWh)', pipe: VALUES.reading, sortable: true },
          potenza: { label: 'Potenza (kWh)', pipe: VALUES.reading, sortable: true },
          'dettaglio-letture': { label: 'Dettaglio Letture', abstract: true },
          origineDati: { label: 'Origine Dati' },
        },
      },
    ],
  });
