/*
 * Gives out the open form of a request, or builds one and fills it with what was written but not
 * sent. `open` looks for unsent content first, since its key decides which live form is meant, and
 * then compares that form with the content and with the server's version. `create` builds the
 * form, notes what it holds by itself, and then lays the unsent values and papers over it. The
 * functions it returns read the form when they are called, so they give its current state.
 */
import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Subject, defer, merge, of, switchMap } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { restoreWritten } from '@qor/forms/form-state';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { getAuth } from '@vesk-common/auth/store-keys';
import {
  LeftPapers,
  TicketDocumentsUploadControl,
} from '@vesk-front/requests/models/ticket-documents-upload.control';
import {
  OpenRequests,
  knownOf,
  requestKey,
  versionOf,
} from '@vesk-front/requests/services/open-requests.service';
import { UnsentRequest } from '@vesk-front/requests/services/unsent-requests.service';
import { fieldTexts } from '@vesk-front/requests/utils/field-texts';
import { TicketFormFactory } from '../control-factories/ticket-form.factory';
import { OpenTicket } from '../models/open-ticket';
import { TicketFormValue } from '../models/ticket-form-value';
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
    const ownKey = requestKey(type, ticketInformations?.reclamo, settings);
    const unsent = this.getUnsent<TicketInformations>(ownKey, ticketInformations);
    // Unsent content may be held under another key than the one worked out here. The form goes on
    // under that key, so that both stay together.
    const key = unsent?.key ?? ownKey;
    const live = this.live.get(key);
    // The answer may have come after its form was left, and another tab may have written on, or sent it.
    const isLatest = live?.keptAt?.getTime() === unsent?.keptAt.getTime();
    // A new request has no version to compare. For a stored one, a version other than the live
    // form's means that the form shows an old state.
    const isSame =
      live?.ticket.isCreation === ticket.isCreation &&
      (ticket.isCreation || versionOf(live.stored()) === versionOf(ticketInformations));
    // If nothing was kept on either side, both times are undefined and count as equal, so the live
    // form is given back. If only one side has a time, a new form is built.
    if (live && isLatest && isSame) {
      return live;
    }
    // The next form sends what has not arrived.
    const uploads = live && uploadsOf(live.form);
    uploads?.endUploads();
    return this.begin(this.create({ key, ticket, settings }, unsent));
  }

  /** What was written becomes a request of its own. The documents stay with the one that it was written for. */
  beginAnew(open: OpenTicket): OpenTicket {
    const values = writtenIn(open.form);
    this.forget(open);
    // Without a reserved id, `create` passes undefined to `getForcedTicketId`, so the new request
    // doesn't go on with the id of the old one.
    const unsent = { values, ...NO_PAPERS, known: [], stored: null, reservedId: null };
    const anew = this.begin(this.create(open, unsent));
    this.keep(anew);
    return anew;
  }

  /**
   * Once the form is pristine, `written(false)` gives null, so the values no longer count as
   * something to keep.
   */
  override forget(open: OpenTicket): void {
    open.form.markAsPristine();
    super.forget(open);
  }

  private create(
    { key, ticket, settings }: Pick<OpenTicket, 'key' | 'ticket' | 'settings'>,
    unsent?: UnsentRequest<TicketInformations> & { keptAt?: Date },
  ): OpenTicket {
    const { anagrafica, user } = this.auth();
    const { ticketInformations } = ticket;
    const forcedTicketIdState = this.tickets.getForcedTicketId(
      unsent?.reservedId ?? undefined,
      (reservation) => this.reserveOnce(key, reservation),
    );
    const stored = signal(ticketInformations ?? unsent?.stored ?? null);
    const lost = signal(unsent?.lost);
    // Both the form itself and those built in `valuesOf` get this context. `defer` reads `stored`
    // and `lost` at each subscription: with nothing lost, `stored` decides; with something lost
    // and nothing stored, the server is asked about the reserved id.
    const context = {
      settings,
      anagrafica,
      user,
      moduli: this.moduli().moduli,
      forcedTicketId$: forcedTicketIdState.ticketId$,
      // Where nobody knows, the server does.
      isStored$: defer(() =>
        stored() || !lost()
          ? of(stored() !== null)
          : forcedTicketIdState.ticketId$.pipe(
              switchMap((id) => this.tickets.isStored(id, anagrafica?.idAnagrafica ?? 0)),
            ),
      ),
    };
    const form = this.forms.getForm(ticket, context);
    // Must be read before unsent values are filled in: `takeUp` and `knownOf` need what the form
    // holds by itself.
    const found = writtenIn(form);
    // Tells what the form would hold for another state of the request. It builds a second form for
    // that, stops it and reads its values, so the open form stays untouched.
    const valuesOf = (ticketInformations: TicketInformations) => {
      const other = this.forms.getForm({ ...ticket, ticketInformations }, context);
      other.stop();
      return writtenIn(other);
    };
    const written = unsent && this.takeUp(key, unsent, ticketInformations, found, valuesOf);
    const fill = (values: object) => this.forms.fill(form, values);
    if (written) {
      // Filling in values isn't typing. Without `markAsDirty`, `written(false)` would give null
      // for a form that holds unsent values.
      restoreWritten(form, () => fill(written));
      form.markAsDirty();
    }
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
      stored,
      lost,
      known: knownOf(unsent, ticketInformations, found),
      saveEnded: new Subject(),
      keptAt: unsent?.keptAt,
      // Files change no value until they have arrived.
      changes$: merge(form.valueChanges, uploads?.statusChanges ?? EMPTY),
      values: () => writtenIn(form),
      written: (isKept) => {
        // Spread last, so it replaces the specialized form's values with undefined unless that
        // form was changed. If only the description was changed, the description is kept and
        // `specializedForm` is undefined.
        const ownForm = form.controls['specializedForm']?.dirty ? {} : { specializedForm: undefined };
        return (isKept || form.dirty) && isOpen(ticketInformations)
          ? { values: { ...writtenIn(form), ...ownForm }, ...(uploads?.left ?? NO_PAPERS) }
          : null;
      },
      valuesOf,
      textsOf: (values) => fieldTexts(form, values),
      fill,
    };
  }
}

/** Papers are kept apart, and what has to be read is read again. */
export function writtenIn(form: QorFormGroup): TicketFormValue {
  const values = form.getRawValue();
  delete values['uploadDocuments'];
  delete values['downloadDocuments'];
  return values;
}

/**
 * Undefined if the form has no such control or one of another class, which is why callers use
 * `?.`.
 */
export function uploadsOf(form: QorFormGroup): TicketDocumentsUploadControl | undefined {
  const uploads: unknown = form.controls['uploadDocuments'];
  return uploads instanceof TicketDocumentsUploadControl ? uploads : undefined;
}
