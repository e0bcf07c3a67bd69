/*
 * Holds column pieces that several tables share, so that a date, a customer or a site looks alike
 * in each.
 */
import { VALUES } from '@vesk-common/pipes';
import { TableColumnWidth } from '../../models/table-column-width';
import { ColumnText } from '../../models/table-source-config';

/**
 * Meant to be spread into a column, which adds its own label and, where needed, `prop`.
 */
export const date = { pipe: VALUES.date, columnWidthEnum: TableColumnWidth.date };

/** The customer to whom the row belongs. */
export const ragioneSociale: ColumnText = {
  label: 'Ragione Sociale',
  prop: 'idanagraficaNavigation.ragSoc',
  searchable: true,
  sortable: true,
};

/**
 * `satisfies` checks each entry but keeps the exact keys, so `sede.tipiSede` is known to exist and
 * a misspelt key fails to compile. Tables share these objects; change a column through a copy, as
 * the site list does.
 */
export const sede = {
  cap: { label: 'CAP', searchable: true },
  cellulare: { label: 'Cellulare', searchable: true },
  codiceSede: { label: 'Codice Sede', searchable: true },
  descrizioneSede: { label: 'Descrizione', searchable: true },
  email: { label: 'E-Mail', searchable: true },
  fax: { label: 'Fax' },
  idsede: { label: 'ID', sortable: true },
  indirizzo: { label: 'Indirizzo', searchable: true },
  localita: { label: 'Località', searchable: true },
  nazione: { label: 'Nazione' },
  provincia: { label: 'Provincia', searchable: true },
  idsedeFatturazione: { label: 'Sede Fatturazione' },
  telefono: { label: 'Telefono', searchable: true },
  tipiSede: { label: 'Tipo', searchable: true },
  idtipiSede: { label: 'Tipo [ID]' },
} satisfies Record<string, ColumnText>;
