import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const date = pipes.createPipe(VeskPipes.Date, 'shortDate');
  return tableSource({
    tableId: '[grafici-indici] consumi-indici',
    groups: [
      {
        groupId: 'consumi-indici',
        label: 'Consumi indici',
        columns: {
          descrizione: { label: 'Descrizione', searchable: true, sortable: true },
          data: { label: 'Data', pipe: date, abstract: true, searchable: true, sortable: true },
          valore: { label: 'Valore', searchable: true, sortable: true },
          codUtility: { label: 'Utility' },
          unitMeasure: { label: 'UM' },
        },
      },
    ],
  });
};
