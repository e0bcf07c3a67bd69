import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { shortDate } from './shared-columns';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const date = shortDate(pipes);
  const reading = pipes.createPipe(VeskPipes.Decimal, '1.0-3', 'it');
  return tableSource({
    tableId: '[lettura] storico-letture-energia',
    groups: [
      {
        groupId: 'lettura',
        label: 'Lettura',
        columns: {
          idSede: { label: 'ID Sede', sortable: true },
          data: { label: 'Data', ...date, sortable: true },
          attiva: { label: 'Attiva (kWh)', pipe: reading, sortable: true },
          reattiva: { label: 'Reattiva (kWh)', pipe: reading, sortable: true },
          potenza: { label: 'Potenza (kWh)', pipe: reading, sortable: true },
          'dettaglio-letture': { label: 'Dettaglio Letture', abstract: true },
          origineDati: { label: 'Origine Dati' },
        },
      },
    ],
  });
};
