import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const month = pipes.createPipe(VeskPipes.Date, 'MMMM y');
  return tableSource({
    tableId: '[consumi] consumi-fatturati-gas',
    title: 'Consumi fatturati gas',
    groups: [
      {
        groupId: 'consumo',
        label: 'consumo',
        columns: {
          competenza: { label: 'Competenza', pipe: month, searchable: true, sortable: true },
          pcs: { label: 'PCS', searchable: true, sortable: true },
          prelieviGJ: { label: 'Prelievi GJ', searchable: true, sortable: true },
          prelieviSMC: { label: 'Prelievi Smc', searchable: true, sortable: true },
        },
      },
    ],
  });
};
