/*
 * Describes the list of banks by reusing the bank and direct debit fields of the detail page, then
 * adding what a list needs.
 */
import { banca, domiciliazione } from '@vesk-common/details/providers/details/bank-fields';
import { tableSource } from '../../models/table-source-config';

/**
 * The spread of `banca` must come first: the later `idbanca` replaces the spread one with a copy
 * that adds search and sorting, and leaves the shared object untouched.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[banche] lista-banche',
    groups: [
      {
        groupId: 'dati-banca',
        label: 'Banche',
        columns: {
          ...banca,
          idbanca: { ...banca.idbanca, searchable: true, sortable: true },
          idabicab: { label: 'ABICAB' },
        },
      },
      { groupId: 'domiciliazione', label: 'Domiciliazione', columns: domiciliazione },
    ],
    actions: {
      'navigate-to-dettaglio-banca': { prop: 'idbanca', label: 'Navigazione dettaglio banca', hasLink: true },
    },
  });
