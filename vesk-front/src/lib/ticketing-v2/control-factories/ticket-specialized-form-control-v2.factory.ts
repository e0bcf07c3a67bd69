import { Injectable, inject } from '@angular/core';
import { of } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { AnagraficaInfo, UserInfo } from '@vesk-common/auth/store/auth.models';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { SpecializedFormConfigurationServiceV2 } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/specialized-form-configuration-v2.service';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';

/** The own form of an automated type. */
@Injectable({ providedIn: 'root' })
export class TicketSpecializedFormControlFactoryV2 {
  private readonly forms = inject(SpecializedFormConfigurationServiceV2);

  getControl(
    { motiviReclamoDynamicConfig, aidFieldsDefinition }: TicketSystemConfiguration,
    { motivoGuid, idMotivoReclamo }: MotivoReclamoDefinition,
    moduli: ModuliKeys | undefined,
    anagrafica: AnagraficaInfo | undefined,
    user: UserInfo | undefined,
    readonly: boolean,
  ): QorFormGroup | undefined {
    const form = this.forms.getUserForm(motivoGuid, {
      isDisabled: of(readonly),
      motivoGuid: motivoGuid ?? undefined,
      environment: 'user',
      moduli,
      idMotivoReclamo,
      dynamicConfig: motiviReclamoDynamicConfig ?? null,
      applicationFieldDefinitions: aidFieldsDefinition ?? null,
      anagrafica,
      user,
    });
    return form?.formGroup;
  }

  getControlValue({ aidFields }: TicketInformations): Readonly<Record<string, unknown>> {
    return aidFields ?? {};
  }
}
