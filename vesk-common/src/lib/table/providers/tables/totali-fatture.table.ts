import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const euro = pipes.createPipe(VeskPipes.Currency, 'EUR');
  return tableSource({
    tableId: '[fatturazione] invoices-totals',
    groups: [
      {
        groupId: 'totals',
        label: 'Totali',
        columns: {
          raggruppamento: { label: 'Descrizione', sortable: true },
          totaleFatturato: { label: 'Totale Fatturato', pipe: euro },
          totalePagato: { label: 'Totale Pagato', pipe: euro },
          totaleDaPagare: { label: 'Totale Da Pagare', pipe: euro },
        },
      },
    ],
  });
};
