import { inject, signal } from '@angular/core';
import { Subject, debounce, race, takeUntil, timer } from 'rxjs';
import { pageEnds$ } from '@vesk-common/storage/finish-writing';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { RequestLayout, StoredRequest } from './request-layout';
import { RequestSender, SendEnd } from './request-sender';
import { isOpen } from './request-state';
import { RequestKey, UnsentRequests, UnsentWords } from './unsent-requests';

/** How long a customer stops writing before the words are stored, in milliseconds. */
const WRITING_PAUSE = 300;

/** A request that a customer writes or reads. What they write is stored on the device until the server has it. */
export class RequestInForm<Stored extends StoredRequest = StoredRequest> {
  private readonly unsent = inject(UnsentRequests);
  /** The name of this form's record in `UnsentRequests`. */
  private readonly form = uuidv4();
  private readonly found = this.continued ? undefined : this.findWords();
  private readonly words = this.continued ?? this.found;
  private readonly closed$ = new Subject<void>();
  private isSending = false;
  /** While true, the next new request of the same type goes on with these words. Others are found by their id. */
  private isNew = !this.given;

  /** As the server had it last; null while it is new. */
  readonly stored = signal(this.given);
  /** What the last save said, if its answer was lost. */
  readonly lost = signal(this.words?.lost);
  /** A new request is created under this id: after a lost answer, a second try creates no second request. */
  readonly reservedId = this.layout.getForcedTicketId(this.given ? undefined : this.words?.id);

  /** `continued` are the words of another request that go on as this one. */
  constructor(
    private readonly layout: RequestLayout<Stored>,
    private readonly key: RequestKey,
    private readonly given: Stored | null,
    private readonly continued?: UnsentWords,
  ) {}

  /** True if the server may have the request, perhaps in another state than `stored`. */
  get mayBeStored(): boolean {
    return Boolean(this.stored() ?? this.words?.id) || this.lost() !== undefined;
  }

  /** The layout calls it once its form is there. */
  begin(): void {
    const { found, layout, words } = this;
    if (words) {
      layout.fill(words.values);
      if (words.papers) {
        layout.papers?.restore(words.papers, !this.given);
      }
      this.keep();
    }
    if (found) {
      // From now on the words are stored by this form.
      this.unsent.forget(found.form);
    }
    layout.changes$
      .pipe(
        debounce(() => race(timer(WRITING_PAUSE), pageEnds$)),
        takeUntil(this.closed$),
      )
      .subscribe(() => this.keep());
  }

  /** Stores the words of the customer, if there are any. */
  keep(): void {
    if (this.isWritten() || this.lost() !== undefined) {
      const { type, start } = this.key;
      this.unsent.keep(this.form, this.isNew ? { type, start } : { type }, {
        values: this.layout.values(),
        papers: this.layout.papers?.kept(),
        id: this.stored()?.reclamo.idreclamo ?? this.reservedId.value,
        lost: this.lost(),
      });
    } else {
      this.unsent.forget(this.form);
    }
  }

  /** Sends the request or saves it as a draft, also if the customer closes the form meanwhile. */
  async send(asDraft: boolean): Promise<SendEnd> {
    this.isSending = true;
    const end = await new RequestSender(this, this.layout).send(asDraft);
    this.isSending = false;
    if (end === 'sent') {
      this.forget();
      this.isNew = false;
    } else {
      this.keep();
    }
    return end;
  }

  /** Deletes the stored words, because the server has them or the customer gave them up. */
  forget(): void {
    this.lost.set(undefined);
    this.layout.written().forEach((control) => control.markAsPristine());
    this.unsent.forget(this.form);
  }

  /** Call it when the form is closed. */
  leave(): void {
    this.closed$.next();
    this.keep();
    if (!this.isSending) {
      this.layout.papers?.endUploads();
    }
  }

  /** Gives the words for a new request. The papers that the server has stay with this one. */
  moveWords(): UnsentWords {
    const words = { values: this.layout.values(), papers: this.layout.papers?.kept(false) };
    this.forget();
    return words;
  }

  private isWritten(): boolean {
    return this.layout.written().some(({ dirty }) => dirty);
  }

  private findWords() {
    const { given, key, unsent } = this;
    return isOpen(given) ? unsent.find(key, given?.reclamo.idreclamo) : undefined;
  }
}
