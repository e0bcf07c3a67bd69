const ISO_DATE = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

/** Prefix of the app's keys in local storage. The name of a slice follows for slices that outlive a reload. */
export const SLICE_PREFIX = 'vesk-app-';

/**
 * Stopped once the session of this page is over. The page is about to load anew, and writes nothing more to either
 * storage, because the next customer would find it.
 */
export const storageWrites = { areStopped: false };

/**
 * One of the browser's two storages. A page in a sandbox has none: reading gives nothing then. Writing does nothing
 * there, nor when the storage is full. Only a sign-in depends on what is stored: it calls `isAllowed`.
 */
class BrowserStorage implements Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> {
  constructor(private readonly open: () => Storage) {}

  getItem(key: string): string | null {
    return this.run((storage) => storage.getItem(key)) ?? null;
  }

  setItem(key: string, text: string): void {
    this.change((storage) => storage.setItem(key, text));
  }

  removeItem(key: string): void {
    this.change((storage) => storage.removeItem(key));
  }

  /** Gives the value that `write` has stored, dates included; undefined if the key has no readable value. */
  read<T>(key: string): T | undefined {
    try {
      return JSON.parse(this.getItem(key) ?? '', (_key, value) =>
        ISO_DATE.test(value) ? new Date(value) : value,
      );
    } catch {
      return undefined;
    }
  }

  write(key: string, value: unknown): void {
    this.setItem(key, JSON.stringify(value));
  }

  /** False if the browser refuses to store anything. */
  isAllowed(): boolean {
    const tryOut = (storage: Storage) => {
      storage.setItem(SLICE_PREFIX, '');
      storage.removeItem(SLICE_PREFIX);
      return true;
    };
    return this.run(tryOut) ?? false;
  }

  keys(start = ''): string[] {
    return this.run((storage) => Object.keys(storage).filter((key) => key.startsWith(start))) ?? [];
  }

  private change(work: (storage: Storage) => void): void {
    if (!storageWrites.areStopped) {
      this.run(work);
    }
  }

  private run<R>(work: (storage: Storage) => R): R | undefined {
    try {
      return work(this.open());
    } catch {
      return undefined;
    }
  }
}

/** Shared by all tabs, and kept when the browser ends. */
export const deviceStorage = new BrowserStorage(() => localStorage);
/** Each tab has its own, which ends with it. */
export const tabStorage = new BrowserStorage(() => sessionStorage);

/** A slice of the store, as any tab has stored it last. */
export function readStoredSlice<S>(name: string): S | undefined {
  return deviceStorage.read(SLICE_PREFIX + name);
}
