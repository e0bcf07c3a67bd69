import { Subject } from 'rxjs';

const DATABASE = 'vesk-app';
const STORE = 'records';

/** For who puts off writing: the page is about to end. */
export const lastCall$ = new Subject<void>();

/** All that is on its way into the database. */
let written: Promise<unknown> = Promise.resolve();

/**
 * Records that outlive the page, files among them. Where the browser keeps none, reading gives null and writing does
 * nothing: whoever uses them goes on without.
 */
export class StoredRecords<T> {
  private readonly database = openDatabase().catch(() => null);
  private readonly prefix = `${this.kind}/`;

  constructor(private readonly kind: string) {}

  all(): Promise<ReadonlyMap<string, T> | null> {
    return this.run('readonly', (store) => {
      const ofKind = IDBKeyRange.bound(this.prefix, `${this.prefix}\uffff`);
      const keys = store.getAllKeys(ofKind);
      const records: IDBRequest<T[]> = store.getAll(ofKind);
      const keyOf = (index: number) => String(keys.result[index]).slice(this.prefix.length);
      return {
        get result() {
          return new Map(records.result.map((record, index) => [keyOf(index), record]));
        },
      };
    });
  }

  put(key: string, record: T): void {
    awaitWriting(this.run('readwrite', (store) => store.put(record, this.prefix + key)));
  }

  delete(key: string): void {
    awaitWriting(this.run('readwrite', (store) => store.delete(this.prefix + key)));
  }

  /** All of it in one transaction: nobody writes in between. */
  private async run<R>(mode: IDBTransactionMode, work: (store: IDBObjectStore) => { readonly result: R }) {
    try {
      const database = await this.database;
      if (!database) {
        return null;
      }
      const transaction = database.transaction(STORE, mode);
      const request = work(transaction.objectStore(STORE));
      await new Promise((resolve, reject) => {
        transaction.oncomplete = resolve;
        transaction.onabort = () => reject(transaction.error);
      });
      return request.result;
    } catch (failure) {
      console.warn('Nothing was kept for the next visit.', failure);
      return null;
    }
  }
}

/** For a page that is about to end. What is written by now is in the database then. */
export function finishWriting(): Promise<unknown> {
  lastCall$.next();
  return written;
}

/** For a customer who signs out. What the page still has open is closed, and keeps nothing any more. */
export function deleteStoredRecords(): void {
  const request = globalThis.indexedDB?.deleteDatabase(DATABASE);
  if (request) {
    awaitWriting(answerOf(request).catch(() => null));
  }
}

function awaitWriting(work: Promise<unknown>): void {
  written = written.then(() => work);
}

async function openDatabase(): Promise<IDBDatabase> {
  const request = indexedDB.open(DATABASE, 1);
  request.onupgradeneeded = () => request.result.createObjectStore(STORE);
  const database = await answerOf(request);
  database.onversionchange = () => database.close();
  return database;
}

function answerOf<R>(request: IDBRequest<R>): Promise<R> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
