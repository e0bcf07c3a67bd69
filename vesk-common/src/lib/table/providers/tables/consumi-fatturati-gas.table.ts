import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = () =>
  tableSource({
    tableId: '[consumi] consumi-fatturati-gas',
    title: 'Consumi fatturati gas',
    groups: [
      {
        groupId: 'consumo',
        label: 'consumo',
        columns: {
          competenza: { label: 'Competenza', pipe: VALUES.month, searchable: true, sortable: true },
          pcs: { label: 'PCS', pipe: VALUES.factor, searchable: true, sortable: true },
          prelieviGJ: { label: 'Prelievi GJ', pipe: VALUES.energy, searchable: true, sortable: true },
          prelieviSMC: { label: 'Prelievi Smc', pipe: VALUES.energy, searchable: true, sortable: true },
        },
      },
    ],
  });
