import { Injectable, Signal, WritableSignal, inject } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Observable, debounce, defer, race, takeWhile, tap, timer } from 'rxjs';
import { lastCall$ } from '@vesk-common/storage/stored-records';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { hasMovedOn } from '@vesk-common/ticketing/utils/stato-step';
import { ForcedTicketIdState } from '../models/forced-ticket-id-state';
import { LeftPapers } from '../models/ticket-documents-upload.control';
import { changedElsewhere, tellLost } from '../utils/changed-elsewhere';
import { FieldTexts, nameFields, quoteFields } from '../utils/field-texts';
import { mergeWritten } from '../utils/merge-written';
import { tellOutcome } from '../utils/tell-outcome';
import { LostSave, Renewal } from './request-sender';
import { KeptRequest, UnsentRequest, UnsentRequests, WRITING_PAUSE } from './unsent-requests.service';

interface StoredRequest {
  reclamo: Reclamo;
  isUpdatable?: boolean;
  aidFields?: object | null;
}

/** A request that somebody reads or writes. */
export interface OpenRequest<Stored extends StoredRequest = StoredRequest> {
  /** Tells one from another, also after the page was loaded anew. */
  readonly key: string;
  /** As the server had it last; null for one that it doesn't have. */
  readonly stored: WritableSignal<Stored | null>;
  readonly lost: WritableSignal<LostSave | undefined>;
  /** A new one is stored under this id, as its documents are before. */
  readonly forcedTicketIdState: ForcedTicketIdState;
  /** What the server may have in place of what is written: as it was found, and as it was sent since. */
  known: readonly object[];
  /** Tells of whatever the customer writes. */
  readonly changes$: Observable<unknown>;
  /** When it was last kept: one that was kept later was written in another tab. */
  keptAt?: Date;
  /** All that its form holds. */
  values(): object;
  /**
   * What the customer may have written, where it can still be sent and they have written something, or `isKept`. An own
   * form that they left alone is undefined: some of its fields fill in themselves.
   */
  written(isKept: boolean): (Pick<UnsentRequest, 'values'> & LeftPapers) | null;
  /** What its form would hold of a stored one. */
  valuesOf(stored: Stored): object;
  /** How such values read there. */
  textsOf(values: object): FieldTexts;
  fill(values: object): void;
  /** Another tab has begun to save it. */
  doubtFiles?(): void;
}

/** Who comes back to a request finds there what was written, until it is sent. */
@Injectable({ providedIn: 'root' })
export class OpenRequests<Open extends OpenRequest = OpenRequest> {
  private readonly unsent = inject(UnsentRequests);
  private readonly dialogs = inject(MatDialog);
  protected readonly live = new Map<string, Open>();
  /** Another tab has sent what they say. */
  private readonly ended = new WeakSet<Open>();

  constructor() {
    this.unsent.sentElsewhere$.subscribe((sent) => {
      const open = this.live.get(sent.key);
      if (open && sent.isOver) {
        this.ended.add(open);
      } else if (open && !sent.isOver) {
        open.forcedTicketIdState.value = sent.reservedId;
        open.lost.set(sent.lost);
        open.doubtFiles?.();
      }
    });
  }

  /** For each form before it begins. Tells when it is known what was written. */
  read(): Signal<boolean> {
    return this.unsent.read();
  }

  /** Whoever opens a draft finds there what was written when it was new, under the key that it had then. */
  getUnsent<Stored extends StoredRequest>(
    key: string,
    given: Stored | null,
  ): KeptRequest<Stored> | undefined {
    const layout = key.slice(0, key.lastIndexOf('/') + 1);
    const own = this.unsent.takeUp<Stored>(key);
    const isNow = (stored: Stored | null) => versionOf(stored) === versionOf(given);
    return own ?? (given ? this.unsent.find(given.reclamo.idreclamo, layout, isNow) : undefined);
  }

  /**
   * What was written before, as far as it can go on, for a form that says `now` what the server has. Nothing of it goes
   * without a word to the customer.
   */
  takeUp<Stored extends StoredRequest>(
    key: string,
    unsent: UnsentRequest<Stored>,
    given: Stored | null,
    now: object,
    valuesOf: OpenRequest<Stored>['valuesOf'],
  ): object | null {
    const { values, texts = {}, files, stored } = unsent;
    if (!given) {
      return values;
    }
    const isOpen = !hasMovedOn(stored?.reclamo, given.reclamo);
    const merged = mergeWritten(values, now, versionsOf(unsent, stored, valuesOf), isOpen);
    const papers = given.isUpdatable ? [] : Object.values(files).flat();
    if (merged.replaced.length || papers.length) {
      const lost = tellLost(quoteFields(texts, merged.replaced), papers) || 'Controlla le tue scelte.';
      // Not in the middle of a drawing.
      queueMicrotask(() => tellOutcome(this.dialogs, changedElsewhere(given.reclamo, lost)));
    }
    if (!merged.isWritten) {
      this.unsent.drop(key);
      return null;
    }
    return merged.values;
  }

