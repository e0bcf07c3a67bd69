/*
 * Describes the table of index values behind a consumption chart, in one group and without
 * actions.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/**
 * `data` is marked `abstract` yet keeps its date pipe and flags. `codUtility` and `unitMeasure`
 * can be neither searched nor sorted.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[grafici-indici] consumi-indici',
    groups: [
      {
        groupId: 'consumi-indici',
        label: 'Consumi indici',
        columns: {
          descrizione: { label: 'Descrizione', searchable: true, sortable: true },
          data: { label: 'Data', pipe: VALUES.date, abstract: true, searchable: true, sortable: true },
          valore: { label: 'Valore', pipe: VALUES.factor, searchable: true, sortable: true },
          codUtility: { label: 'Utility' },
          unitMeasure: { label: 'UM' },
        },
      },
    ],
  });
