import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';

/** One extra field of an entity. */
export interface AidIndiciConfig {
  /** Also the field's key among the values. */
  fieldName: string;
  label: string;
  /** The server's name of the type; one that holds "date" marks a date. */
  fieldType?: string | null;
}

/** The extra fields' values of one record, by field name. */
export type AidFieldValues = Record<string, unknown>;

/**
 * The extra fields as fields of a detail. Screens configure them with the prefix "aidIndici_", and put their values
 * under "aidIndici" into the record.
 */
export function mapAidIndiciConfigDetailSource(configurations: AidIndiciConfig[], pipes?: VeskPipeService) {
  const shortDate = pipes?.createPipe(VeskPipes.Date, 'shortDate');
  return configurations.map(({ fieldName, label, fieldType }) => ({
    fieldRef: `aidIndici_${fieldName}`,
    label,
    prop: `aidIndici.${fieldName}`,
    groupId: 'aidIndici',
    pipe: fieldType?.toLowerCase().includes('date') ? shortDate : undefined,
  }));
}
