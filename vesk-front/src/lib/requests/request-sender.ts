import { catchError, defer, filter, firstValueFrom, of, throwError, throwIfEmpty } from 'rxjs';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { isRefusal, isUnreachable } from '@vesk-common/http/http-utils';
import { UnsendableRequest, hasChangedStep } from '@vesk-common/ticketing/utils/stato-step';
import type { RequestInForm } from './request-in-form';
import { isDraft } from './request-state';
import { SendableForm, StoredRequest } from './sendable-form';

/**
 * The outcome of a try to send a request. `unknown`: the answer to a save was lost. `alreadySent`: the server has the
 * request in a later state, which isn't overwritten. `gone`: the server no longer has the draft.
 */
export type SendEnd = 'sent' | 'notSent' | 'unknown' | 'alreadySent' | 'gone';

/**
 * Sends a request with its files. A try that was interrupted at any step can be repeated, and creates no second
 * request.
 */
export class RequestSender<Stored extends StoredRequest> {
  constructor(
    private readonly request: RequestInForm<Stored>,
    private readonly form: SendableForm<Stored>,
  ) {}

  async send(asDraft: boolean): Promise<SendEnd> {
    const { unconfirmed, mayBeStored, reservedId, stored } = this.request;
    const { uploads } = this.form;
    try {
      const id = stored()?.reclamo.idreclamo ?? (await firstValueFrom(reservedId.ticketId$));
      const end = mayBeStored ? await this.checkServer(id) : null;
      if (end) {
        return end;
      }
      const before = stored();
      const hasFiles = Boolean(uploads?.waiting().length);
      if (asDraft || (hasFiles && (!before || isDraft(before)))) {
        await this.save(id, true);
      }
      if (hasFiles && !(await firstValueFrom(uploads!.upload()))) {
        throw new Error('Some files could not be uploaded.');
      }
      if (!asDraft) {
        await this.save(id, false);
      }
      return 'sent';
    } catch (failure) {
      console.warn('The request was not sent.', failure);
      return unconfirmed() === undefined ? 'notSent' : 'unknown';
    }
  }

  /** Reads the request from the server. Returns null if the request is still to be saved. */
  private async checkServer(id: number): Promise<SendEnd | null> {
    const { unconfirmed, stored } = this.request;
    const before = stored();
    // An answer without a request fails too. It means that a new request has never arrived.
    const isMissing = (failure: { status?: number }) =>
      before ? failure.status === 404 : !isUnreachable(failure);
    const found = await firstValueFrom(
      this.form.read(id).pipe(
        filter((answer) => !answer || Boolean(answer.reclamo)),
        throwIfEmpty(),
        catchError((failure) => (isMissing(failure) ? of(null) : throwError(() => failure))),
      ),
    );
    const isSame = unconfirmed() === this.valuesAsText() && !this.form.uploads?.waiting().length;
    unconfirmed.set(undefined);
    if (!found) {
      return before ? 'gone' : null;
    }
    this.take(found);
    return hasChangedStep(before?.reclamo, found.reclamo) ? (isSame ? 'sent' : 'alreadySent') : null;
  }

  private async save(id: number, asDraft: boolean): Promise<void> {
    const { unconfirmed } = this.request;
    const unconfirmedBefore = unconfirmed();
    // Stored on the device before the call, because the page may end before the answer comes.
    unconfirmed.set(asDraft ? '' : this.valuesAsText());
    this.request.keep();
    const saved = await firstValueFrom(defer(() => this.form.save(id, asDraft))).catch((failure) => {
      if (isRefusal(failure) || failure instanceof UnsendableRequest) {
        unconfirmed.set(unconfirmedBefore);
      }
      throw failure;
    });
    if (!saved.reclamo) {
      throw new Error('The answer holds no request, so it is unknown whether the server has it.');
    }
    // The answer may hold only the id of the request.
    const idstatoReclamo = saved.reclamo.idstatoReclamo || (asDraft ? ReclamiStato.SalvatoWeb : 0);
    const isUpdatable = asDraft || saved.isUpdatable;
    unconfirmed.set(undefined);
    this.take({ ...saved, isUpdatable, reclamo: { ...saved.reclamo, idstatoReclamo } });
  }

  private take(found: Stored): void {
    this.request.stored.set(found);
    this.form.uploads?.takeList(found.motiviReclamoDocumentiLog);
  }

  private valuesAsText(): string {
    return JSON.stringify(this.form.values(true));
  }
}
