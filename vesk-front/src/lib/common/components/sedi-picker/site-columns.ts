/*
 * Builds the columns for a table of sites. Wide screens get address, code and perhaps owner in
 * columns of their own, while narrow ones keep a single column, whose cell can hold all of these.
 */
import { MinimalTableColumn } from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';

const ON_WIDE = { lg: true, md: true, sm: false, xs: false };
const ON_NARROW = { lg: false, md: false, sm: true, xs: true };

/** The columns of sites: address, code of the meter and, if there are several owners, their names. */
export function siteColumns(code: { prop: string; name: string }, hasOwners: boolean): MinimalTableColumn[] {
  // Used for two columns with the same `prop`. The narrow one needs an `id` of its own to be told
  // apart, and opposite flags keep them from showing together.
  const address = { prop: 'indirizzoFull', name: 'Indirizzo', searchable: true };
  return [
    { ...address, responsive: ON_WIDE },
    { ...address, id: 'indirizzoresponsive', responsive: ON_NARROW },
    { ...code, searchable: true, responsive: ON_WIDE },
    ...(hasOwners
      ? [
          {
            prop: 'idanagraficaNavigation.ragSoc',
            name: 'Ragione sociale',
            searchable: true,
            responsive: ON_WIDE,
          },
        ]
      : []),
  ];
}
