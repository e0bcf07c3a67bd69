/*
 * Offers the specialized form of a request type as a single control, whose value is an object of
 * fields or null. `getControl` turns the ticket's data into parameters for the renderer that draws
 * the form, and `getControlValue` takes the fields from a ticket in the same shape.
 */
import { Injectable, inject } from '@angular/core';
import { Validators } from '@angular/forms';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { AnagraficaInfo, UserInfo } from '@vesk-common/auth/auth.models';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { bindings } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/form-configuration.service';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { specializedFormInputs } from '../ticketing-v2/control-factories/specialized-form-inputs';
import { TicketInformations, TicketSystemConfiguration } from '../ticketing-v2/models/ticket-remote-data';
import { renderTicketSpecializedForm } from '../ticketing-v2/renderers/ticket-specialized-form.renderer';

type AidFields = Readonly<Record<string, unknown>>;

/** Puts the whole form of an automated request type into one control. */
@Injectable({ providedIn: 'root' })
export class TicketSpecializedFormControlFactory {
  private readonly form = inject(QorFormBuilder);

  getControl(
    ticketSystemConfiguration: TicketSystemConfiguration,
    motivoReclamo: MotivoReclamoDefinition,
    moduli: ModuliKeys | undefined,
    anagrafica: AnagraficaInfo | undefined,
    user: UserInfo | undefined,
    isUpdatableStep: boolean,
  ): QorFormControl<AidFields | null> | undefined {
    const ticket = { ticketSystemConfiguration, motivoReclamo };
    const parameters = specializedFormInputs(ticket, { moduli, anagrafica, user });
    // The lookup is in upper case, so identifiers that differ only in case find the same entry.
    // Callers must expect undefined for the other request types.
    if (!bindings[parameters.motivoGuid?.toUpperCase() ?? '']?.user) {
      return undefined;
    }
    // Starts as null, so the outer form is invalid until the inner one gives a value. An updatable
    // step sets `readonly` to false; otherwise undefined leaves the decision to the outer form.
    return this.form.control<AidFields | null>(null, null, renderTicketSpecializedForm(parameters), {
      // The control has no value while the form is invalid.
      validators: Validators.required,
      readonly: isUpdatableStep ? false : undefined,
    });
  }

  getControlValue({ aidFields }: TicketInformations): AidFields | null {
    return aidFields ?? null;
  }
}
