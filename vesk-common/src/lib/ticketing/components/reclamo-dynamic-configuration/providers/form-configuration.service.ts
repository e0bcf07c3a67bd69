/*
 * Finds the function that makes a request type's form, by GUID and environment, and calls it with
 * access to the app's services. `ReclamoDynamicConfigurationComponent` asks for its form here
 * once, in `ngOnInit`, and shows nothing if it gets null.
 */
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
  SpecializedFormFactory,
  SpecializedFormParameters,
} from '../models/specialized-form';
import { InjectorWrapper } from './injector-wrapper';

/**
 * Both environments are optional, so a type can have a form for customers and none for settings.
 */
type Binding = Partial<Record<SpecializedFormEnvironment, SpecializedFormFactory>>;

/** The own forms of automated request types, by the type's GUID in upper case. */
export const bindings: Readonly<Partial<Record<string, Binding>>> = {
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

  /** Null for a type without such a form. */
  get(
    motivoGuid: string | null | undefined,
    environment: SpecializedFormEnvironment,
    fnParameters: SpecializedFormParameters,
  ): SpecializedForm | null {
    // The key is put in upper case first, so `ab-1` and `AB-1` find the same entry. An unknown
    // type and an environment without a form both give undefined.
    const create = bindings[motivoGuid?.toUpperCase() ?? '']?.[environment];
    // Nothing is cached: the function runs again on each call.
    return create?.(new InjectorWrapper(this.injector), fnParameters) ?? null;
  }
}
