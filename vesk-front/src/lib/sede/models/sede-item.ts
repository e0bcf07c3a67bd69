import { QorListItem } from '@qor/select/list-item';
import { getIndirizzoFull } from './indirizzo-full';
import { SedeRow } from './sede';

export function toSedeItem(sede: SedeRow): QorListItem<number> {
  return {
    value: sede.idsede,
    label: sede.descrizioneSede ?? '',
    description: `Indirizzo: ${getIndirizzoFull(sede)}`,
    meta: sede.podpdr ? [`POD/PDR: ${sede.podpdr}`] : [],
  };
}
