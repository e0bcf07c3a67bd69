/*
 * Keeps the sticker catalogue together with the flags of its loading. Each reducer returns a
 * complete new state and takes nothing over from the old one, so a field that it leaves out is
 * gone.
 */
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import { StickersCatalogue } from '../models/stickers-catalogue';
import { LoadStickersBitmask, LoadStickersBitmaskFail, LoadStickersBitmaskSuccess } from './stickers.actions';

export const STORE_STICKERSBITMASK = 'stickersbitmask';

export interface StickersBitmaskState {
  loading: boolean;
  loaded: boolean;
  /** Present whenever `loaded` is true. */
  stickersBitmask?: StickersCatalogue | null;
}

@StateStore<StickersBitmaskState>({ loading: false, loaded: false, stickersBitmask: null })
export class StickersBitmaskStore {
  @ActionReducer(LoadStickersBitmask)
  adminPrivilegesLoad(): StickersBitmaskState {
    // Without `stickersBitmask`, so readers never see an old catalogue while a new one is loading.
    return { loaded: false, loading: true };
  }

  @ActionReducer(LoadStickersBitmaskSuccess)
  adminPrivilegesSuccess(
    _state: StickersBitmaskState,
    { payload }: LoadStickersBitmaskSuccess,
  ): StickersBitmaskState {
    return { loaded: true, loading: false, stickersBitmask: payload };
  }

  @ActionReducer(LoadStickersBitmaskFail)
  adminPrivilegesFailure(): StickersBitmaskState {
    // Neither flag is set, as at the start, so the next page that needs the catalogue requests it
    // again.
    return { loaded: false, loading: false };
  }
}
