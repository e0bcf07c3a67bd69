import { FieldsSettings } from '../models/field-settings';

let known: FieldsSettings = {};

/** The enrollment says what its fields are: imports point from there to here. */
export function registerFieldsSettings(fieldsSettings: FieldsSettings): void {
  known = fieldsSettings;
}

export function getKnownFields(): FieldsSettings {
  return known;
}
