import { propertyGetter } from '@dalo/table/property-getter';
import { plainText } from '@vesk-common/pipes';
import {
  DEFAULT_DETAIL_DEF,
  DetailConfig,
  DetailSourceConfig,
  DetailSourceField,
  DetailSourceGroup,
  mapDetailSourceFields,
} from './detail-config';

/** The fields and groups that a detail shows for one record. */
interface DetailDefinition {
  fields: DetailSourceField[];
  groups: { group: DetailSourceGroup; fields: DetailSourceField[] }[];
}

export function detailDefinition(
  conf?: DetailConfig | null,
  source?: DetailSourceConfig | null,
  dataSet?: object,
): DetailDefinition {
  const { fields: known, groups = [] } = source ?? DEFAULT_DETAIL_DEF;
  const sourceFields = mapDetailSourceFields(known);
  const isShown = ({ showFn }: DetailSourceField | DetailSourceGroup) => !showFn || showFn(dataSet);
  const fields = (conf?.fields ?? [])
    .filter(({ fieldRef }) => Object.hasOwn(sourceFields, fieldRef))
    .map((field) => {
      const sourceField = sourceFields[field.fieldRef];
      return { ...sourceField, getterValue: propertyGetter(sourceField.prop), ...field };
    })
    .filter(isShown);
  return {
    fields,
    groups: groups
      .filter(isShown)
      .map((group) => ({ group, fields: fields.filter(({ groupId }) => groupId === group.groupId) }))
      .filter((card) => card.fields.length > 0),
  };
}

/** A field's value in a record, formatted if the field has a formatter. */
export function detailValue({ getterValue, pipe }: DetailSourceField, dataSet?: object): unknown {
  const value = getterValue?.(dataSet);
  return pipe ? pipe.transform(value) : value;
}

/** "-" for an empty value, and for 0 and false without a formatter. */
export function detailText(field: DetailSourceField, dataSet?: object): string {
  return plainText(detailValue(field, dataSet) || '-');
}
