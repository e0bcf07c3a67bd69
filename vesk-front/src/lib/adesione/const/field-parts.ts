import { Injector } from '@angular/core';
import { Validators } from '@angular/forms';
import { Duration, add, startOfToday } from 'date-fns';
import { FieldTemplateSettings, TemplateOption } from '@vesk-common/adesione/models/contract-template';
import { $api } from '@vesk-common-root/api';
import {
  FieldSettings,
  FieldValidatorSet,
  LocalOptions,
  RemoteOptions,
} from '@vesk-contracts/models/field-settings';
import { CellulareFormatValidator } from '../validators/formats';
import { AdesioneState } from '../stores/adesione-store/adesione.models';

/** What one part of a contract consists of. */
export type EntitySettings = Record<string, FieldSettings<AdesioneState>>;

type Row = Record<string, unknown>;
type Label = string | ((row: Row) => string);
type Keeps = (row: Row, settings: FieldTemplateSettings, state: AdesioneState) => boolean;

/** Choices that are the same for all templates. */
export function among(...options: [label: string, value: unknown][]): LocalOptions {
  return { values: options.map(([label, value]) => ({ label, value })) };
}

export const YES_OR_NO = among(['Sì', true], ['No', false]);
export const PERSON_OR_COMPANY = among(['Persona fisica', 'F'], ['Persona giuridica', 'G']);

/** Choices from a list of the server, whose rows have `value` and `label`. */
export function listed(
  path: string,
  value: string,
  label: Label = 'descrizione',
  keeps: Keeps = () => true,
): RemoteOptions<AdesioneState> {
  const textOf = typeof label === 'string' ? (row: Row) => row[label] as string : label;
  return {
    remoteApi: $api.raw`${path}`,
    values: (rows: Row[], settings, state) =>
      rows
        .filter((row) => keeps(row, settings, state))
        .map((row) => ({ label: textOf(row), value: row[value] })),
  };
}

/** Those of them that the template allows. */
export const allowed = (path: string, value: string, label?: Label) =>
  listed(path, value, label, (row, { valoriAmmessi }) => Boolean(valoriAmmessi?.includes(row[value])));

/** Choices that follow from what the template says of the field. */
export const fromTemplate = (
  values: (settings: FieldTemplateSettings) => readonly TemplateOption[],
): LocalOptions => ({ values });

export const allowedOptions = ({ valoriAmmessi }: FieldTemplateSettings) =>
  (valoriAmmessi ?? []) as readonly TemplateOption[];

/** Printed in groups, and often pasted with the blanks between them. */
export const CODE = { type: 'code', autocomplete: 'off' } as const;

/** For days that make no sense, whatever is offered: from today on, where the template sets no limit of its own. */
export const notBefore = (start: Duration) => ({
  minDate: (_: Injector, { minDate }: FieldTemplateSettings) => minDate ?? add(startOfToday(), start),
});
export const notAfter = (end: Duration) => ({
  maxDate: (_: Injector, { maxDate }: FieldTemplateSettings) => maxDate ?? add(startOfToday(), end),
});

/** Codes go to it by SMS. */
export const CELLULARE = {
  type: 'phone',
  validatorFactory: () => ({ validators: CellulareFormatValidator }),
} as const;

export const maxLength = (length: number) => (): FieldValidatorSet => ({
  validators: Validators.maxLength(length),
});

/** The same rules for all fields. */
export function withRules(
  fields: EntitySettings,
  rules: Pick<FieldSettings<AdesioneState>, 'hidden' | 'readonly'>,
): EntitySettings {
  return Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, ...rules }]));
}
