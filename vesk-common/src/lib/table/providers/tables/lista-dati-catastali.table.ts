/*
 * Describes the list of sites with the status of their cadastral declaration, and links to view or
 * edit it.
 */
import { tableSource } from '../../models/table-source-config';
import { sede } from './shared-columns';

export const generateTableConfig = () => {
  // A missing declaration gives 'Mancante', while `{ stato: null }` gives null, since the test
  // looks at the object and not at its `stato`. The cast checks nothing at run time.
  const statoPipe = {
    transform: (declaration: unknown) =>
      declaration ? (declaration as { stato: string | null }).stato : 'Mancante',
  };
  // Both actions take `idsede`, so they work for a site that has no declaration yet.
  return tableSource({
    tableId: '[dati-catastali] lista-dati-catastali',
    groups: [
      { groupId: 'sede', label: 'Sede', columns: sede },
      {
        groupId: 'dichiarazione',
        label: 'Dichiarazioni Catastali',
        columns: {
          dichiarazioneCatastale: {
            label: 'Stato dichiarazione',
            pipe: statoPipe,
            searchable: true,
            sortable: true,
          },
        },
      },
    ],
    actions: {
      gotodaticatastalidetail: {
        prop: 'idsede',
        label: 'Navigazione dettaglio dati catastali',
        hasLink: true,
      },
      gotodaticatastalinewedit: {
        prop: 'idsede',
        label: 'Navigazione creazione/modifica dati catastali',
        hasLink: true,
      },
    },
  });
};
