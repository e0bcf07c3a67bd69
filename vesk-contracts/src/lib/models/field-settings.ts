import type { Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import type { InputConfig } from '@qor/forms/fields/field.component';
import type { ControlOptions } from '@qor/forms/form-control';
import type { FieldTemplateSettings, TemplateOption } from '@vesk-common/adesione/models/contract-template';

/**
 * The contract's fields by entity and field, the same for all templates. Rules read the enrollment's state: whoever
 * runs none of them needs not say what it is.
 */
export type FieldsSettings<State = never> = Record<string, Record<string, FieldSettings<State>>>;

export interface FieldSettings<State = never> {
  type: FieldType;
  /** How a text is typed, and what the phone can fill in. */
  input?: InputConfig;
  /** Of a select or radio group. */
  options?: FieldOptions<State>;
  searchable?: boolean;
  multiple?: boolean;
  /** Where a field has a rule of its own, the template's don't count. */
  hidden?: true | Projection<State> | BooleanStatement<State>;
  readonly?: true | Projection<State>;
  /** Called once for each control. */
  validatorFactory?: (injector: Injector) => FieldValidatorSet;
  /** They win over those of the template, which they may read. */
  dateOptions?: { minDate?: DateBound; maxDate?: DateBound };
}

export type FieldType =
  | 'text'
  | 'number'
  | 'password'
  | 'email'
  | 'date'
  | 'checkbox'
  | 'select'
  | 'radio'
  | 'phone'
  | 'vociEE'
  | 'vociGAS';

/** Read anew whenever the enrollment's state changes. */
export type Projection<State, T = unknown> = (state: State) => T;

export type DateBound =
  Date | ((injector: Injector, settings: FieldTemplateSettings) => Date | Observable<Date>);

export type FieldValidatorSet = Pick<
  ControlOptions,
  'validators' | 'asyncValidators' | 'dynamicValidators' | 'revalidateOn'
>;

/** A rule that needs several values, or the server. */
export interface BooleanStatement<State = never> {
  selector: Record<string, Projection<State>>;
  remapFnFactory: (injector: Injector) => (values: Record<string, unknown>) => Observable<boolean>;
}

export type FieldOptions<State = never> = LocalOptions | RemoteOptions<State>;

export interface LocalOptions {
  remoteApi?: undefined;
  values: readonly TemplateOption[] | ((settings: FieldTemplateSettings) => readonly TemplateOption[]);
}

export interface RemoteOptions<State = never> {
  /** A whole address. A `{name}` in it stands for the parameter of that name. */
  remoteApi: string;
  /** Turns the reply's rows into choices. */
  values?: (rows: never[], settings: FieldTemplateSettings, state: State) => readonly TemplateOption[];
  params?: Record<string, unknown>;
  /** Asks for nothing while a parameter has no value. */
  preventApiCallOnNullParams?: boolean;
  /** The parameters by which the server finds what is typed, and the texts of what is chosen. */
  remoteSearch?: {
    bySearch: (typed: string) => Record<string, unknown>;
    byValues: (values: readonly unknown[]) => Record<string, unknown>;
  };
}
