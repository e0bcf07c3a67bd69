import { UNSENT_DECLARATIONS } from '@vesk-common/storage/storage-utils';
import { SLICE_PREFIX, deviceStorage } from '@vesk-common/storage/browser-storage';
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
  private readonly start = `${SLICE_PREFIX}${UNSENT_DECLARATIONS}${injectAuthor()}/`;

  constructor() {
    deviceStorage
      .keys(SLICE_PREFIX + UNSENT_DECLARATIONS)
      .filter((key) => (deviceStorage.read<Unsent>(key)?.keptAt ?? 0) < oldestKept())
      .forEach((key) => deviceStorage.removeItem(key));
  }

  /** Nothing where the server has something else by now: it may be newer. */
  read(idSede: number, declared: object): UnsentDeclaration {
    const unsent = deviceStorage.read<Unsent>(this.start + idSede);
    return unsent?.base === JSON.stringify(declared) ? unsent.changes : {};
  }

  keep(idSede: number, declared: object, changes: UnsentDeclaration): void {
    const key = this.start + idSede;
    if (Object.keys(changes).length) {
      const unsent: Unsent = { base: JSON.stringify(declared), changes, keptAt: new Date() };
      deviceStorage.write(key, unsent);
    } else {
      deviceStorage.removeItem(key);
    }
  }
}
