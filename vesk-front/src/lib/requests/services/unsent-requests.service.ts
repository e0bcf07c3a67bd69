import { Injectable, Signal, signal } from '@angular/core';
import { Observable, defer, filter, fromEvent, map, of, switchMap, tap } from 'rxjs';
import { StoredRecords } from '@vesk-common/storage/stored-records';
import { TAB_REQUEST } from '@vesk-common/storage/storage-utils';
import { injectAuthor, oldestKept } from '@vesk-common/storage/unsent';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { oneTabAtATime } from '@vesk-common/auth/one-tab-at-a-time';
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
  /** Each tab that writes it has its own. */
  place: string;
  /** Several tabs have found the same: until one of them writes on, it ends with the request in whichever. */
  isShared?: boolean;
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

/** Where a tab keeps what it writes under a key. The tab's storage, where it has one, outlives the page. */
class TabPlaces {
  private readonly places = new Map<string, string>();

  get(key: string): string | undefined {
    return this.places.get(key) ?? tabStorage.getItem(TAB_REQUEST + key) ?? undefined;
  }

  set(key: string, place: string): void {
    this.places.set(key, place);
    tabStorage.setItem(TAB_REQUEST + key, place);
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
  private readonly records = new StoredRecords<Omit<KeptRequest, 'files' | 'place'>>('requests');
  /** Apart, since they are large, and each pause in the writing keeps the words. */
  private readonly files = new StoredRecords<Files>('request-files');
  /** Reserved for new requests, by their marks. */
  private readonly ids = new StoredRecords<number>('request-ids');
  private all = new Map<string, KeptRequest>();
  private readonly places = new TabPlaces();
  private readonly tabs = new BroadcastChannel('vesk-app-requests');
  /** Names what a tab has gone on with. */
  private readonly takenUp = new BroadcastChannel('vesk-app-requests-taken-up');

  /** Requests of this tab that another one sends: for this tab too, they may be there, under that id. */
  readonly sentElsewhere$ = fromEvent<MessageEvent<BegunSave | EndedRequest>>(this.tabs, 'message').pipe(
    map(({ data }) => data),
    filter(({ key, mark }) => this.get(key)?.mark === mark),
  );

  constructor() {
    this.takenUp.onmessage = ({ data: place }: MessageEvent<string>) => {
      const kept = this.all.get(place);
      if (kept) {
        // Nothing to store: that tab may have written there since.
        this.all.set(place, { ...kept, isShared: true });
      }
    };
  }

  /** For each form before it begins: another tab may have gone on with a request, or sent it. */
  read(): Signal<boolean> {
    const isRead = signal(false);
    void Promise.all([this.records.all(), this.files.all()]).then(([records, files]) => {
      const oldest = oldestKept();
      if (records) {
        this.all = new Map(
          [...records].map(([place, kept]) => [place, { ...kept, place, files: files?.get(place) ?? {} }]),
        );
      }
      [...this.all.values()].filter(({ keptAt }) => keptAt < oldest).forEach((kept) => this.forget(kept));
      isRead.set(true);
    });
    return isRead;
  }

  /**
   * What a form goes on with: what this tab has written, or else the latest. After a request of its own a tab begins anew:
   * the latest may be open in another one.
   */
  takeUp<Stored>(key: string): KeptRequest<Stored> | undefined {
    return this.goOnWith(
      this.ownPlace(key) ? this.get<Stored>(key) : this.latest<Stored>((kept) => kept.key === key),
    );
  }

  /**
   * Also one that was new when it was written. `layout`: what the keys of its kind begin with. Who has saved it here finds
   * only what was written since, into the request as it `isNow`: what is older may be open in another tab.
   */
  find<Stored extends { reclamo: { idreclamo: number } }>(
    idReclamo: number,
    layout: string,
    isNow: (stored: Stored | null) => boolean,
  ): KeptRequest<Stored> | undefined {
    const isMeant = ({ key, stored, reservedId }: KeptRequest<Stored>) =>
      key.startsWith(layout) && (stored?.reclamo.idreclamo ?? reservedId) === idReclamo;
    const own = this.latest<Stored>((kept) => isMeant(kept) && this.isOwn(kept));
    const isFree = ({ key, stored }: KeptRequest<Stored>) => !this.ownPlace(key) || isNow(stored);
    return this.goOnWith(own ?? this.latest<Stored>((kept) => isMeant(kept) && isFree(kept)));
  }

  /** What this tab has written, or gone on with. */
  get<Stored>(key: string): KeptRequest<Stored> | undefined {
    return this.all.get(this.ownPlace(key) ?? '') as KeptRequest<Stored> | undefined;
  }

  keep(key: string, request: UnsentRequest): KeptRequest {
    const before = this.get(key);
    const mark = before?.mark ?? uuidv4();
    const { reservedId, lost } = request;
    if (reservedId && lost) {
      this.tabs.postMessage({ key, mark, reservedId, lost } satisfies BegunSave);
    }
    const stays = before && (!before.isShared || saySame(before, request));
    const place = stays ? before.place : this.newPlace(key);
    const isShared = stays && before.isShared;
    return this.own({ ...request, key, keptAt: new Date(), mark, place, isShared });
  }

  /** For all tabs, but for what others have written since. */
  end(key: string): void {
    const kept = this.get(key);
    if (kept) {
      this.tabs.postMessage({ key, mark: kept.mark, isOver: true } satisfies EndedRequest);
      this.drop(key);
    }
  }

  drop(key: string): void {
    const kept = this.get(key);
    if (kept) {
      this.forget(kept);
      void this.records.all().then((records) => {
        records?.forEach(({ isShared, mark }, place) => isShared && mark === kept.mark && this.clear(place));
      });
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
    if (!found) {
      return undefined;
    }
    this.takenUp.postMessage(found.place);
    if (this.isOwn(found)) {
      return found;
    }
    const shared = this.put({ ...found, isShared: true });
    return this.own({ ...shared, place: this.newPlace(found.key) });
  }

  private isOwn(kept: KeptRequest): boolean {
    return this.get(kept.key) === kept;
  }

  /** Of this customer. */
  private latest<Stored>(isMeant: (kept: KeptRequest<Stored>) => boolean): KeptRequest<Stored> | undefined {
    return [...(this.all as Map<string, KeptRequest<Stored>>).values()]
      .filter((kept) => kept.place.startsWith(this.ownKey('')) && isMeant(kept))
      .reduce<KeptRequest<Stored> | undefined>(
        (last, kept) => (last && last.keptAt > kept.keptAt ? last : kept),
        undefined,
      );
  }

  private put<K extends KeptRequest>(kept: K): K {
    const { files, place, ...words } = kept;
    if (!areSame(files, this.all.get(place)?.files ?? {})) {
      this.files.put(place, files);
    }
    this.records.put(place, words);
    this.all.set(place, kept);
    return kept;
  }

  /** From now on this tab writes there. */
  private own<K extends KeptRequest>(kept: K): K {
    this.places.set(this.ownKey(kept.key), kept.place);
    return this.put(kept);
  }

  private forget({ mark, place }: KeptRequest): void {
    this.ids.delete(mark);
    this.clear(place);
  }

  private clear(place: string): void {
    this.all.delete(place);
    this.records.delete(place);
    this.files.delete(place);
  }

  private ownPlace(key: string): string | undefined {
    return this.places.get(this.ownKey(key));
  }

  private newPlace(key: string): string {
    return `${this.ownKey(key)}/${uuidv4()}`;
  }

  private ownKey(key: string): string {
    return `${this.author}/${key}`;
  }
}

function saySame(one: UnsentRequest, other: UnsentRequest): boolean {
  return JSON.stringify(one.values) === JSON.stringify(other.values) && areSame(one.files, other.files);
}

function areSame(some: Files, others: Files): boolean {
  const [one, other] = [some, others].map((files) => Object.values(files).flat());
  return one.length === other.length && one.every((file, index) => file === other[index]);
}
