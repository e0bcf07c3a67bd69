import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { getAuth } from '@vesk-common/utils/store-keys';
import { TicketFormFactory } from '../control-factories/ticket-form.factory';
import { OpenTicket } from '../models/open-ticket';
import { TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';
import { isOpen } from '../utils/ticket-state';
import { TicketRemoteDataService } from './ticket-remote-data.service';

/** Who closes a request or takes a step back finds there what was written, until it is sent or the session ends. */
@Injectable({ providedIn: 'root' })
export class OpenTickets {
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly moduli = this.store.selectSignal(getModuli);
  private readonly forms = inject(TicketFormFactory);
  private readonly tickets = inject(TicketRemoteDataService);
  private readonly unsent = new Map<string, OpenTicket>();

  open(ticket: TicketRemoteData, settings?: TicketSettings | null): OpenTicket {
    const unsent = this.unsent.get(keyOf(ticket));
    // The answer may have come after its form was left.
    return unsent && !unsent.isSaved ? unsent : this.create(ticket, settings);
  }

  leave(open: OpenTicket): void {
    const key = keyOf(open.ticket);
    const { form, forcedTicketIdState, isSaved, ticket } = open;
    const holdsMore = form.dirty || forcedTicketIdState.used;
    if (holdsMore && !isSaved && isOpen(ticket.ticketInformations)) {
      this.unsent.set(key, open);
    } else {
      this.unsent.delete(key);
    }
  }

  private create(ticket: TicketRemoteData, settings?: TicketSettings | null): OpenTicket {
    const { anagrafica, user } = this.auth();
    const forcedTicketIdState = this.tickets.getForcedTicketId();
    const form = this.forms.getForm(ticket, {
      settings,
      anagrafica,
      user,
      moduli: this.moduli().moduli,
      forcedTicketId$: forcedTicketIdState.ticketId$,
    });
    return { ticket, form, forcedTicketIdState };
  }
}

/** One that has moved on since is another one. */
function keyOf({ ticketInformations, ticketSystemConfiguration, motivoReclamo }: TicketRemoteData): string {
  const { idreclamo, idstatoReclamo, idstep } = ticketInformations?.reclamo ?? {};
  const { idMotiviReclamoConfig } = ticketSystemConfiguration.motiviReclamoConfig;
  return [idMotiviReclamoConfig, motivoReclamo.idMotivoReclamo, idreclamo, idstatoReclamo, idstep].join('/');
}
