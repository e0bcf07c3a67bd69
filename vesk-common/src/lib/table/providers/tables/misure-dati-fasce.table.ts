/*
 * Describes energy by month and time band, for active and reactive energy, along with the peak
 * power.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/** The arrays have the total first, then a value for each time band. */
const total = { entry: 0, pipe: VALUES.energy, total: true, sortable: true };

/**
 * `totAtt` and `attiva` read the same array `att`, as `totRea` and `reattiva` read `rea`. With
 * `att` = [30, 10, 12, 8], `entry: 0` picks 30 for the total; the abstract column stands for the
 * bands. A total moved from first place would break both pairs.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[misure-elettriche] dati-fasce',
    groups: [
      {
        groupId: 'misura',
        label: 'Misura',
        columns: {
          date: { label: 'Data', prop: 'month', pipe: VALUES.month, searchable: true, sortable: true },
        },
      },
      {
        groupId: 'att',
        label: 'Attiva',
        columns: {
          totAtt: { label: 'Totale (kWh)', prop: 'att', ...total },
          attiva: { label: 'Fasce (kWh)', prop: 'att', abstract: true, sortable: true },
        },
      },
      {
        groupId: 'rea',
        label: 'Reattiva',
        columns: {
          totRea: { label: 'Totale (kVarh)', prop: 'rea', ...total },
          reattiva: { label: 'Fasce (kVarh)', prop: 'rea', abstract: true, sortable: true },
        },
      },
      {
        groupId: 'pot',
        label: 'Potenza',
        columns: { potMax: { label: 'Potenza massima (kW)', pipe: VALUES.energy, sortable: true } },
      },
    ],
  });
