import { Injectable, inject } from '@angular/core';
import { of } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { SpecializedFormConfigurationServiceV2 } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/specialized-form-configuration-v2.service';
import { TicketInformations } from '../models/ticket-remote-data';
import { SpecializedFormInputs } from './specialized-form-inputs';

/** The specialized form of an automated type. */
@Injectable({ providedIn: 'root' })
export class TicketSpecializedFormControlFactoryV2 {
  private readonly forms = inject(SpecializedFormConfigurationServiceV2);

  getControl(parameters: SpecializedFormInputs, readonly: boolean): QorFormGroup | undefined {
    const form = this.forms.getUserForm(parameters.motivoGuid, { ...parameters, isDisabled: of(readonly) });
    return form?.formGroup;
  }

  getControlValue({ aidFields }: TicketInformations): Readonly<Record<string, unknown>> {
    return aidFields ?? {};
  }
}
