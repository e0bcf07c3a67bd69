import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const month = pipes.createPipe(VeskPipes.Date, 'MMMM y');
  return tableSource({
    tableId: '[consumi] consumi-fatturati-energia',
    title: 'Consumi fatturati energia',
    groups: [
      {
        groupId: 'consumo',
        label: 'consumo',
        columns: {
          competenza: { label: 'Competenza', pipe: month, searchable: true, sortable: true },
          f0: { label: 'F0 (kWh)', searchable: true, sortable: true },
          f1: { label: 'F1 (kWh)', searchable: true, sortable: true },
          f2: { label: 'F2 (kWh)', searchable: true, sortable: true },
          f3: { label: 'F3 (kWh)', searchable: true, sortable: true },
          fp: { label: 'Peak (kWh)', searchable: true, sortable: true },
          op: { label: 'Off Peak (kWh)', searchable: true, sortable: true },
          tot: { label: 'Totale (kWh)', total: true, searchable: true, sortable: true },
        },
      },
    ],
  });
};
