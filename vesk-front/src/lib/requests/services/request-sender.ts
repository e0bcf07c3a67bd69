import { Signal } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { Observable, catchError, defer, firstValueFrom, of, throwError } from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- a request takes several calls, and knows itself what became of each
import { staysOpen } from '@qor/dialog/stays-open';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { isRefusal } from '@vesk-common/http/http-utils';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { UnsendableRequest, hasMovedOn } from '@vesk-common/ticketing/utils/stato-step';
import { WaitingPaper } from '../models/ticket-documents-upload.control';
import { changedElsewhere, tellLost } from '../utils/changed-elsewhere';

/** A save whose answer never came: the server may have taken it. */
export interface LostSave {
  /** What it sent, as text. */
  content: string;
  isDraft: boolean;
}

/** What a request has become elsewhere. */
export interface Renewal {
  /** It says something that the customer hasn't seen. */
  isNews: boolean;
  /** The fields that it changes. */
  renewed: string;
  /** Where both changed, what gives way. */
  replaced: string;
  /** Brings it into the form. Whoever is told of it now isn't told again when the form is next opened. */
  takeOver(): void;
}

/** A request on its way to the server, in either generation. */
export interface SendableRequest<Content, Stored extends { reclamo: Reclamo }> {
  /** As the server had it last; null for one that it doesn't have. */
  readonly stored: Signal<Stored | null>;
  readonly lost: Signal<LostSave | undefined>;
  /** Kept at once, for a page that ends in the middle. */
  noteLost(lost?: LostSave): void;
  /** Its own, or one that is reserved for it once. */
  getId(): Observable<number>;
  read(id: number): Observable<Stored | null | undefined>;
  /** What the customer has written, with what the server has added to it. */
  content(): Content;
  save(id: number, content: Content, isDraft: boolean): Observable<Stored>;
  compare(found: Stored): Renewal;
  /** The server has it: no save is in doubt any more. */
  keep(stored: Stored): void;
  /** The customer has closed the form: what is on its way arrives, and nothing more is sent. */
  readonly isLeft?: boolean;
  /** One that has to be there was taken away elsewhere. */
  lacksPapers?(): boolean;
  /** Files that go up once the request is stored. As long as they wait it stays a draft. */
  readonly documents?: { waiting(): readonly WaitingPaper[]; upload(id: number): Observable<boolean> };
}

/** The server has the request already, as it was before the latest changes: these can't reach it any more. */
export class RequestSentBefore<Stored extends { reclamo: Reclamo } = { reclamo: Reclamo }> {
  constructor(
    readonly found: Stored,
    /** What was written here, and can't go on. */
    readonly replaced: string,
    /** What was attached, as far as it isn't there. */
    readonly waiting: () => readonly WaitingPaper[],
  ) {}
}

/** The customer has to see first what was changed elsewhere: who tells them takes it over. */
class RequestChanged {
  constructor(
    readonly reclamo: Reclamo,
    readonly renewal: Renewal,
    readonly takeOver: () => void,
  ) {}
}

class PapersMissing {}
const PAPERS_MISSING: FeedbackDialogData = {
  header: 'Documento mancante',
  message: 'Un documento obbligatorio è stato eliminato altrove. Caricalo di nuovo per inviare la richiesta.',
};

/** The customer closed the form before all was sent. */
class RequestLeft {}
export const REQUEST_LEFT: FeedbackDialogData = {
  header: 'Invio interrotto',
  message: 'La richiesta non è stata inviata. Riaprila per inviarla: testi e allegati sono ancora lì.',
};

/** Brings a request to the server, in steps that lose nothing wherever they are cut off, and never sends it twice. */
export class RequestSender<Content, Stored extends { reclamo: Reclamo }> {
  constructor(
    private readonly request: SendableRequest<Content, Stored>,
    private readonly dialogRef: MatDialogRef<unknown> | null,
  ) {}

  /** Fails with a `RequestSentBefore`, or because something could not be sent. */
  async send(isDraft: boolean): Promise<Reclamo> {
    const { documents, stored } = this.request;
    const id = await this.ask(this.request.getId());
    if (!(await this.hasArrived(id))) {
      const isOpen = !stored() || isDraftOf(stored()!.reclamo);
      if (isDraft || (isOpen && documents?.waiting().length)) {
        await this.save(id, true);
      }
      if (documents?.waiting().length) {
        await this.upload(id);
        // That may have taken minutes.
        await this.hasArrived(id);
      }
      if (!isDraft) {
        if (this.request.lacksPapers?.()) {
          throw new PapersMissing();
        }
        await this.save(id, false);
      }
    }
    return stored()!.reclamo;
  }

  /** The customer may close what stands around it: files are large, and some connections slow. */
  private async upload(id: number): Promise<void> {
    const isUp = await firstValueFrom(this.request.documents!.upload(id), { defaultValue: null });
    if (!isUp) {
      throw isUp === null ? new RequestLeft() : new Error('Some files could not be sent.');
    }
  }

