import { Injectable, Signal, signal } from '@angular/core';
import { Observable, defer, filter, fromEvent, map, of, switchMap, tap } from 'rxjs';
import { StoredRecords } from '@vesk-common/storage/stored-records';
import { TAB_REQUEST } from '@vesk-common/storage/storage-utils';
import { injectAuthor, oldestKept } from '@vesk-common/storage/unsent';
import { tabStorage } from '@vesk-common/session/left-page';
import { oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { LeftPapers } from '../models/ticket-documents-upload.control';
import { FieldTexts } from '../utils/field-texts';
import { LostSave } from './request-sender';

type Files = LeftPapers['files'];

/** What somebody has written into a request and not sent. Plain values and files: it outlives the page. */
export interface UnsentRequest<Stored = unknown> extends LeftPapers {
  values: object;
  /** How they read: when they give way to others, their lists may not be there yet. */
  texts?: FieldTexts;
  /** What the server may have in place of `values`: as they were found, and as they were sent. */
  known: readonly object[];
  /** The request as the server has it, once it has it. */
  stored: Stored | null;
  reservedId: number | null;
  lost?: LostSave;
}

export interface KeptRequest<Stored = unknown> extends UnsentRequest<Stored> {
  key: string;
  keptAt: Date;
  /** The same in each tab that has found it: a key also stands for the next new request of its type. */
  mark: string;
}

/** A save that has begun. */
interface BegunSave {
  key: string;
  mark: string;
  isOver?: false;
  reservedId: number;
  lost: LostSave;
}

/** Nothing of it is left to send. */
interface EndedRequest {
  key: string;
  mark: string;
  isOver: true;
}

/** Which request a tab writes under a key. The tab's storage, where it has one, outlives the page. */
class TabMarks {
  private readonly marks = new Map<string, string>();

  get(key: string): string | undefined {
    return this.marks.get(key) ?? tabStorage()?.getItem(TAB_REQUEST + key) ?? undefined;
  }

  set(key: string, mark: string): void {
    this.marks.set(key, mark);
    tabStorage()?.setItem(TAB_REQUEST + key, mark);
  }
}

/** Each pause in the writing is a time to keep it, in milliseconds. */
export const WRITING_PAUSE = 300;

/**
 * Who closes a form, loses the session or the whole page finds there what was written, until it is sent or the customer
 * signs out. Two tabs may each write a new request of one type, under the same key: their marks tell them apart.
 */
@Injectable({ providedIn: 'root' })
export class UnsentRequests {
  private readonly author = injectAuthor();
  private readonly records = new StoredRecords<Omit<KeptRequest, 'files'>>('requests');
  /** Apart, since they are large, and each pause in the writing keeps the words. */
  private readonly files = new StoredRecords<Files>('request-files');
  /** Reserved for new requests, by their marks. */
  private readonly ids = new StoredRecords<number>('request-ids');
  private all = new Map<string, KeptRequest>();
  private readonly marks = new TabMarks();
  private readonly tabs = new BroadcastChannel('vesk-app-requests');

  /** Requests of this tab that another one sends: for this tab too, they may be there, under that id. */
  readonly sentElsewhere$ = fromEvent<MessageEvent<BegunSave | EndedRequest>>(this.tabs, 'message').pipe(
    map(({ data }) => data),
    filter(({ key, mark }) => this.get(key)?.mark === mark),
  );

  /** For each form before it begins: another tab may have gone on with a request, or sent it. */
  read(): Signal<boolean> {
    const isRead = signal(false);
    void Promise.all([this.records.all(), this.files.all()]).then(([records, files]) => {
      const oldest = oldestKept();
      if (records) {
        this.all = new Map(
          [...records].map(([place, kept]) => [place, { ...kept, files: files?.get(place) ?? {} }]),
        );
      }
      [...this.all].filter(([, { keptAt }]) => keptAt < oldest).forEach(([place]) => this.forget(place));
      isRead.set(true);
    });
    return isRead;
  }

  /**
   * What a form goes on with: what this tab has written, or else the latest. After a request of its own a tab begins anew:
   * the latest may be open in another one.
   */
  takeUp<Stored>(key: string): KeptRequest<Stored> | undefined {
    return this.marks.get(this.ownKey(key))
      ? this.get(key)
      : this.goOnWith(this.latest<Stored>((kept) => kept.key === key));
  }

  /** Also one that was new when it was written. `layout`: what the keys of its kind begin with. */
  find<Stored extends { reclamo: { idreclamo: number } }>(
    idReclamo: number,
    layout: string,
  ): KeptRequest<Stored> | undefined {
    return this.goOnWith(
      this.latest<Stored>(
        ({ key, stored, reservedId }) =>
          key.startsWith(layout) && (stored?.reclamo.idreclamo ?? reservedId) === idReclamo,
      ),
    );
  }

  /** What this tab has written, or gone on with. */
  get<Stored>(key: string): KeptRequest<Stored> | undefined {
    const mark = this.marks.get(this.ownKey(key));
    return this.latest<Stored>((kept) => kept.key === key && kept.mark === mark);
  }

  keep(key: string, request: UnsentRequest): KeptRequest {
    const before = this.get(key);
    const mark = before?.mark ?? uuidv4();
    const place = this.placeOf(mark) ?? `${this.ownKey(key)}/${mark}`;
    const { files, ...words } = { ...request, key, keptAt: new Date(), mark };
    if (!areSame(files, before?.files ?? {})) {
      this.files.put(place, files);
    }
    const { reservedId, lost } = words;
    if (reservedId && lost) {
      this.tabs.postMessage({ key, mark, reservedId, lost } satisfies BegunSave);
    }
    this.records.put(place, words);
    const kept = { ...words, files };
    this.all.set(place, kept);
    this.marks.set(this.ownKey(key), mark);
    return kept;
  }

  /** For all tabs. */
  end(key: string): void {
    const mark = this.get(key)?.mark;
    if (mark) {
      this.tabs.postMessage({ key, mark, isOver: true } satisfies EndedRequest);
      this.drop(key);
    }
  }

  drop(key: string): void {
    const place = this.placeOf(this.get(key)?.mark);
    if (place) {
      this.forget(place);
    }
  }

  /** The first tab to ask reserves the id, and leaves it for all that have the same request open. */
  reserveOnce(key: string, reservation: Observable<number>): Observable<number> {
    const mark = this.get(key)?.mark;
    if (!mark) {
      return reservation;
    }
    const reserve = () => reservation.pipe(tap((id) => this.ids.put(mark, id)));
    return oneTabAtATime(
      `request ${mark}`,
      defer(() => this.ids.all()).pipe(
        map((ids) => ids?.get(mark)),
        switchMap((id) => (id ? of(id) : reserve())),
      ),
    );
  }

  private goOnWith<K extends KeptRequest>(found: K | undefined): K | undefined {
    if (found) {
      this.marks.set(this.ownKey(found.key), found.mark);
    }
    return found;
  }

  /** Of this customer. */
  private latest<Stored>(isMeant: (kept: KeptRequest<Stored>) => boolean): KeptRequest<Stored> | undefined {
    return [...(this.all as Map<string, KeptRequest<Stored>>)]
      .filter(([place, kept]) => place.startsWith(this.ownKey('')) && isMeant(kept))
      .map(([, kept]) => kept)
      .reduce<KeptRequest<Stored> | undefined>(
        (last, kept) => (last && last.keptAt > kept.keptAt ? last : kept),
        undefined,
      );
  }

  private placeOf(mark: string | undefined): string | undefined {
    return [...this.all].find(([, kept]) => kept.mark === mark)?.[0];
  }

  private forget(place: string): void {
    this.ids.delete(this.all.get(place)?.mark ?? '');
    this.all.delete(place);
    this.records.delete(place);
    this.files.delete(place);
  }

  private ownKey(key: string): string {
    return `${this.author}/${key}`;
  }
}

function areSame(some: Files, others: Files): boolean {
  const [one, other] = [some, others].map((files) => Object.values(files).flat());
  return one.length === other.length && one.every((file, index) => file === other[index]);
}
