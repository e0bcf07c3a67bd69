import { Injectable, inject } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { LONGEST_SUBJECT, startingText } from '@vesk-common/ticketing/utils/starting-text';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';

@Injectable({ providedIn: 'root' })
export class TicketOggettoControlFactory {
  private readonly form = inject(QorFormBuilder);

  getControl(
    motivoReclamo: MotivoReclamoDefinition,
    { motiviReclamoConfig }: TicketSystemConfiguration,
    ticketSettings?: TicketSettings | null,
  ) {
    const { oggettoHidden, oggettoReadonly } = motiviReclamoConfig;
    const isFixed = oggettoHidden || oggettoReadonly;
    const text = startingText(ticketSettings?.oggettoDefault, isFixed, motivoReclamo, LONGEST_SUBJECT);
    return this.form.input(text, 'Oggetto', {
      required: true,
      maxLength: LONGEST_SUBJECT,
      hidden: Boolean(oggettoHidden),
      readonly: oggettoReadonly || undefined,
      hint: oggettoReadonly ? null : 'Specifica un titolo che riassume la tua richiesta',
      controlClass: 'ticket-form-field ticket-form-field-oggetto',
    });
  }

  getControlValue({ reclamo }: TicketInformations): string {
    return reclamo.motivoReclamo;
  }
}
