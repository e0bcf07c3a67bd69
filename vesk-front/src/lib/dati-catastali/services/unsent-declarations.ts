import { SLICE_PREFIX, readStoredSlice } from '@vesk-common/storage/stored-slices';
import { DatoCatastale } from '../models/dati-catastali';

/** What a customer has changed in the declaration of a site and not sent. */
export type UnsentDeclaration = Partial<Record<DatoCatastale, unknown>>;

interface Unsent {
  /** What the server had then. */
  base: string;
  changes: UnsentDeclaration;
}

const nameOf = (idSede: number) => `catasto-${idSede}`;

/** Nothing where the server has something else by now: it may be newer. */
export function readUnsent(idSede: number, declared: object): UnsentDeclaration {
  const unsent = readStoredSlice<Unsent>(nameOf(idSede));
  return unsent?.base === JSON.stringify(declared) ? unsent.changes : {};
}

/**
 * In local storage, which a sign-out empties. `StoredRecords` answers and writes later: the form begins with what is
 * kept, and a link to another widget ends the page while it is written.
 */
export function keepUnsent(idSede: number, declared: object, changes: UnsentDeclaration): void {
  const key = SLICE_PREFIX + nameOf(idSede);
  try {
    if (Object.keys(changes).length) {
      const unsent: Unsent = { base: JSON.stringify(declared), changes };
      localStorage.setItem(key, JSON.stringify(unsent));
    } else {
      localStorage.removeItem(key);
    }
  } catch {
    // Storage that is full or switched off costs what a return restores, nothing now.
  }
}
