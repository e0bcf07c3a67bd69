import { Injectable, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { Observable } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { Controls, QorFormGroup } from '@qor/forms/form-group';
import { AnagraficaInfo, UserInfo } from '@vesk-common/auth/auth.models';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketFormValue } from '../models/ticket-form-value';
import { TicketInformations, TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';
import { isSent, isUpdatableStep } from '@vesk-front/requests/request-state';
import { specializedFormInputs } from './specialized-form-inputs';
import { TicketAidFieldsControlFactory } from './ticket-aid-fields-control.factory';
import { TicketDescrizioneControlFactory } from './ticket-descrizione-control.factory';
import { TicketDocumentsDownloadControlFactory } from './ticket-documents-download-control.factory';
import { TicketDocumentsUploadControlFactory } from './ticket-documents-upload-control.factory';
import { TicketFattureControlFactory } from './ticket-fatture-control.factory';
import { TicketOggettoControlFactory } from './ticket-oggetto-control.factory';
import { TicketSediControlFactory } from './ticket-sedi-control.factory';
import { TicketSoluzioneControlFactory } from './ticket-soluzione-control.factory';
import { TicketSpecializedFormControlFactoryV2 } from './ticket-specialized-form-control-v2.factory';

/** The customer, and the settings of the page. */
interface TicketFormContext {
  settings: TicketSettings | null | undefined;
  anagrafica: AnagraficaInfo | undefined;
  user: UserInfo | undefined;
  moduli: ModuliKeys | undefined;
  /** The reserved id, to which the documents of a new request are uploaded. */
  forcedTicketId$: Observable<number>;
  /** Emits true if the server has stored the request. */
  isStored$: Observable<boolean>;
}

type FormPart = keyof TicketFormValue | 'soluzione' | 'downloadDocuments' | 'uploadDocuments';

/** Makes the form of a request. Its type decides which parts there are. */
@Injectable({ providedIn: 'root' })
export class TicketFormFactory {
  private readonly form = inject(QorFormBuilder);
  private readonly oggetto = inject(TicketOggettoControlFactory);
  private readonly descrizione = inject(TicketDescrizioneControlFactory);
  private readonly soluzione = inject(TicketSoluzioneControlFactory);
  private readonly sedi = inject(TicketSediControlFactory);
  private readonly fatture = inject(TicketFattureControlFactory);
  private readonly aidFields = inject(TicketAidFieldsControlFactory);
  private readonly downloadDocuments = inject(TicketDocumentsDownloadControlFactory);
  private readonly uploadDocuments = inject(TicketDocumentsUploadControlFactory);
  private readonly specializedForm = inject(TicketSpecializedFormControlFactoryV2);

  getForm(data: TicketRemoteData, context: TicketFormContext): QorFormGroup {
    const { ticketInformations } = data;
    const form = this.form.group(this.getControls(data, context), undefined, {
      readonly: isSent(ticketInformations),
    });
    if (ticketInformations) {
      this.fill(form, {
        ...this.getStoredValue(data, ticketInformations),
        specializedForm: this.specializedForm.getControlValue(ticketInformations),
      });
    }
    return form;
  }

  fill(form: QorFormGroup, { specializedForm, ...values }: Partial<TicketFormValue>): void {
    form.load(values);
    const group: unknown = form.controls['specializedForm'];
    if (specializedForm && group instanceof QorFormGroup) {
      const fields = Object.keys(group.controls).map((name) => ({ name }));
      group.load(storedFieldValues(fields, specializedForm));
    }
  }

  private getControls(
    data: TicketRemoteData,
    { settings, anagrafica, user, moduli, forcedTicketId$, isStored$ }: TicketFormContext,
  ): Controls {
    const { isCreation, ticketInformations, ticketSystemConfiguration: config, motivoReclamo } = data;
    const conditions = new TicketFormConditions(data);
    const idAnagrafica = anagrafica?.idAnagrafica ?? 0;
    const isUpdatable = isUpdatableStep(ticketInformations);
    const isReadonly = isSent(ticketInformations);
    const controls: Record<FormPart, AbstractControl | false | undefined> = {
      oggetto: this.oggetto.getControl(motivoReclamo, config, settings),
      descrizione: this.descrizione.getControl(motivoReclamo, config, settings),
      soluzione: conditions.canIncludeSoluzione() && this.soluzione.getControl(),
      sedi: conditions.canIncludeSedi() && this.sedi.getControl(config, ticketInformations, idAnagrafica),
      fatture:
        conditions.canIncludeFatture() && this.fatture.getControl(config, ticketInformations, idAnagrafica),
      aidFields:
        conditions.canIncludeAIDFields() &&
        this.aidFields.getControl(config, ticketInformations, motivoReclamo, isUpdatable),
      downloadDocuments:
        conditions.canIncludeDownloadDocuments() &&
        this.downloadDocuments.getControl(config, ticketInformations, isCreation),
      uploadDocuments:
        conditions.canIncludeUploadDocuments() &&
        this.uploadDocuments.getControl(
          config,
          ticketInformations,
          idAnagrafica,
          isUpdatable,
          ticketInformations?.reclamo.idreclamo,
          forcedTicketId$,
          isStored$,
        ),
      specializedForm:
        conditions.canIncludeSpecializedForm() &&
        this.specializedForm.getControl(
          specializedFormInputs(data, { moduli, anagrafica, user }),
          isReadonly,
        ),
    };
    return Object.fromEntries(Object.entries(controls).filter(([, control]) => control)) as Controls;
  }

  private getStoredValue(data: TicketRemoteData, stored: TicketInformations) {
    const conditions = new TicketFormConditions(data);
    return {
      oggetto: this.oggetto.getControlValue(stored),
      descrizione: this.descrizione.getControlValue(stored),
      soluzione: this.soluzione.getControlValue(stored),
      sedi: this.sedi.getControlValue(stored, conditions),
      fatture: this.fatture.getControlValue(stored, conditions),
      aidFields: this.aidFields.getControlValue(stored, conditions, data.ticketSystemConfiguration),
    };
  }
}
