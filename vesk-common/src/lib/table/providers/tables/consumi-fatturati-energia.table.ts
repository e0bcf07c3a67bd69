import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = () =>
  tableSource({
    tableId: '[consumi] consumi-fatturati-energia',
    title: 'Consumi fatturati energia',
    groups: [
      {
        groupId: 'consumo',
        label: 'consumo',
        columns: {
          competenza: { label: 'Competenza', pipe: VALUES.month, searchable: true, sortable: true },
          f0: { label: 'F0 (kWh)', pipe: VALUES.energy, searchable: true, sortable: true },
          f1: { label: 'F1 (kWh)', pipe: VALUES.energy, searchable: true, sortable: true },
          f2: { label: 'F2 (kWh)', pipe: VALUES.energy, searchable: true, sortable: true },
          f3: { label: 'F3 (kWh)', pipe: VALUES.energy, searchable: true, sortable: true },
          fp: { label: 'Peak (kWh)', pipe: VALUES.energy, searchable: true, sortable: true },
          op: { label: 'Off Peak (kWh)', pipe: VALUES.energy, searchable: true, sortable: true },
          tot: { label: 'Totale (kWh)', pipe: VALUES.energy, total: true, searchable: true, sortable: true },
        },
      },
    ],
  });
