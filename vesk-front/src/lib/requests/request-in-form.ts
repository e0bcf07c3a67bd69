import { inject, signal } from '@angular/core';
import { Subject, debounce, race, takeUntil, timer } from 'rxjs';
import { pageEnds$ } from '@vesk-common/storage/store-open-forms';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { ForcedTicketIdState } from './models/forced-ticket-id-state';
import { RequestSender, SendEnd } from './request-sender';
import { isOpen } from './request-state';
import { SendableForm, StoredRequest } from './sendable-form';
import { RequestKey, UnsentRequests, UnsentContent } from './unsent-requests';

/** How long the customer stops typing before the content is stored, in milliseconds. */
const WRITING_PAUSE = 300;

/** A request in its form. What the customer writes is stored on the device until the server has it. */
export class RequestInForm<Stored extends StoredRequest = StoredRequest> {
  private readonly unsent = inject(UnsentRequests);
  /** The name of this form's record in `UnsentRequests`. */
  private readonly recordName = uuidv4();
  private readonly found = this.earlierContent ? undefined : this.findContent();
  private readonly content = this.earlierContent ?? this.found;
  private readonly closed$ = new Subject<void>();
  /** True until a new request is saved or sent: the next new form of this type continues it, under the same id. */
  private isNew = !this.opened;
  /** True if this request can't take the content any more: the next new form makes another request of it. */
  private isTooLate = false;

  /** The request as the server last sent it; null while it is new. */
  readonly stored = signal(this.opened);
  /** The text of the last save, until the server has confirmed it. Empty if that save was a draft. */
  readonly unconfirmed = signal(this.content?.unconfirmed);
  /** A new request is created under this id, so that a second try after a lost answer creates no second request. */
  readonly reservedId = this.reserveId(this.opened ? undefined : this.content?.id);
  /** Set by `begin`. */
  private form!: SendableForm<Stored>;

  constructor(
    private readonly key: RequestKey,
    private readonly opened: Stored | null,
    /** Reserves an id when it is first needed, unless an earlier form has reserved the `known` one. */
    private readonly reserveId: (known?: number) => ForcedTicketIdState,
    /** The content of another request, with which this new one begins. */
    private readonly earlierContent?: UnsentContent,
  ) {}

  /** True if the server may have the request, perhaps in another state than `stored`. */
  get mayBeStored(): boolean {
    return Boolean(this.stored() ?? this.content?.mayBeStored) || this.unconfirmed() !== undefined;
  }

  /** Fills in the unsent content, and stores each change from now on. Call it before any other method. */
  begin(form: SendableForm<Stored>): void {
    this.form = form;
    const { found, content } = this;
    if (content) {
      form.fill(content.values);
      if (content.documents) {
        form.uploads?.restore(content.documents, !this.opened);
      }
      this.keep();
    }
    if (found) {
      // From now on the content is stored by this form.
      this.unsent.forget(found.name);
    }
    form.changes$
      .pipe(
        debounce(() => race(timer(WRITING_PAUSE), pageEnds$)),
        takeUntil(this.closed$),
      )
      .subscribe(() => this.keep());
  }

  /** Stores what the customer has entered, if there is anything. */
  keep(): void {
    if (!this.isWritten() && this.unconfirmed() === undefined) {
      this.unsent.forget(this.recordName);
    } else if (this.isTooLate) {
      this.unsent.keep(this.recordName, this.key, this.contentForNew());
    } else {
      this.unsent.keep(this.recordName, this.isNew ? this.key : { type: this.key.type }, {
        // All values once a save was tried, because the next form compares them with the text of that save.
        values: this.form.values(this.unconfirmed() !== undefined),
        documents: this.form.uploads?.unsentDocuments(),
        id: this.stored()?.reclamo.idreclamo ?? this.reservedId.value,
        mayBeStored: this.mayBeStored,
        unconfirmed: this.unconfirmed(),
      });
    }
  }

  /** Sends the request or saves it as a draft, also if the customer closes the form meanwhile. */
  async send(asDraft: boolean): Promise<SendEnd> {
    this.unsent.beingSent.add(this.recordName);
    const end = await new RequestSender(this, this.form).send(asDraft);
    this.unsent.beingSent.delete(this.recordName);
    if (end === 'sent') {
      this.forget();
      this.isNew = false;
    } else {
      this.isTooLate = end === 'alreadySent' || end === 'gone';
      if (end === 'gone') {
        // The server no longer has the values, so they are kept even if the customer has changed none.
        this.form.written().forEach((control) => control.markAsDirty());
      }
      this.keep();
    }
    return end;
  }

  /** Deletes the stored content, because the server has it or the customer has discarded it. */
  forget(): void {
    this.unconfirmed.set(undefined);
    this.form.written().forEach((control) => control.markAsPristine());
    this.unsent.forget(this.recordName);
  }

  /** Call it when the form is closed. */
  leave(): void {
    this.closed$.next();
    this.keep();
    if (!this.unsent.beingSent.has(this.recordName)) {
      this.form.uploads?.endUploads();
    }
  }

  /** Returns the content for a new request and deletes it here. */
  moveContent(): UnsentContent {
    const content = this.contentForNew();
    this.forget();
    return content;
  }

  /** The content for another request, without the documents on the server: they belong to this request. */
  private contentForNew(): UnsentContent {
    return { values: this.form.values(true), documents: this.form.uploads?.unsentDocuments(false) };
  }

  private isWritten(): boolean {
    return this.form.written().some(({ dirty }) => dirty);
  }

  private findContent() {
    const { opened, key, unsent } = this;
    return isOpen(opened) ? unsent.find(key, opened?.reclamo.idreclamo) : undefined;
  }
}
