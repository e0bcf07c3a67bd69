import { FIELDS_SETTINGS } from '../const/fields-settings';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/**
 * Removes what belongs to the offer: optional items, which have prices, and documents to read. `Custom` stays, because
 * the page's address lacks its values after a mailed link. Empty fields are left out, because the form may have default
 * values for them.
 */
export function withoutOffer(model: ContrattoAdesione): ContrattoAdesione {
  const kept = Object.entries(model)
    .filter(
      ([entity]) =>
        entity !== 'VociOpzionali' && (entity === 'Custom' || Object.hasOwn(FIELDS_SETTINGS, entity)),
    )
    .map(([entity, values]) => [
      entity,
      Object.fromEntries(Object.entries(values ?? {}).filter(([, value]) => value !== null)),
    ]);
  return Object.fromEntries(kept);
}
