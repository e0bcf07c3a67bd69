import { QorListItem } from '@qor/select/list-item';
import { getIndirizzoFull } from './indirizzo-full';
import { SedeRow } from './sede';

/** A site among others to choose from. */
export function toSedeItem(sede: SedeRow): QorListItem<number> {
  return {
    value: sede.idsede,
    label: sede.descrizioneSede ?? '',
    description: `Indirizzo: ${getIndirizzoFull(sede)}`,
    meta: sede.podpdr ? [`POD/PDR: ${sede.podpdr}`] : [],
  };
}
