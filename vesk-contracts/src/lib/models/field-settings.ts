import type { Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import type { InputConfig } from '@qor/forms/fields/field.component';
import type { ControlOptions } from '@qor/forms/form-control';
import type { FieldTemplateSettings, TemplateOption } from '@vesk-common/adesione/models/contract-template';

/**
 * The settings of the contract's fields, by entity and field. They are the same for all templates. `State` is the state
 * that their rules read. Code that runs no rules can leave it out.
 */
export type FieldsSettings<State = never> = Record<string, Record<string, FieldSettings<State>>>;

export interface FieldSettings<State = never> {
  type: FieldType;
  /** The keyboard and autofill of a text field. */
  input?: InputConfig;
  /** The choices of a select or radio group. */
  options?: FieldOptions<State>;
  searchable?: boolean;
  /** The message of a select without choices. */
  emptyText?: string;
  multiple?: boolean;
  /** Such a rule replaces the template's own. */
  hidden?: true | Projection<State> | BooleanStatement<State>;
  readonly?: true | Projection<State>;
  /** Called once for each control. */
  validatorFactory?: (injector: Injector) => FieldValidatorSet;
  /** These limits replace those of the template. A function can read the template's limits. */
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

/** Runs again after each change of the enrollment's state. */
export type Projection<State, T = unknown> = (state: State) => T;

export type DateBound =
  Date | ((injector: Injector, settings: FieldTemplateSettings) => Date | Observable<Date>);

export type FieldValidatorSet = Pick<
  ControlOptions,
  'validators' | 'asyncValidators' | 'dynamicValidators' | 'revalidateOn'
>;

/** A rule that reads several values or asks the server. */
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
  /** A complete address. `{name}` is replaced by the parameter of that name. */
  remoteApi: string;
  /** Turns the reply's rows into choices. */
  values?: (rows: never[], settings: FieldTemplateSettings, state: State) => readonly TemplateOption[];
  params?: Record<string, unknown>;
  /** Makes no call while a parameter has no value. */
  preventApiCallOnNullParams?: boolean;
  /** The parameters that search for a typed text, and those that load the labels of chosen values. */
  remoteSearch?: {
    bySearch: (typed: string) => Record<string, unknown>;
    byValues: (values: readonly unknown[]) => Record<string, unknown>;
  };
}
