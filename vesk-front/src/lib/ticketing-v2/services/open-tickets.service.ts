import { Injectable, Signal, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { Subject, debounceTime, takeWhile } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { getAuth } from '@vesk-common/utils/store-keys';
import { LostSave } from '@vesk-front/ticketing/services/request-sender';
import {
  UnsentRequest,
  UnsentRequests,
  WRITING_PAUSE,
} from '@vesk-front/ticketing/services/unsent-requests.service';
import { TicketDocumentsUploadControl } from '../control-factories/ticket-documents-upload.control';
import { TicketFormFactory } from '../control-factories/ticket-form.factory';
import { OpenTicket } from '../models/open-ticket';
import { TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';
import { isOpen } from '../utils/ticket-state';
import { TicketRemoteDataService } from './ticket-remote-data.service';

/**
 * Who comes back to a request finds there what was written, until it is sent. It stays as it is while the page lives:
 * its documents go up also while nobody looks.
 */
@Injectable({ providedIn: 'root' })
export class OpenTickets {
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly moduli = this.store.selectSignal(getModuli);
  private readonly forms = inject(TicketFormFactory);
  private readonly tickets = inject(TicketRemoteDataService);
  private readonly unsent = inject(UnsentRequests);
  private readonly live = new Map<string, OpenTicket>();

  constructor() {
    this.unsent.sentElsewhere$.subscribe(({ key, reservedId, lost }) => {
      const open = this.live.get(key);
      if (open) {
        open.forcedTicketIdState.value = reservedId;
        open.lost.set(lost);
      }
    });
  }

  /** For each form before it begins. Tells when it is known what was written. */
  read(): Signal<boolean> {
    return this.unsent.read();
  }

  open(ticket: TicketRemoteData, settings?: TicketSettings | null): OpenTicket {
    const key = keyOf(ticket, settings);
    const live = this.live.get(key);
    const unsent = this.unsent.get(key);
    // The answer may have come after its form was left, and another tab may have written on, or sent it.
    const isLatest = live && !live.isSaved && live.keptAt?.getTime() === unsent?.keptAt.getTime();
    return isLatest ? live : this.create({ key, ticket, settings }, unsent);
  }

  /** What was written becomes a request of its own. The documents stay with the one that it was written for. */
  beginAnew({ form, ...open }: OpenTicket): OpenTicket {
    const values = form.getRawValue();
    delete values['uploadDocuments'];
    return this.create(open, { values, files: {}, stored: null, reservedId: null });
  }

  noteLost(open: OpenTicket, lost?: LostSave): void {
    open.lost.set(lost);
    this.keep(open);
  }

  /** Nothing of it is left to send. */
  forget(open: OpenTicket): void {
    open.isSaved = true;
    this.keep(open);
  }

  leave(open: OpenTicket): void {
    if (!this.keep(open) && this.live.get(open.key) === open) {
      this.live.delete(open.key);
    }
  }

  private create(
    { key, ticket, settings }: Pick<OpenTicket, 'key' | 'ticket' | 'settings'>,
    unsent?: UnsentRequest & { keptAt?: Date },
  ): OpenTicket {
    const { anagrafica, user } = this.auth();
    const forcedTicketIdState = this.tickets.getForcedTicketId(unsent?.reservedId ?? undefined);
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
    const open: OpenTicket = {
      key,
      ticket,
      settings,
      form,
      forcedTicketIdState,
      stored: signal(ticket.ticketInformations),
      lost: signal(unsent?.lost),
      saveEnded: new Subject(),
      keptAt: unsent?.keptAt,
    };
    this.live.set(key, open);
    form.valueChanges
      .pipe(
        debounceTime(WRITING_PAUSE),
        takeWhile(() => this.live.get(key) === open),
      )
      .subscribe(() => this.keep(open));
    uploadsOf(form)?.add(unsent?.files ?? {});
    return open;
  }

  /** Tells whether there is anything to keep. */
  private keep(open: OpenTicket): boolean {
    const { key, form, forcedTicketIdState, isSaved, lost, ticket } = open;
    if (this.live.get(key) !== open) {
      return false;
    }
    const isWritten = form.dirty || forcedTicketIdState.used || this.unsent.get(key);
    if (!isWritten || isSaved || !isOpen(ticket.ticketInformations)) {
      this.unsent.drop(key);
      return false;
    }
    const values = form.getRawValue();
    // What has to be read is read again.
    delete values['downloadDocuments'];
    const { keptAt } = this.unsent.keep(key, {
      values,
      files: uploadsOf(form)?.waiting ?? {},
      stored: null,
      reservedId: forcedTicketIdState.value ?? null,
      lost: lost(),
    });
    open.keptAt = keptAt;
    return true;
  }
}

function uploadsOf(form: QorFormGroup): TicketDocumentsUploadControl | undefined {
  const uploads: unknown = form.controls['uploadDocuments'];
  return uploads instanceof TicketDocumentsUploadControl ? uploads : undefined;
}

const textsOf = ({ motivoReclamo, dettagli }: Reclamo) => [motivoReclamo, dettagli];

/** One that has changed on the server is another one, and so is a new one that begins with other texts. */
function keyOf(
  { ticketInformations, ticketSystemConfiguration, motivoReclamo }: TicketRemoteData,
  settings?: TicketSettings | null,
): string {
  const { idMotiviReclamoConfig } = ticketSystemConfiguration.motiviReclamoConfig;
  const { reclamo, aidFields } = ticketInformations ?? {};
  const own = reclamo
    ? [
        reclamo.idreclamo,
        JSON.stringify([reclamo.idstatoReclamo, reclamo.idstep, textsOf(reclamo), aidFields]),
      ]
    : [settings?.oggettoDefault, settings?.descrizioneDefault];
  return ['v2', idMotiviReclamoConfig, motivoReclamo.idMotivoReclamo, ...own].join('/');
}
