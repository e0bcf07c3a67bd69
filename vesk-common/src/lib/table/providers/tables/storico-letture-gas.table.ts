/*
 * Describes the history of gas meter readings, where a row has one value.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { date } from './shared-columns';

/**
 * The keys `idSede`, `data` and `origineDati` match those of the electricity history.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[lettura] storico-letture-gas',
    groups: [
      {
        groupId: 'lettura',
        label: 'Lettura',
        columns: {
          idSede: { label: 'ID Sede', sortable: true },
          data: { label: 'Data', ...date, sortable: true },
          lettura: { label: 'Lettura (smc)', pipe: VALUES.reading, sortable: true },
          origineDati: { label: 'Origine Dati' },
        },
      },
    ],
  });
