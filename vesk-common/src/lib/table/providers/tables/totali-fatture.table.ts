/*
 * Describes the table of invoice totals, a row for each grouping.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/**
 * `totaleDaPagare` alone is marked `total`; sorting is offered on the description and not on the
 * amounts.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[fatturazione] invoices-totals',
    groups: [
      {
        groupId: 'totals',
        label: 'Totali',
        columns: {
          raggruppamento: { label: 'Descrizione', sortable: true },
          totaleFatturato: { label: 'Totale Fatturato', pipe: VALUES.money },
          totalePagato: { label: 'Totale Pagato', pipe: VALUES.money },
          totaleDaPagare: { label: 'Totale Da Pagare', pipe: VALUES.money, total: true },
        },
      },
    ],
  });
