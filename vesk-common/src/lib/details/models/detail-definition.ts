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

/** What a detail draws for one record. */
interface DetailDefinition {
  fields: DetailSourceField[];
  groups: { group: DetailSourceGroup; fields: DetailSourceField[] }[];
}

export function detailDefinition(
  conf?: DetailConfig | null,
  source?: DetailSourceConfig | null,
  dataSet?: object,
): DetailDefinition {
  const { fields: known = [], groups = [] } = source ?? DEFAULT_DETAIL_DEF;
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

/** What a field holds for a record, as its formatter writes it. */
export function detailValue({ getterValue, pipe }: DetailSourceField, dataSet?: object): unknown {
  const value = getterValue?.(dataSet);
  return pipe ? pipe.transform(value) : value;
}

/** "-" stands for nothing, and for a 0 or false that no formatter writes. */
export function detailText(field: DetailSourceField, dataSet?: object): string {
  return plainText(detailValue(field, dataSet) || '-');
}
