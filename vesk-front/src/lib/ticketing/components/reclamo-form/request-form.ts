/*
 * Builds the form of a request in three parts: texts and subjects, extra fields in numbered
 * groups, and the value of a specialized form. An automated type gets no extra fields but a
 * required `dynamicFields`; for other types `dynamicFields` stays null and optional. Texts come
 * from the stored request or, for a new one, from the configured defaults. `extraFieldGroups` is
 * also used by `ReclamoFormModel`, which finds a group by its position.
 */
import { FormControl, Validators } from '@angular/forms';
import { isTicketAutomatizzato } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { dynamicFormFields } from '@vesk-common/custom-input/dynamic-form-field';
import { RequestState } from '@vesk-common/custom-input/field-rules';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import {
  ExtraFieldGroup,
  groupExtraFields,
  storedFieldValues,
} from '@vesk-common/ticketing/utils/extra-fields';
import { LONGEST_SUBJECT, startingText } from '@vesk-common/ticketing/utils/starting-text';
import { ReclamoFormConfig } from '@vesk-front/requests/models/reclamo-form.models';

type RequestSubjectsControl = QorFormControl<readonly number[] | null>;

export type RequestForm = QorFormGroup<{
  request: QorFormGroup<{
    motivoReclamo: QorFormControl<string | null>;
    dettagli: QorFormControl<string | null>;
    /** Ids of sites or invoices that the request is about. */
    subjects: RequestSubjectsControl;
  }>;
  /** The extra fields of the type, a group for each section. */
  fields: QorFormGroup<Record<string, QorFormGroup>>;
  /** The value of the specialized form of an automated type; null while it is invalid. */
  dynamicFields: FormControl<Record<string, unknown> | null>;
}>;

export function requestForm(
  builder: QorFormBuilder,
  config: ReclamoFormConfig,
  type: MotivoReclamoDefinition,
  stored: ReclamoResourceWithConfig | null,
  state: RequestState,
  /** The control for sites or invoices. */
  subjects: RequestSubjectsControl = builder.selectMultiple<number>([], '', []),
): RequestForm {
  const isAutomated = isTicketAutomatizzato(type.motivoGuid);
  // Chooses between the two sources as a whole. A stored request with an empty subject keeps it
  // and doesn't get the default.
  const { motivoReclamo, dettagli } = stored?.reclamo ?? defaultTexts(config, type);
  const { oggettoHidden, oggettoReadonly, descrizioneHidden, descrizioneReadonly } =
    config.motiviReclamoConfigResource.motiviReclamoConfig;
  // The keys of `fields` are positions: two groups become "0" and "1". Changing the order here
  // alone would make the model load values into the wrong group.
  return builder.group({
    request: builder.group({
      motivoReclamo: builder.input(motivoReclamo, 'Oggetto', {
        required: true,
        // Not the option `maxLength`, because it checks only typed texts.
        validators: Validators.maxLength(LONGEST_SUBJECT),
        hidden: Boolean(oggettoHidden),
        readonly: oggettoReadonly || undefined,
      }),
      dettagli: builder.input(dettagli, 'Descrizione', {
        required: true,
        hidden: Boolean(descrizioneHidden),
        readonly: descrizioneReadonly || undefined,
      }),
      subjects,
    }),
    fields: builder.group(
      Object.fromEntries(
        extraFieldGroups(config, type).map(({ fields }, index) => [
          index,
          extraFields(builder, fields, stored, state),
        ]),
      ),
    ),
    dynamicFields: new FormControl(
      isAutomated ? (stored?.aidFields ?? null) : null,
      isAutomated ? Validators.required : null,
    ),
  });
}

/** The extra fields of a type. An automated type has a specialized form instead. */
export function extraFieldGroups(
  { motiviReclamoConfigResource }: ReclamoFormConfig,
  type: MotivoReclamoDefinition,
): ExtraFieldGroup[] {
  // The empty list also leaves an automated type without panels for extra fields, because the
  // model lists them from this result.
  return isTicketAutomatizzato(type.motivoGuid)
    ? []
    : groupExtraFields(motiviReclamoConfigResource.applicationFieldDefinitions, type);
}

function extraFields(
  builder: QorFormBuilder,
  fields: ExtraFieldGroup['fields'],
  stored: ReclamoResourceWithConfig | null,
  state: RequestState,
): QorFormGroup {
  // A falsy default, such as 0 or an empty text, becomes null before the controls are built.
  // Stored values are passed separately and aren't changed by this.
  return dynamicFormFields(
    builder,
    fields.map((field) => ({ ...field, defaultValue: field.defaultValue || null })),
    state,
    storedFieldValues(fields, stored?.aidFields),
  );
}

function defaultTexts(
  { oggettoDefault, descrizioneDefault, ...config }: ReclamoFormConfig,
  type: MotivoReclamoDefinition,
) {
  const { oggettoHidden, oggettoReadonly, descrizioneHidden, descrizioneReadonly } =
    config.motiviReclamoConfigResource.motiviReclamoConfig;
  // The second argument tells `startingText` that the customer can't edit the text, because it is
  // hidden or read-only. Only the subject is given a longest length, the same one its validator
  // uses.
  return {
    motivoReclamo: startingText(oggettoDefault, oggettoHidden || oggettoReadonly, type, LONGEST_SUBJECT),
    dettagli: startingText(descrizioneDefault, descrizioneHidden || descrizioneReadonly, type),
  };
}
