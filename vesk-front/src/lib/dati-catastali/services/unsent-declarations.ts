import { SLICE_PREFIX, readStoredSlice } from '@vesk-common/storage/stored-slices';
import { DatoCatastale } from '../models/dati-catastali';

/** What a customer has changed in the declaration of a site and not sent. */
export type UnsentDeclaration = Partial<Record<DatoCatastale, unknown>>;

const nameOf = (idSede: number) => `catasto-${idSede}`;

export function readUnsent(idSede: number): UnsentDeclaration {
  return readStoredSlice(nameOf(idSede)) ?? {};
}

/** In local storage, since links between widgets load the page anew. A sign-out empties it. */
export function keepUnsent(idSede: number, changes: UnsentDeclaration): void {
  const key = SLICE_PREFIX + nameOf(idSede);
  try {
    if (Object.keys(changes).length) {
      localStorage.setItem(key, JSON.stringify(changes));
    } else {
      localStorage.removeItem(key);
    }
  } catch {
    // Storage that is full or switched off costs what a return restores, nothing now.
  }
}
