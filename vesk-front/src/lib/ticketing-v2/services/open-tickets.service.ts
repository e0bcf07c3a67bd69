import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Subject, merge } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { getAuth } from '@vesk-common/utils/store-keys';
import {
  LeftPapers,
  TicketDocumentsUploadControl,
} from '@vesk-front/ticketing/models/ticket-documents-upload.control';
import { OpenRequests, requestKey, versionOf } from '@vesk-front/ticketing/services/open-requests.service';
import { UnsentRequest } from '@vesk-front/ticketing/services/unsent-requests.service';
import { TicketFormFactory } from '../control-factories/ticket-form.factory';
import { OpenTicket } from '../models/open-ticket';
import { TicketInformations, TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';
import { isOpen } from '../utils/ticket-state';
import { TicketRemoteDataService } from './ticket-remote-data.service';

const NO_PAPERS: LeftPapers = { uploaded: [], files: {} };

/**
 * The app's own requests that are open. Each stays as it is while the page lives: its documents go up also while nobody
 * looks.
 */
@Injectable({ providedIn: 'root' })
export class OpenTickets extends OpenRequests<OpenTicket> {
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly moduli = this.store.selectSignal(getModuli);
  private readonly forms = inject(TicketFormFactory);
  private readonly tickets = inject(TicketRemoteDataService);

  open(ticket: TicketRemoteData, settings?: TicketSettings | null): OpenTicket {
    const { ticketInformations, ticketSystemConfiguration, motivoReclamo } = ticket;
    const { idMotiviReclamoConfig } = ticketSystemConfiguration.motiviReclamoConfig;
    const type = ['v2', idMotiviReclamoConfig, motivoReclamo.idMotivoReclamo];
    const key = requestKey(type, ticketInformations?.reclamo, settings);
    const unsent = this.getUnsent(key, ticketInformations);
    const live = this.live.get(key);
    // The answer may have come after its form was left, and another tab may have written on, or sent it.
    const isLatest = live?.keptAt?.getTime() === unsent?.keptAt.getTime();
    const isSame = !ticketInformations || versionOf(live?.stored()) === versionOf(ticketInformations);
    return live && isLatest && isSame ? live : this.begin(this.create({ key, ticket, settings }, unsent));
  }

  /** What was written becomes a request of its own. The documents stay with the one that it was written for. */
  beginAnew(open: OpenTicket): OpenTicket {
    const values = writtenIn(open.form);
    this.forget(open);
    return this.begin(this.create(open, { values, ...NO_PAPERS, stored: null, reservedId: null }));
  }

  override forget(open: OpenTicket): void {
    open.form.markAsPristine();
    super.forget(open);
  }

  private create(
    { key, ticket, settings }: Pick<OpenTicket, 'key' | 'ticket' | 'settings'>,
    unsent?: UnsentRequest<TicketInformations> & { keptAt?: Date },
  ): OpenTicket {
    const { anagrafica, user } = this.auth();
    const forcedTicketIdState = this.tickets.getForcedTicketId(
      unsent?.reservedId ?? undefined,
      (reservation) => this.reserveOnce(key, reservation),
    );
    const form = this.forms.getForm(
      ticket,
      {
        settings,
        anagrafica,
        user,
        moduli: this.moduli().moduli,
        forcedTicketId$: forcedTicketIdState.ticketId$,
      },
      unsent?.values,
    );
    const { ticketInformations } = ticket;
    const uploads = uploadsOf(form);
    if (unsent && isOpen(ticketInformations)) {
      uploads?.restore(unsent, ticketInformations?.motiviReclamoDocumentiLog);
    }
    return {
      key,
      ticket,
      settings,
      form,
      forcedTicketIdState,
      stored: signal(ticketInformations ?? unsent?.stored ?? null),
      lost: signal(unsent?.lost),
      saveEnded: new Subject(),
      keptAt: unsent?.keptAt,
      // Files change no value until they have arrived.
      changes$: merge(form.valueChanges, uploads?.statusChanges ?? EMPTY),
      written: (isKept) =>
        (isKept || form.dirty) && isOpen(ticketInformations)
          ? { values: writtenIn(form), ...(uploads?.left ?? NO_PAPERS) }
          : null,
    };
  }
}

/** Papers are kept apart, and what has to be read is read again. */
function writtenIn(form: QorFormGroup): object {
  const values = form.getRawValue();
  delete values['uploadDocuments'];
  delete values['downloadDocuments'];
  return values;
}

export function uploadsOf(form: QorFormGroup): TicketDocumentsUploadControl | undefined {
  const uploads: unknown = form.controls['uploadDocuments'];
  return uploads instanceof TicketDocumentsUploadControl ? uploads : undefined;
}
