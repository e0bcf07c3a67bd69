import { Injectable, inject } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { startingText } from '@vesk-common/ticketing/utils/starting-text';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';

@Injectable({ providedIn: 'root' })
export class TicketDescrizioneControlFactory {
  private readonly form = inject(QorFormBuilder);

  getControl(
    motivoReclamo: MotivoReclamoDefinition,
    { motiviReclamoConfig }: TicketSystemConfiguration,
    ticketSettings?: TicketSettings | null,
  ) {
    const { descrizioneHidden, descrizioneReadonly } = motiviReclamoConfig;
    const isFixed = descrizioneHidden || descrizioneReadonly;
    return this.form.lines(
      startingText(ticketSettings?.descrizioneDefault, isFixed, motivoReclamo),
      'Descrizione',
      {
        required: true,
        maxLength: 2000,
        hidden: Boolean(descrizioneHidden),
        readonly: descrizioneReadonly || undefined,
        controlClass: 'ticket-form-field ticket-form-field-descrizione',
      },
    );
  }

  getControlValue({ reclamo }: TicketInformations): string {
    return reclamo.dettagli;
  }
}
