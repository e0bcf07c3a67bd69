import { Injector } from '@angular/core';
import { ValidatorFn, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Observable, distinctUntilChanged, map, merge, of, switchMap, takeUntil } from 'rxjs';
import { today$ } from '@qor/dates/today';
import { ControlOptions, Hint, QorFormControl, follow } from '@qor/forms/form-control';
import { QorPopupService } from '@qor/popup/popup.service';
import { FieldTemplateSettings } from '@vesk-common/adesione/models/contract-template';
import { Expression } from '@vesk-common/expressions/parse';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import { NumberDecimalValidator, NumberIntegerValidator } from '@vesk-common/validators/number-validator';
import { DateBound, FieldSettings } from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../../../stores/adesione-store/adesione.models';
import { followFormula, followValues, selectStateWithDefaults } from './follow-contract';

/** The settings of a field that are the same for all templates. */
export type ContractField = FieldSettings<AdesioneState>;

/** Builds a control's options from its field's settings for all templates, and from those of this template. */
type OptionsBuilder = (
  fieldSettings: ContractField,
  settings: FieldTemplateSettings,
  injector: Injector,
) => ControlOptions;

/** Tells whether a field is hidden or read-only. The field's own `rule` replaces those of the template. */
export function buildBooleanFieldControl(
  injector: Injector,
  rule: ContractField['hidden'],
  ofTemplate = false,
  formula?: Expression,
): boolean | Observable<boolean> {
  const store = injector.get(Store);
  if (typeof rule === 'function') {
    return store.select(selectStateWithDefaults).pipe(map(rule), map(Boolean), distinctUntilChanged());
  }
  if (typeof rule === 'object') {
    const ask = rule.remapFnFactory(injector);
    return followValues(store, rule.selector, selectStateWithDefaults).pipe(
      switchMap((values) => falseUntilKnown(ask(values))),
    );
  }
  return rule || ofTemplate || (formula !== undefined && followFormula(injector, formula));
}

/** The field shows until the server has answered, because the contract could lack its value otherwise. */
function falseUntilKnown(answer: Observable<boolean>): Observable<boolean> {
  const known = retryUntilLoaded(answer);
  return merge(known, of(false).pipe(takeUntil(known)));
}

/** `start` is the field's first value. The field gets it again when it is hidden. */
export function buildBaseFieldControlOptions(
  fieldSettings: ContractField,
  settings: FieldTemplateSettings,
  injector: Injector,
  start = settings.defaultValue,
) {
  const { hidden, hiddenExpression, requiredErrorMessage } = settings;
  const { validators, ...checks } = fieldSettings.validatorFactory?.(injector) ?? {};
  const hideRule = buildBooleanFieldControl(injector, fieldSettings.hidden, hidden, hiddenExpression);
  return {
    hidden: hideRule,
    readonly: buildBooleanFieldControl(injector, fieldSettings.readonly),
    // A default value is part of the contract, also while the field is hidden.
    ...(settings.defaultValue ? { disabled: false } : {}),
    // A field that is always hidden may have its value from the page's address.
    resetOnHide: typeof hideRule !== 'boolean',
    resetValue: start || null,
    hint: hintOf(settings, injector),
    required: settings.required,
    dynamicValidators: requiredByFormula(fieldSettings, settings, injector),
    ...checks,
    validators: [validators ?? []].flat() as ValidatorFn[],
    errorMessages: requiredErrorMessage ? { required: () => requiredErrorMessage } : null,
  } satisfies ControlOptions;
}

export const buildStringFieldControlOptions = ((fieldSettings, settings, injector) => {
  const { maxLength, minLength } = settings;
  const options = buildBaseFieldControlOptions(fieldSettings, settings, injector);
  return {
    ...options,
    ...fieldSettings.input,
    validators: [
      ...options.validators,
      // Not the option `maxLength`, because it checks only typed texts.
      ...(maxLength ? [Validators.maxLength(maxLength)] : []),
      ...(minLength ? [Validators.minLength(minLength)] : []),
    ],
  };
}) satisfies OptionsBuilder;

export const buildNumberFieldControlOptions = ((fieldSettings, settings, injector) => {
  const { maxValue, minValue, allowDecimal, maxDecimal } = settings;
  const options = buildBaseFieldControlOptions(fieldSettings, settings, injector);
  return {
    ...options,
    isWhole: !allowDecimal,
    validators: [
      ...options.validators,
      ...(maxValue ? [Validators.max(maxValue)] : []),
      ...(minValue ? [Validators.min(minValue)] : []),
      allowDecimal ? NumberDecimalValidator(maxDecimal) : NumberIntegerValidator,
    ],
  };
}) satisfies OptionsBuilder;

export function buildDateFieldControlOptions(
  fieldSettings: ContractField,
  settings: FieldTemplateSettings,
  injector: Injector,
  start: Date | null,
) {
  const { minDate, maxDate } = fieldSettings.dateOptions ?? {};
  const boundOf = (bound: DateBound | undefined) =>
    typeof bound === 'function'
      ? (control: QorFormControl) =>
          today$.pipe(switchMap(() => follow<Date>(bound(injector, settings), control)))
      : bound;
  return {
    ...buildBaseFieldControlOptions(fieldSettings, settings, injector, start),
    minDate: boundOf(minDate) ?? settings.minDate,
    maxDate: boundOf(maxDate) ?? settings.maxDate,
  };
}

/** A required checkbox must be ticked. */
export const buildCheckboxFieldControlOptions: OptionsBuilder = (fieldSettings, settings, injector) => {
  const options = buildBaseFieldControlOptions(fieldSettings, settings, injector);
  const validators = [...options.validators, ...(settings.required ? [Validators.requiredTrue] : [])];
  return { ...options, validators };
};

function hintOf({ description, tooltip }: FieldTemplateSettings, injector: Injector): Hint {
  return tooltip
    ? { label: description, action: (_, event) => injector.get(QorPopupService).open(tooltip, event) }
    : description;
}

function requiredByFormula(
  { type }: ContractField,
  { requiredExpression }: FieldTemplateSettings,
  injector: Injector,
): Observable<ValidatorFn | null> | null {
  const required = type === 'checkbox' ? Validators.requiredTrue : Validators.required;
  return requiredExpression === undefined
    ? null
    : followFormula(injector, requiredExpression).pipe(map((holds) => (holds ? required : null)));
}
