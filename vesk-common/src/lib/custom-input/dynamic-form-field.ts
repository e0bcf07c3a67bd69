import { AbstractControl, ValidatorFn, Validators } from '@angular/forms';
import { followGroup, followSiblings } from '@qor/forms/follow-siblings';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { SelectConfig } from '@qor/forms/fields/field.component';
import { qorRenderInput } from '@qor/forms/fields/render';
import { ControlOptions, OptionSource, QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { parseNumber } from '@qor/number/number-text';
import { toDate } from '@vesk-common/text/server-dates';
import { OPERATORS } from '../expressions/evaluate';
import { CustomLayoutEvaluator } from './custom-layout-evaluator';
import { fieldChoices } from './field-choices';
import { Bound, RequestState } from './field-rules';

/** A field that the server adds to a request. */
export interface DynamicField {
  name?: string | null;
  caption: string;
  dataType?: string | null;
  /** None where it is negative. */
  maxLength?: number | null;
  hasChoice?: boolean;
  evaluatedChoice?: Record<string, string> | null;
  choiceEnumeration?: string | null;
  readOnly?: boolean | null;
  required?: boolean | null;
  /** As a text, whatever the field holds. */
  defaultValue?: unknown;
  /** How the field behaves: a JSON record of expressions. */
  customLayout?: string | null;
}

type Kind = 'choice' | 'number' | 'date' | 'checkbox' | 'email' | 'phone' | 'text';

/** Makes the fields that the server describes, for a form of the older request types, with what is stored of them. */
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

/** Its rules run once it stands in a group. */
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
    // The other fields go on reading it.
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

/** What the server holds, mostly as a text, as the field's control holds it. */
export function fieldValue(field: DynamicField, held: unknown): unknown {
  if (typeof held !== 'string') {
    // Choices are told apart by texts, and the server also stores them as numbers.
    return typeof held === 'number' && kindOf(field) === 'choice' ? String(held) : (held ?? null);
  }
  switch (kindOf(field)) {
    case 'number':
      return parseNumber(held) ?? null;
    case 'date':
      return toDate(held) ?? null;
    case 'checkbox':
      return held === '1' || held.toLowerCase() === 'true';
    default:
      return held;
  }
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

/** The control that fits a field's type, with the rules that it is given. */
export function fieldControl(
  form: QorFormBuilder,
  field: DynamicField,
  options: ControlOptions & SelectConfig,
  choices: OptionSource = fieldChoices(field.evaluatedChoice ?? {}, field.choiceEnumeration),
): QorFormControl {
  const { caption, maxLength } = field;
  const value = fieldValue(field, field.defaultValue);
  const text = value as string | null;
  const typed = { ...options, maxLength: maxLength && maxLength > 0 ? maxLength : undefined };
  switch (kindOf(field)) {
    case 'choice':
      return form.select(value, caption, choices, options);
    case 'number':
      return form.number(value as number | null, caption, {
        ...options,
        isWhole: /(int|long)$/i.test(field.dataType ?? ''),
      });
    case 'date':
      return form.date(value as Date | null, caption, options);
    case 'checkbox':
      return form.checkbox(value as boolean | null, caption, options);
    case 'phone':
      return form.phoneNumber(text, caption, options);
    case 'email':
      // Only its keyboard is that of an address: what the field accepts is the server's to say.
      return form.control(text, caption, qorRenderInput({ ...typed, type: 'email' }), options);
    default:
      return form.input(text, caption, typed);
  }
}

const wholeNumber: ValidatorFn = ({ value }) =>
  typeof value === 'number' && !Number.isInteger(value) ? { notInteger: true } : null;

/** Of numbers, and of days. */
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
