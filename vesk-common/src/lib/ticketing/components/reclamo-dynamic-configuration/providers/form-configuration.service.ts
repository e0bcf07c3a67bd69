import { Injectable, Injector, inject } from '@angular/core';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { GetIndirizzoFatturazioneUser } from '../forms/indirizzo-fatturazione/get-indirizzo-fatturazione-user';
import {
  GetModalitaInvioFatturaAdmin,
  GetModalitaInvioFatturaUser,
} from '../forms/modalita-invio-fattura/get-modalita-invio-fattura';
import { GetTest } from '../forms/test';
import {
  SpecializedForm,
  SpecializedFormEnvironment,
  SpecializedFormParameters,
} from '../models/specialized-form';
import { FormBindings, createBoundForm } from './form-bindings';

export const bindings: FormBindings = {
  [TicketGuid.ModalitaInvioFattura]: {
    user: GetModalitaInvioFatturaUser,
    admin: GetModalitaInvioFatturaAdmin,
  },
  [TicketGuid.IndirizzoFatturazione]: { user: GetIndirizzoFatturazioneUser },
  '00000000-0000-0000-0000-000000000000': { admin: GetTest },
};

@Injectable({ providedIn: 'root' })
export class FormConfigurationService {
  private readonly injector = inject(Injector);

  get(
    motivoGuid: string | null | undefined,
    environment: SpecializedFormEnvironment,
    fnParameters: SpecializedFormParameters,
  ): SpecializedForm | null {
    return createBoundForm(bindings, this.injector, motivoGuid, environment, fnParameters);
  }
}
