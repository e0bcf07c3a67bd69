import { AbstractControl, ValidatorFn, Validators } from '@angular/forms';
import { followGroup, followSiblings } from '@qor/forms/follow-siblings';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { SelectConfig } from '@qor/forms/fields/field.component';
import { qorRenderInput } from '@qor/forms/fields/render';
import { ControlOptions, OptionSource, QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { OPERATORS } from '../expressions/evaluate';
import { CustomLayoutEvaluator } from './custom-layout-evaluator';
import { fieldChoices } from './field-choices';
import { Bound, RequestState } from './field-rules';

/** A field that the server adds to a request. */
export interface DynamicField {
  name?: string | null;
  caption: string;
  dataType?: string | null;
  /** A negative number means no limit. */
  maxLength?: number | null;
  hasChoice?: boolean;
  evaluatedChoice?: Record<string, string> | null;
  choiceEnumeration?: string | null;
  readOnly?: boolean | null;
  required?: boolean | null;
  /** A text, also for numbers and dates. */
  defaultValue?: unknown;
  /** How the field behaves: a JSON record of expressions. */
  customLayout?: string | null;
}

type Kind = 'choice' | 'number' | 'date' | 'checkbox' | 'email' | 'phone' | 'text';

/** Creates the fields that the server describes for first-generation requests, with their stored values. */
export function dynamicFormFields(
  form: QorFormBuilder,
  fields: readonly (DynamicField & { name: string })[],
  reclamo: RequestState | null,
  stored: Record<string, unknown> = {},
): QorFormGroup<Record<string, QorFormControl>> {
  const made = fields.map((field) => ({ name: field.name, ...dynamicFormField(form, field, reclamo) }));
  const group = form.group(Object.fromEntries(made.map(({ name, control }) => [name, control])));
  group.load(stored);
  for (const { control, rules } of made) {
    if (rules.useValue) {
      control.setValue(rules.value);
    }
  }
  return group;
}

/** Creates one field. Its rules start when the control is put into a group. */
export function dynamicFormField(
  form: QorFormBuilder,
  field: DynamicField,
  reclamo: RequestState | null,
  look: Pick<ControlOptions, 'floatLabel'> = {},
  choices?: OptionSource,
) {
  const kind = kindOf(field);
  const options: ControlOptions = {
    ...look,
    hint: () => rules.hint,
    hidden: (own) => followSiblings(own, () => rules.isHidden),
    // The rules of other fields still read its value.
    disabled: Boolean(field.readOnly),
    dynamicValidators: (own) => followSiblings(own, () => (isRequired() ? Validators.required : null)),
    revalidateOn: followGroup,
    validators: [
      ...(kind === 'number' ? [fieldLimits(() => rules)] : []),
      ...(field.dataType === 'int' && kind === 'number' ? [wholeNumber] : []),
      () => (rules.useValidator && !rules.isValid ? { customLayoutEvaluator: true } : null),
    ],
  };
  const isRequired = () => kind !== 'checkbox' && Boolean(field.required || rules.isRequired);
  const control = fieldControl(form, field, options, choices);
  const rules = new CustomLayoutEvaluator(field.customLayout, control, reclamo);
  return { control, rules };
}

export function kindOf({ name, dataType, hasChoice, evaluatedChoice }: DynamicField): Kind {
  const type = dataType?.toLowerCase() ?? '';
  const rules: [boolean, Kind][] = [
    [Boolean(hasChoice && evaluatedChoice), 'choice'],
    [/(int|long|decimal|double|real|float)$/.test(type), 'number'],
    [type.includes('date'), 'date'],
    [type.includes('bit'), 'checkbox'],
    [/mail/i.test(name ?? ''), 'email'],
    [/telefono|cellulare|phone/i.test(name ?? ''), 'phone'],
  ];
  return rules.find(([applies]) => applies)?.[1] ?? 'text';
}

/** Creates the control for the type of a field. */
export function fieldControl(
  form: QorFormBuilder,
  field: DynamicField,
  rules: ControlOptions & SelectConfig,
  choices: OptionSource = fieldChoices(field.evaluatedChoice ?? {}, field.choiceEnumeration),
): QorFormControl {
  const { caption, maxLength } = field;
  // The stored value, which the control converts.
  const value = (field.defaultValue ?? null) as never;
  const options = { ...rules, emptiedIsNull: true };
  const typed = { ...options, maxLength: maxLength && maxLength > 0 ? maxLength : undefined };
  switch (kindOf(field)) {
    case 'choice':
      // The keys of the choices are texts, unless the caller has read them as numbers.
      return form.select(value, caption, choices, { holds: 'text', ...options });
    case 'number':
      return form.number(value, caption, {
        ...options,
        isWhole: /(int|long)$/i.test(field.dataType ?? ''),
      });
    case 'date':
      return form.date(value, caption, options);
    case 'checkbox':
      return form.checkbox(value, caption, options);
    case 'phone':
      return form.phoneNumber(value, caption, { ...options, trustsStored: true });
    case 'email':
      // Without the check for an email address, because the server decides what the field accepts.
      return form.control(
        value,
        caption,
        qorRenderInput({ ...typed, type: 'email', autocomplete: 'email' }),
        options,
      );
    default:
      return form.input(value, caption, typed);
  }
}

const wholeNumber: ValidatorFn = ({ value }) =>
  typeof value === 'number' && !Number.isInteger(value) ? { notInteger: true } : null;

/** Checks the limits of numbers and days. */
export function fieldLimits(
  rules: (control: AbstractControl) => { min: Bound | null; max: Bound | null },
): ValidatorFn {
  const isOver = (one: unknown, other: unknown) =>
    one !== null && other !== null && Boolean(OPERATORS['>'](one, other));
  return (control) => {
    const { min, max } = rules(control);
    const value: unknown = control.value === '' ? null : control.value;
    const isDay = value instanceof Date;
    if (isOver(min, value)) {
      return isDay ? { matDatepickerMin: { min: new Date(min!) } } : { lessThanMin: { min } };
    }
    if (isOver(value, max)) {
      return isDay ? { matDatepickerMax: { max: new Date(max!) } } : { greaterThanMax: { max } };
    }
    return null;
  };
}