  /** From now on what is written into it is kept. */
  begin<O extends Open>(open: O): O {
    this.live.set(open.key, open);
    open.changes$
      .pipe(
        tap(() => this.ended.delete(open)),
        debounce(() => race(timer(WRITING_PAUSE), lastCall$)),
        takeWhile(() => this.live.get(open.key) === open),
      )
      .subscribe(() => this.keep(open));
    return open;
  }

  noteLost(open: Open, lost?: LostSave): void {
    open.lost.set(lost);
    open.known = [open.known[0], ...(lost ? [open.values()] : [])];
    this.keep(open);
  }

  /** The server has what was sent last. */
  noteSaved(open: Open): void {
    open.known = open.known.slice(-1);
    this.noteLost(open);
  }

  /** Before it is written over. What was changed elsewhere leaves alone what the customer has written in the form. */
  compare(open: Open, found: StoredRequest): Renewal {
    const written = open.written(true)?.values;
    const stored = open.stored();
    if (!written || versionOf(found) === versionOf(stored)) {
      return { isNews: false, renewed: '', replaced: '', takeOver: () => {} };
    }
    const now = open.valuesOf(found);
    const isOpen = !hasMovedOn(stored?.reclamo, found.reclamo);
    const known = versionsOf(open, stored, (stored) => open.valuesOf(stored));
    const { values, renewed, replaced } = mergeWritten(written, now, known, isOpen, true);
    return {
      isNews: renewed.length + replaced.length > 0,
      renewed: nameFields(open.textsOf(now), renewed),
      replaced: quoteFields(open.textsOf(isOpen ? now : written), replaced),
      takeOver: () => {
        open.known = [now];
        if (renewed.length) {
          open.fill(values);
        }
      },
    };
  }

  /** Tells whether there is anything to keep. */
  keep(open: Open): boolean {
    const { key, forcedTicketIdState, known, lost, stored } = open;
    if (this.live.get(key) !== open || this.ended.has(open)) {
      return false;
    }
    const written = open.written(Boolean(this.unsent.get(key) || lost()));
    if (!written) {
      this.unsent.drop(key);
      return false;
    }
    const reservedId = forcedTicketIdState.value ?? null;
    const { keptAt } = this.unsent.keep(key, {
      ...written,
      texts: open.textsOf(written.values),
      known,
      stored: stored(),
      reservedId,
      lost: lost(),
    });
    open.keptAt = keptAt;
    return true;
  }

  leave(open: Open): void {
    if (!this.keep(open) && this.live.get(open.key) === open) {
      this.live.delete(open.key);
    }
  }

  /** Nothing of it is left to send. */
  forget(open: Open): void {
    open.lost.set(undefined);
    if (this.live.get(open.key) === open) {
      this.unsent.end(open.key);
    }
  }

  /** So that a new request has one id, though it is open in several tabs. */
  reserveOnce(key: string, reservation: Observable<number>): Observable<number> {
    return defer(() => {
      const open = this.live.get(key);
      if (open) {
        this.keep(open);
      }
      return this.unsent.reserveOnce(key, reservation);
    });
  }
}

/** An own form fills in some of its fields by itself: what was stored is read anew, as is what it says now. */
function versionsOf<Stored>(
  { known }: Pick<UnsentRequest, 'known'>,
  stored: Stored | null,
  valuesOf: (stored: Stored) => object,
): readonly object[] {
  return stored ? [valuesOf(stored), ...known] : known;
}

export function versionOf(stored: StoredRequest | null | undefined): string | undefined {
  const { idstatoReclamo, idstep, motivoReclamo, dettagli, reclamiSedi } = stored?.reclamo ?? {};
  const links = reclamiSedi?.map(({ idsede, idfattura }) => idfattura || idsede);
  return JSON.stringify([idstatoReclamo, idstep, motivoReclamo, dettagli, links, stored?.aidFields]);
}

/** What the server may have in place of what a form holds, which begins with what it has `now`. */
export function knownOf(
  unsent: Pick<UnsentRequest, 'known'> | undefined,
  given: StoredRequest | null,
  now: object,
): readonly object[] {
  return !given && unsent?.known.length ? unsent.known : [now];
}

/** New requests differ by what they ask for, and by the texts that they begin with. */
export function requestKey(
  /** Which layout it is written in, and for which type. */
  form: readonly unknown[],
  reclamo: Reclamo | undefined,
  texts: { oggettoDefault?: string | null; descrizioneDefault?: string | null } | null | undefined,
): string {
  const own = reclamo ? [reclamo.idreclamo] : [texts?.oggettoDefault, texts?.descrizioneDefault];
  return [...form, ...own].join('/');
}
