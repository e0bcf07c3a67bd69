import { Injector } from '@angular/core';
import { Validators } from '@angular/forms';
import { Duration, add, startOfToday } from 'date-fns';
import { choiceKey } from '@qor/select/list-item';
import { FieldTemplateSettings, TemplateOption } from '@vesk-common/adesione/models/contract-template';
import { $api } from '@vesk-common-root/api';
import {
  FieldSettings,
  FieldValidatorSet,
  LocalOptions,
  RemoteOptions,
} from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../stores/adesione-store/adesione.models';

/** The fields of one entity of the contract. */
export type EntitySettings = Record<string, FieldSettings<AdesioneState>>;

type Row = Record<string, unknown>;
type Label = string | ((row: Row) => string);
type RowFilter = (rows: Row[], settings: FieldTemplateSettings, state: AdesioneState) => Row[];

export function fixedOptions(...options: [label: string, value: unknown][]): LocalOptions {
  return { values: options.map(([label, value]) => ({ label, value })) };
}

export const YES_OR_NO = fixedOptions(['Sì', true], ['No', false]);
export const PERSON_OR_COMPANY = fixedOptions(['Persona fisica', 'F'], ['Persona giuridica', 'G']);

/** Choices from a list of the server. `value` and `label` name the properties of its rows. */
export function serverOptions(
  path: string,
  value: string,
  label: Label = 'descrizione',
  filterRows: RowFilter = (rows) => rows,
): RemoteOptions<AdesioneState> {
  const textOf = typeof label === 'string' ? (row: Row) => row[label] as string : label;
  return {
    remoteApi: $api.raw`${path}`,
    values: (rows: Row[], settings, state) =>
      filterRows(rows, settings, state).map((row) => ({ label: textOf(row), value: row[value] })),
  };
}

/** Only the choices that the template allows. */
export const allowedServerOptions = (path: string, value: string, label?: Label) =>
  serverOptions(path, value, label, (rows, { valoriAmmessi }) => {
    const allowed = new Set(valoriAmmessi?.map(choiceKey));
    return rows.filter((row) => allowed.has(choiceKey(row[value])));
  });

/** Choices that depend on the field's settings in the template. */
export const templateOptions = (
  values: (settings: FieldTemplateSettings) => readonly TemplateOption[],
): LocalOptions => ({ values });

export const allowedOptions = ({ valoriAmmessi }: FieldTemplateSettings) =>
  (valoriAmmessi ?? []) as readonly TemplateOption[];

/** A code such as an IBAN, which customers often paste with blanks between its groups. */
export const CODE = { type: 'code', autocomplete: 'off' } as const;

/** The template's limit, or else a date relative to today. */
export const notBefore = (start: Duration) => ({
  minDate: (_: Injector, { minDate }: FieldTemplateSettings) => minDate ?? add(startOfToday(), start),
});
export const notAfter = (end: Duration) => ({
  maxDate: (_: Injector, { maxDate }: FieldTemplateSettings) => maxDate ?? add(startOfToday(), end),
});

export const maxLength = (length: number) => (): FieldValidatorSet => ({
  validators: Validators.maxLength(length),
});

/** Gives all fields the same rules. */
export function withRules(
  fields: EntitySettings,
  rules: Pick<FieldSettings<AdesioneState>, 'hidden' | 'readonly'>,
): EntitySettings {
  return Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, ...rules }]));
}
