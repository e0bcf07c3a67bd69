import { FIELDS_SETTINGS } from '../const/fields-settings';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/**
 * What customers have said of themselves, and the address that they came by: a mailed link says nothing of it. Extras
 * have the prices of their offer, and its papers are to be read anew. What is empty is left out: the form may begin with a
 * value of its own there.
 */
export function withoutOffer(model: ContrattoAdesione): ContrattoAdesione {
  const said = Object.entries(model)
    .filter(
      ([entity]) =>
        entity !== 'VociOpzionali' && (entity === 'Custom' || Object.hasOwn(FIELDS_SETTINGS, entity)),
    )
    .map(([entity, values]) => [
      entity,
      Object.fromEntries(Object.entries(values ?? {}).filter(([, value]) => value !== null)),
    ]);
  return Object.fromEntries(said);
}
