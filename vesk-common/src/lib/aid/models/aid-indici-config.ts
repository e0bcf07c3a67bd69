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
