/*
 * Connects the form of a request with `RequestInForm`, which controls the sending and calls back
 * for reading, saving and filling. The fields depend on each other in their order: the form needs
 * the reserved id of `request`, `uploads` is taken from the form, and `changes$` listens to both.
 * Once they exist, the constructor hands the object to `request.begin`. From then on
 * `request.stored()` decides whether a save creates or updates.
 */
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, defer, map, merge, of, switchMap } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { restoreWritten } from '@qor/forms/form-state';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { TicketDocumentsUploadControl } from '@vesk-front/requests/models/ticket-documents-upload.control';
import { RequestInForm } from '@vesk-front/requests/request-in-form';
import { SendableForm } from '@vesk-front/requests/sendable-form';
import { UnsentContent } from '@vesk-front/requests/unsent-requests';
import { TicketFormFactory } from '../control-factories/ticket-form.factory';
import { TicketFormValue } from '../models/ticket-form-value';
import { TicketInformations, TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';
import { TicketRemoteDataService, toTicketInformations } from './ticket-remote-data.service';
import { TicketSavingService } from './ticket-saving.service';

/** A request of the app in its form. Its files are uploaded as soon as they are chosen. */
export class TicketInForm implements SendableForm<TicketInformations> {
  private readonly forms = inject(TicketFormFactory);
  private readonly tickets = inject(TicketRemoteDataService);
  private readonly saving = inject(TicketSavingService);
  private readonly store = inject(Store);
  /**
   * The signal is read once, so the customer and user stay those of the moment when the form was
   * opened.
   */
  private readonly auth = this.store.selectSignal(getAuth)();
  private readonly idAnagrafica = this.auth.anagrafica?.idAnagrafica ?? 0;

  /**
   * `start` turns the configuration and default texts into one comparable text. Missing texts
   * become null: configuration 12 without settings gives `[12,null,null]`.
   */
  readonly request = new RequestInForm(
    {
      type: `v2/${this.ticket.motivoReclamo.idMotivoReclamo}`,
      start: JSON.stringify([
        this.ticket.ticketSystemConfiguration.motiviReclamoConfig.idMotiviReclamoConfig,
        this.settings?.oggettoDefault,
        this.settings?.descrizioneDefault,
      ]),
    },
    this.ticket.ticketInformations,
    (known) => this.tickets.getForcedTicketId(known),
    this.content,
  );
  /**
   * `isStored$` is deferred so that each subscription looks at the state of the request at that
   * time, not at the time when the form was built.
   */
  readonly form = this.forms.getForm(this.ticket, {
    anagrafica: this.auth.anagrafica,
    user: this.auth.user,
    settings: this.settings,
    moduli: this.store.selectSignal(getModuli)().moduli,
    forcedTicketId$: this.request.reservedId.ticketId$,
    isStored$: defer(() => this.isStored()),
  });
  readonly uploads = uploadsOf(this.form);
  // Also the status of `uploads`, because a file that is being uploaded doesn't change the value of the form.
  readonly changes$ = merge(this.form.valueChanges, this.uploads?.statusChanges ?? EMPTY);
  /** Emits each time that a try to save the request has ended. */
  readonly saveEnded = new Subject<void>();

  constructor(
    readonly ticket: TicketRemoteData,
    readonly settings?: TicketSettings | null,
    private readonly content?: UnsentContent,
  ) {
    // Has to come last, because `begin` gets this object and may use its form and uploads at once.
    this.request.begin(this);
  }

  read(id: number): Observable<TicketInformations | null> {
    return this.tickets
      .get(null, this.idAnagrafica, id)
      .pipe(map(({ ticketInformations }) => ticketInformations));
  }

  save(forcedTicketId: number, isDraft: boolean): Observable<TicketInformations> {
    const params = {
      formValue: this.formValue(),
      idAnagrafica: this.idAnagrafica,
      isDraft,
      forcedTicketId,
    };
    // Asked at each save, not taken from `ticket`: a request that began as new is updated once it
    // is stored. `isCreation` is then set to false, since `ticket` itself still says true.
    const ticketInformations = this.request.stored();
    const saved = ticketInformations
      ? this.saving.update({ ...this.ticket, isCreation: false, ticketInformations }, params)
      : this.saving.create(this.ticket, params);
    return saved.pipe(map(toTicketInformations));
  }

  written() {
    return [this.form];
  }

  /**
   * An untouched specialized form is left out unless the whole content is wanted. If only the
   * description was changed, the result has the description but no `specializedForm` key.
   */
  values(isWhole: boolean): Partial<TicketFormValue> {
    const { specializedForm, ...values } = this.formValue();
    return isWhole || this.form.controls['specializedForm']?.dirty ? { ...values, specializedForm } : values;
  }

  fill(values: object): void {
    // Values that are put back count as written by the user, so the form is marked dirty after
    // filling.
    restoreWritten(this.form, () => this.forms.fill(this.form, values));
    this.form.markAsDirty();
  }

  /** Without documents: uploads are stored separately, and downloads have to be repeated. */
  private formValue(): TicketFormValue {
    const values = this.form.getRawValue();
    delete values['uploadDocuments'];
    delete values['downloadDocuments'];
    return values;
  }

  /** After a lost answer the server is asked. */
  private isStored(): Observable<boolean> {
    // If no save is unconfirmed, `stored` alone gives the answer. If one is and nothing is stored,
    // the answer waits for the reserved id and comes from the server.
    const { unconfirmed, reservedId, stored } = this.request;
    return stored() || unconfirmed() === undefined
      ? of(stored() !== null)
      : reservedId.ticketId$.pipe(switchMap((id) => this.tickets.isStored(id, this.idAnagrafica)));
  }
}

/**
 * Forms without an upload control give undefined, and `changes$` then follows the values alone.
 */
function uploadsOf(form: QorFormGroup): TicketDocumentsUploadControl | undefined {
  const documents: unknown = form.controls['uploadDocuments'];
  return documents instanceof TicketDocumentsUploadControl ? documents : undefined;
}
