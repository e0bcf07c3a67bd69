import { UNSENT_DECLARATIONS } from '@vesk-common/storage/storage-utils';
import { SLICE_PREFIX, readStoredSlice, storedNames } from '@vesk-common/storage/stored-slices';
import { injectAuthor, oldestKept } from '@vesk-common/storage/unsent';
import { DatoCatastale } from '../models/dati-catastali';

/** What a customer has changed in the declaration of a site and not sent. */
export type UnsentDeclaration = Partial<Record<DatoCatastale, unknown>>;

interface Unsent {
  /** What the server had then. */
  base: string;
  changes: UnsentDeclaration;
  keptAt: Date;
}

/**
 * In local storage, where they outlive a session that runs out, and no sign-out. `StoredRecords` answers and writes
 * later: the form begins with what is kept, and a link to another widget ends the page while it is written.
 */
export class UnsentDeclarations {
  private readonly start = `${UNSENT_DECLARATIONS}${injectAuthor()}/`;

  constructor() {
    storedNames(UNSENT_DECLARATIONS)
      .filter((name) => (readStoredSlice<Unsent>(name)?.keptAt ?? 0) < oldestKept())
      .forEach((name) => localStorage.removeItem(SLICE_PREFIX + name));
  }

  /** Nothing where the server has something else by now: it may be newer. */
  read(idSede: number, declared: object): UnsentDeclaration {
    const unsent = readStoredSlice<Unsent>(this.start + idSede);
    return unsent?.base === JSON.stringify(declared) ? unsent.changes : {};
  }

  keep(idSede: number, declared: object, changes: UnsentDeclaration): void {
    const key = SLICE_PREFIX + this.start + idSede;
    try {
      if (Object.keys(changes).length) {
        const unsent: Unsent = { base: JSON.stringify(declared), changes, keptAt: new Date() };
        localStorage.setItem(key, JSON.stringify(unsent));
      } else {
        localStorage.removeItem(key);
      }
    } catch {
      // Storage that is full or switched off costs what a return restores, nothing now.
    }
  }
}
