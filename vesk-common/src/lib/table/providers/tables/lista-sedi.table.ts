/*
 * Describes the list of sites from the shared columns, changing just how the site types are
 * displayed.
 */
import { tableSource } from '../../models/table-source-config';
import { ragioneSociale, sede } from './shared-columns';

export const generateTableConfig = () => {
  // An array such as ['A', 'B'] becomes 'A,B' and then 'A, B'; null and undefined give an empty
  // text.
  const tipiSedePipe = { transform: (types: unknown) => String(types ?? '').replaceAll(',', ', ') };
  return tableSource({
    tableId: '[sede] lista-sedi',
    groups: [
      {
        groupId: 'sede',
        label: 'Sede',
        columns: { ...sede, tipiSede: { ...sede.tipiSede, pipe: tipiSedePipe } },
      },
      { groupId: 'anagrafica', label: 'Anagrafica', columns: { anagraficaRagSoc: ragioneSociale } },
    ],
    actions: {
      gotosededetail: { prop: 'idsede', label: 'Navigazione dettaglio sede', hasLink: true },
    },
  });
};
