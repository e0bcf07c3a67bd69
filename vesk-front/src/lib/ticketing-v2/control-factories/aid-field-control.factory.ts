/*
 * Translates the definition of an extra field into the options of a form control. Fixed properties
 * come straight from the definition, while hints, visibility, limits and validity are callbacks
 * that ask the layout rules again with the current control. The choices and the starting value are
 * prepared first, because the kind of value the control holds depends on them.
 */
import { Injectable, inject } from '@angular/core';
import { Validators } from '@angular/forms';
import { map } from 'rxjs';
import { followGroup } from '@qor/forms/follow-siblings';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { CustomLayoutEvaluatorV2 } from '@vesk-common/custom-input/custom-layout-evaluator-v2';
import { fieldControl, fieldLimits, kindOf } from '@vesk-common/custom-input/dynamic-form-field';
import { fieldChoices } from '@vesk-common/custom-input/field-choices';
import { AidFieldDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { AID_FIELD_MESSAGES, VALIDATORS_BY_TYPE } from '../validators/aid-field-validators';
import { choiceValue } from '../utils/choice-value';

/** Makes the control of one extra field. */
@Injectable({ providedIn: 'root' })
export class AIDFieldControlFactory {
  private readonly form = inject(QorFormBuilder);

  getControl(
    field: AidFieldDefinition,
    rules: CustomLayoutEvaluatorV2,
    isUpdatableStep: boolean,
  ): QorFormControl {
    const { evaluatedChoiceVerbose, evaluatedChoice, choiceEnumeration, dataType } = field;
    // The verbose choices win because they can carry descriptions. choiceValue turns the text keys
    // into values of the field's type, so for an int the key "10" becomes 10.
    const choices = fieldChoices(evaluatedChoiceVerbose ?? evaluatedChoice ?? {}, choiceEnumeration, (key) =>
      choiceValue(dataType, key),
    );
    // The validators run again when other fields of the group change, as rules may refer to them.
    // A null value skips the custom rule, so an optional field can stay empty even if its rule
    // would refuse everything. A data type without an entry in VALIDATORS_BY_TYPE gets a validator
    // that accepts every value.
    return fieldControl(
      this.form,
      { ...field, defaultValue: startingValue(field) },
      {
        hint: (own) => rules.getHint(own),
        hidden: (own) => rules.isHidden(own),
        disabled: Boolean(field.readOnly),
        readonly: isUpdatableStep ? false : undefined,
        required: Boolean(field.required),
        // Apart from the fixed required flag, a rule can make the field required for a while. A
        // null takes the validator away again.
        dynamicValidators: (own) =>
          rules.isRequired$(own).pipe(map((isRequired) => (isRequired ? Validators.required : null))),
        validators: [
          VALIDATORS_BY_TYPE[dataType ?? ''] ?? Validators.nullValidator,
          fieldLimits((own) => ({ min: rules.min(own), max: rules.max(own) })),
          (own) => (own.value === null || rules.isValid(own) ? null : { customLayoutEvaluator: true }),
        ],
        revalidateOn: followGroup,
        errorMessages: AID_FIELD_MESSAGES,
        useDescription: choices.some(({ description }) => description),
        // A stored "0.50" is the choice 0.5.
        ...(choices.some(({ value }) => typeof value === 'number') && { holds: 'number' }),
      },
      choices,
    );
  }
}

/** A checkbox starts as false, because an unticked box is an answer too. */
function startingValue(field: AidFieldDefinition): unknown {
  switch (kindOf(field)) {
    // The default of a choice is dropped, so the customer has to choose.
    case 'choice':
      return null;
    case 'checkbox':
      // Only the text "1" ticks the box; "true" or a missing default leaves it unticked.
      return field.defaultValue === '1';
    default:
      // An empty default text becomes null, the value that counts as no answer.
      return field.defaultValue || null;
  }
}
