import { UNSENT_DECLARATIONS } from '@vesk-common/storage/storage-utils';
import { SLICE_PREFIX, deviceStorage } from '@vesk-common/storage/browser-storage';
import { injectAuthor } from '@vesk-common/storage/unsent';
import { DatoCatastale } from '../models/dati-catastali';

/** The unsent values of a new declaration. */
export type DeclarationDraft = Partial<Record<DatoCatastale, unknown>>;

/** Stores one draft for each site, until the declaration is saved or the customer signs out. */
export class UnsentDeclarations {
  private readonly start = `${SLICE_PREFIX}${UNSENT_DECLARATIONS}${injectAuthor()}/`;

  read(idSede: number): DeclarationDraft | undefined {
    return deviceStorage.read(this.start + idSede);
  }

  keep(idSede: number, draft: DeclarationDraft): void {
    deviceStorage.write(this.start + idSede, draft);
  }

  forget(idSede: number): void {
    deviceStorage.removeItem(this.start + idSede);
  }
}
