/*
 * Builds the form group for the extra fields of a request type and prepares the stored values to
 * patch into it. getControl makes one control per field through AIDFieldControlFactory, lays them
 * out by section and then connects the computed fields. getControlValue returns an object keyed by
 * the same names, so that it fits the group.
 */
import { Injectable, inject } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';
import { CustomLayoutEvaluatorV2 } from '@vesk-common/custom-input/custom-layout-evaluator-v2';
import { kindOf } from '@vesk-common/custom-input/dynamic-form-field';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { groupExtraFields, storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { AIDFieldControlFactory } from './aid-field-control.factory';

/** The extra fields of a request type, in their sections. */
@Injectable({ providedIn: 'root' })
export class TicketAidFieldsControlFactory {
  private readonly form = inject(QorFormBuilder);
  private readonly fields = inject(AIDFieldControlFactory);

  getControl(
    { aidFieldsDefinition }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null,
    motivoReclamo: MotivoReclamoDefinition,
    isUpdatableStep: boolean,
  ): QorFormGroup {
    const sections = groupExtraFields(aidFieldsDefinition, motivoReclamo);
    const fields = sections.flatMap((section) =>
      section.fields.map((field) => {
        // Every field has its own evaluator, which also gets the stored request, if there is one.
        // It is kept beside the control because the computed fields below need the same pair
        // again.
        const rules = new CustomLayoutEvaluatorV2(field.customLayout, ticketInformations?.reclamo);
        return { name: field.name, rules, control: this.fields.getControl(field, rules, isUpdatableStep) };
      }),
    );
    const group = this.form.group(
      Object.fromEntries(fields.map(({ name, control }) => [name, control])),
      qorRenderResponsiveGroupWithSections({
        sections: sections.map(({ category, fields }) => ({
          title: category,
          rows: [fields.map(({ name }) => name)],
        })),
      }),
    );
    // With two computed fields a and b, the subscriptions are made in the order a, b, a, b. If a
    // depends on b, its second turn sees the new b.
    const computed = fields.filter(({ rules }) => rules.useValue);
    // Computed fields may depend on each other, in any order. As many rounds as there are such fields reach them all.
    for (const { control, rules } of computed.flatMap(() => computed)) {
      // emitEvent: false keeps the write from emitting valueChanges, which could otherwise set the
      // computed fields off again without end.
      rules.getValue(control).subscribe((value) => control.setValue(value, { emitEvent: false }));
    }
    return group;
  }

  /** The stored values under the names of the controls. Letter case doesn't matter. */
  getControlValue(
    { aidFields }: TicketInformations,
    conditions: TicketFormConditions,
    { aidFieldsDefinition }: TicketSystemConfiguration,
  ): Record<string, unknown> {
    // If the conditions rule extra fields out, the list is empty and no stored value is taken
    // over.
    const fields = conditions.canIncludeAIDFields() ? (aidFieldsDefinition ?? []) : [];
    const stored = storedFieldValues(fields, aidFields);
    // Only fields with a stored entry are touched. Adding the missing ones would make the patch
    // overwrite their starting values, such as a box ticked by default.
    for (const field of fields.filter(({ name }) => Object.hasOwn(stored, name))) {
      if (kindOf(field) === 'checkbox') {
        // An unticked checkbox may be stored as null.
        stored[field.name] ??= false;
      }
    }
    return stored;
  }
}
