import { Injectable, inject } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { TicketInformations } from '../models/ticket-remote-data';

/** The retailer's answer. */
@Injectable({ providedIn: 'root' })
export class TicketSoluzioneControlFactory {
  private readonly form = inject(QorFormBuilder);

  getControl() {
    return this.form.input(null, 'Soluzione', {
      readonly: true,
      controlClass: 'ticket-form-field ticket-form-field-soluzione',
    });
  }

  getControlValue({ reclamo }: TicketInformations): string | null {
    return reclamo.risoluzione ?? null;
  }
}
