/*
 * Sends a request with one or two saves and the upload of its files. The id is reserved first,
 * because the upload and the saves need it. If files wait on an open request, a draft is saved
 * before the upload and the final save comes after it. Each save leaves a note in `lost` until its
 * result is clear, and the next `send` uses that note to find out whether the save arrived.
 */
import { inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { catchError, firstValueFrom, of, throwError } from 'rxjs';
import { staysOpen } from '@qor/dialog/stays-open';
import { withCallContext } from '@qor/http/call-context';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { isRefusal } from '@vesk-common/http/http-utils';
import { hasMovedOn } from '@vesk-common/ticketing/utils/stato-step';
import { ReclamiService } from '../../services/reclami.service';
import { RequestContent, ticketSaveBody } from '../../utils/save-body';
import { ReclamoFormModel } from './reclamo-form.model';

/** Files are large, and some connections slow. */
const LONGEST_UPLOAD = 10 * 60_000;

/** Brings a request to the server, in steps that lose nothing wherever they are cut off. */
export class ReclamoSender {
  private readonly reclami = inject(ReclamiService);
  private readonly dialogRef = inject(MatDialogRef, { optional: true });

  constructor(private readonly model: ReclamoFormModel) {}

  /** As long as files wait, the request stays a draft. False when one of them could not be sent. */
  async send(isDraft: boolean): Promise<boolean> {
    const { documents, stored } = this.model;
    // Taken once, before the first wait, so that both saves and the comparison in `findLost` use
    // the same content.
    const content = this.model.content();
    const id = await this.reserveId();
    const wasSent = await this.findLost(content);
    // Read after `findLost`, which may have put a newer request in `stored`. A request not yet
    // stored counts as `SalvatoWeb`, so it is open.
    const isOpen = (stored()?.reclamo.idstatoReclamo ?? ReclamiStato.SalvatoWeb) === ReclamiStato.SalvatoWeb;
    if (isDraft || (isOpen && documents.waiting().length)) {
      await this.save(content, true);
    }
    if (!(await firstValueFrom(documents.upload(id).pipe(staysOpen(this.dialogRef, LONGEST_UPLOAD))))) {
      return false;
    }
    if (!isDraft && !wasSent) {
      await this.save(content, false);
    }
    return true;
  }

  private async reserveId(): Promise<number> {
    // A second try uses the id of the first instead of reserving another.
    const known = this.model.idReclamo();
    if (known) {
      return known;
    }
    const reserved = await firstValueFrom(
      withCallContext(failsInPlace(), this.reclami.getIdReclamo()).pipe(staysOpen(this.dialogRef)),
    );
    if (!reserved) {
      throw new Error('The server gave no id for the new request.');
    }
    this.model.reservedId.set(reserved);
    return reserved;
  }

  private async save(content: RequestContent, isDraft: boolean): Promise<void> {
    const { stored, typeConfig, idAnagrafica } = this.model;
    const body = ticketSaveBody(typeConfig(), content, {
      isDraft,
      idreclamo: this.model.idReclamo() ?? 0,
      idanagrafica: idAnagrafica() ?? 0,
      stored: stored(),
    });
    const call = stored() ? this.reclami.updateReclamo(body) : this.reclami.createReclamo(body);
    // Noted before the answer is awaited, so that a lost connection leaves the note behind. Only a
    // refusal or an answer removes it; after other failures it is unknown what the server did.
    this.model.lost.set({ content: JSON.stringify(content), isDraft });
    const saved = await firstValueFrom(
      call.pipe(
        staysOpen(this.dialogRef),
        catchError((failure) => {
          if (isRefusal(failure)) {
            this.model.lost.set(undefined);
          }
          return throwError(() => failure);
        }),
      ),
    );
    if (!saved) {
      throw new Error('The server did not say what it saved.');
    }
    this.model.lost.set(undefined);
    this.model.keep(saved);
  }

  /** Looks whether the latest save arrived all the same, and tells whether the request was sent with it. */
  private async findLost(content: RequestContent): Promise<boolean> {
    const lost = this.model.lost();
    const before = this.model.stored()?.reclamo;
    if (!lost) {
      return false;
    }
    // A refusal counts as "not found". Another failure is thrown on before the note is cleared, so
    // the next try can look again.
    const found = await firstValueFrom(
      withCallContext(failsInPlace(), this.reclami.getReclamo(this.model.idReclamo() ?? 0)).pipe(
        staysOpen(this.dialogRef),
        catchError((failure) => (isRefusal(failure) ? of(null) : throwError(() => failure))),
      ),
    );
    this.model.lost.set(undefined);
    if (!found) {
      return false;
    }
    this.model.keep(found);
    // True only for a final save with the same content after which the request has moved on. A
    // lost draft gives false, and `send` goes on to the final save.
    return !lost.isDraft && hasMovedOn(before, found.reclamo) && lost.content === JSON.stringify(content);
  }
}