  private async save(id: number, isDraft: boolean): Promise<void> {
    if (this.request.isLeft) {
      throw new RequestLeft();
    }
    // The call before may have been slow, and arrive first.
    const isRepeated = !isDraft && this.isAsSent();
    const content = this.request.content();
    this.request.noteLost({ content: JSON.stringify(content), isDraft });
    const saved = await firstValueFrom(
      defer(() => this.request.save(id, content, isDraft)).pipe(staysOpen(this.dialogRef)),
    ).catch(async (failure) => {
      if (isRefusal(failure) || failure instanceof UnsendableRequest) {
        this.request.noteLost();
        const found = await this.findTaken(id);
        if (found) {
          if (isRepeated && hasMovedOn(undefined, found.reclamo)) {
            return found;
          }
          this.takeOver(found);
        }
      }
      throw failure;
    });
    this.request.keep(saved);
  }

  /** Another tab may have sent a new one, under the same id. */
  private async findTaken(id: number): Promise<Stored | null | undefined> {
    return this.request.stored() ? null : this.ask(this.request.read(id)).catch(() => null);
  }

  /** The last save whose answer never came said all that there is. */
  private isAsSent(): boolean {
    const { documents, lost } = this.request;
    const latest = lost();
    const content = JSON.stringify(this.request.content());
    return latest?.isDraft === false && latest.content === content && !documents?.waiting().length;
  }

  /** What has moved on is not written over, and what was changed elsewhere is seen before. */
  private takeOver(found: Stored): void {
    const { documents, stored } = this.request;
    const renewal = this.request.compare(found);
    if (hasMovedOn(stored()?.reclamo, found.reclamo)) {
      throw new RequestSentBefore(found, renewal.replaced, () => documents?.waiting() ?? []);
    }
    const takeOver = () => {
      renewal.takeOver();
      this.request.noteLost();
      this.request.keep(found);
    };
    if (renewal.isNews) {
      throw new RequestChanged(found.reclamo, renewal, takeOver);
    }
    takeOver();
  }

  /**
   * Looks where a request stands that the server may have: another device, or a save whose answer never came, may have
   * sent it.
   */
  private async hasArrived(id: number): Promise<boolean> {
    const { lost, stored } = this.request;
    const before = stored()?.reclamo;
    if (!before && !lost()) {
      return false;
    }
    const found = await this.ask(
      this.request.read(id).pipe(
        // Nothing has arrived of a new one.
        catchError((failure) => (!before && isRefusal(failure) ? of(null) : throwError(() => failure))),
      ),
    );
    if (!found) {
      return false;
    }
    if (!this.isAsSent() || !hasMovedOn(before, found.reclamo)) {
      this.takeOver(found);
      return false;
    }
    this.request.keep(found);
    return true;
  }

  private ask<T>(question: Observable<T>): Promise<T> {
    return firstValueFrom(question.pipe(staysOpen(this.dialogRef)));
  }
}

const isDraftOf = ({ idstatoReclamo }: Reclamo) => idstatoReclamo === ReclamiStato.SalvatoWeb;

/** The form of a request that could not be sent, or not for sure. */
export interface UnsentForm<Stored> {
  isNew(): boolean;
  lost(): LostSave | undefined;
  /** What was written becomes a request of its own. */
  beginAnew(): void;
  showAsItStands(found: Stored): void;
}

/** The server has something else than the form: whoever opens it again is told then. */
export function isFoundAgain(failure: unknown): boolean {
  return failure instanceof RequestSentBefore || failure instanceof RequestChanged;
}

/** Brings the form up to what the server has, and gives what the customer is told. */
export function sendFailure<Stored extends { reclamo: Reclamo }>(
  failure: unknown,
  form: UnsentForm<Stored>,
  unexpected: FeedbackDialogData,
): FeedbackDialogData {
  if (failure instanceof RequestSentBefore) {
    const { replaced, waiting } = failure;
    const goesOn = form.isNew() && (replaced !== '' || waiting().length > 0);
    if (goesOn) {
      form.beginAnew();
    } else {
      form.showAsItStands(failure.found as Stored);
    }
    const files = waiting().flatMap((paper) => ('file' in paper ? paper.file : []));
    const written = goesOn
      ? 'Quello che hai scritto è ancora qui: puoi inviarlo come nuova richiesta.'
      : tellLost(replaced, files);
    const missing = written || waiting().length ? ', senza le ultime modifiche' : '';
    return {
      header: 'Richiesta già inviata',
      message: `La richiesta #${failure.found.reclamo.idreclamo} era già arrivata${missing}. ${written}`,
    };
  }
  if (failure instanceof RequestChanged) {
    failure.takeOver();
    const { renewed, replaced } = failure.renewal;
    const news = [
      renewed && `Nel modulo trovi già le modifiche a: ${renewed}.`,
      replaced
        ? `Se riprovi, quello che hai scritto qui sostituisce: ${replaced}.`
        : 'Controlla com’è ora, poi riprova.',
    ];
    return changedElsewhere(failure.reclamo, news.filter(Boolean).join(' '));
  }
  if (failure instanceof RequestLeft) {
    return REQUEST_LEFT;
  }
  if (failure instanceof PapersMissing) {
    return PAPERS_MISSING;
  }
  console.warn('The request was not sent.', failure);
  return form.lost()
    ? {
        ...unexpected,
        mark: 'info',
        message:
          'Non sappiamo se la richiesta è arrivata. Riprova: se è arrivata, non verrà inviata di nuovo.',
      }
    : unexpected;
}
