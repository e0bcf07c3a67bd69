/*
 * Chooses among the second set of form functions by a request type's GUID and the environment.
 * `getUserForm` and `getAdminForm` fix the environment and go through `get`, which leaves the
 * lookup and the call to `createBoundForm`.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { GetCambioCaricaUserV2 } from '../forms-v2/cambio-carica-user-v2';
import { GetContiCorrentiAdminV2, GetContiCorrentiUserV2 } from '../forms-v2/conti-correnti-v2';
import { GetIndirizzoFatturazioneUserV2 } from '../forms-v2/indirizzo-fatturazione-user-v2';
import { GetIndirizzoSedeLegaleUserV2 } from '../forms-v2/indirizzo-sede-legale-user-v2';
import {
  GetModalitaInvioFatturaAdminV2,
  GetModalitaInvioFatturaUserV2,
} from '../forms-v2/modalita-invio-fattura-v2';
import {
  SpecializedForm,
  SpecializedFormEnvironment,
  SpecializedFormParameters,
} from '../models/specialized-form';
import { FormBindings, createBoundForm } from './form-bindings';

/**
 * Types that list just `user` give null from `getAdminForm`, so callers have to expect null even
 * for a type that is bound here. The keys have to be in upper case, because the lookup converts
 * the GUID it is given but not the keys.
 */
const BINDINGS: FormBindings = {
  [TicketGuid.ModalitaInvioFattura]: {
    user: GetModalitaInvioFatturaUserV2,
    admin: GetModalitaInvioFatturaAdminV2,
  },
  [TicketGuid.ContiCorrenti]: { user: GetContiCorrentiUserV2, admin: GetContiCorrentiAdminV2 },
  [TicketGuid.IndirizzoFatturazione]: { user: GetIndirizzoFatturazioneUserV2 },
  [TicketGuid.Residenza]: { user: GetIndirizzoSedeLegaleUserV2 },
  [TicketGuid.CanoneMensile]: { user: GetCambioCaricaUserV2 },
};

/** The specialized forms of automated request types in the app. */
@Injectable({ providedIn: 'root' })
export class SpecializedFormConfigurationServiceV2 {
  private readonly injector = inject(Injector);

  /**
   * The environment chooses the function but isn't copied into `fnParameters`. A form that reads
   * `environment` from its parameters sees what the caller has put there.
   */
  getUserForm(motivoGuid: string | null | undefined, fnParameters: SpecializedFormParameters) {
    return this.get(motivoGuid, 'user', fnParameters);
  }

  getAdminForm(motivoGuid: string | null | undefined, fnParameters: SpecializedFormParameters) {
    return this.get(motivoGuid, 'admin', fnParameters);
  }

  get(
    motivoGuid: string | null | undefined,
    environment: SpecializedFormEnvironment,
    fnParameters: SpecializedFormParameters,
  ): SpecializedForm | null {
    return createBoundForm(BINDINGS, this.injector, motivoGuid, environment, fnParameters);
  }
}
