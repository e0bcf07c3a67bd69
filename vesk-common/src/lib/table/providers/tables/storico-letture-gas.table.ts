import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { shortDate } from './shared-columns';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const date = shortDate(pipes);
  const reading = pipes.createPipe(VeskPipes.Decimal, '1.0-3', 'it');
  return tableSource({
    tableId: '[lettura] storico-letture-gas',
    groups: [
      {
        groupId: 'lettura',
        label: 'Lettura',
        columns: {
          idSede: { label: 'ID Sede', sortable: true },
          data: { label: 'Data', ...date, sortable: true },
          lettura: { label: 'Lettura (smc)', pipe: reading, sortable: true },
          origineDati: { label: 'Origine Dati' },
        },
      },
    ],
  });
};
