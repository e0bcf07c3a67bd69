/*
 * Makes the bank detail from two shared tables of fields, so an edit to those tables changes this
 * source too.
 */
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';
import { banca, domiciliazione } from './bank-fields';

export function generateDetailConfig(): DetailSourceConfig {
  return detailSource('[banche] dettaglio', [
    { groupId: 'dati-banca', label: 'Dati banca', fields: banca },
    { groupId: 'domiciliazione', label: 'Domiciliazione', fields: domiciliazione },
  ]);
}
