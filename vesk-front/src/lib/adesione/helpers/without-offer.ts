import { isSame } from '@qor/select/list-item';
import { AdesioneConfig } from '@vesk-common/adesione/models/adesione';
import { elementsOf, isFieldLayoutElement } from '@vesk-contracts/helpers/layout-elements';
import { FIELDS_SETTINGS } from '../const/fields-settings';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

function filterFields(
  model: ContrattoAdesione,
  isKept: (entity: string, field: string, value: unknown) => boolean,
): ContrattoAdesione {
  const kept: ContrattoAdesione = {};
  for (const [entity, values] of Object.entries(model)) {
    const fields = Object.entries(values ?? {}).filter(([field, value]) => isKept(entity, field, value));
    if (fields.length) {
      kept[entity] = Object.fromEntries(fields);
    }
  }
  return kept;
}

/** Removes the values of contract fields that the form of an offer lacks or always hides. */
export function shownValues(model: ContrattoAdesione, { template }: AdesioneConfig): ContrattoAdesione {
  const elements = template.layout.flatMap(elementsOf).filter(isFieldLayoutElement);
  return filterFields(model, (entity, field) => {
    const contractField = FIELDS_SETTINGS[entity]?.[field];
    const isInForm = elements.some((element) => element.entity === entity && element.field === field);
    // The field's own rule replaces that of the template.
    const isHidden = (contractField?.hidden ?? template.settings[entity]?.[field]?.hidden) === true;
    return !contractField || (isInForm && !isHidden);
  });
}

/**
 * The values that the customer typed for an offer, without those that belong to the offer: default values, hidden fields,
 * optional items, which have prices, and documents to read. `Custom` stays, because the page's address lacks its values
 * after a mailed link.
 */
export function withoutOffer(model: ContrattoAdesione, offer: AdesioneConfig): ContrattoAdesione {
  const { settings } = offer.template;
  return filterFields(shownValues(model, offer), (entity, field, value) => {
    const isTyped = value !== null && !isSame(value, settings[entity]?.[field]?.defaultValue);
    const isOfCustomer = entity === 'Custom' || (entity !== 'VociOpzionali' && entity in FIELDS_SETTINGS);
    return isOfCustomer && isTyped;
  });
}
