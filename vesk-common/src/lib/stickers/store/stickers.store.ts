import { StateStore } from '@dalo/store/store-class';

export const STORE_STICKERSBITMASK = 'stickersbitmask';

export interface StickersBitmaskState {
  loading: boolean;
  loaded: boolean;
  stickersBitmask: unknown;
}

@StateStore<StickersBitmaskState>({ loading: false, loaded: false, stickersBitmask: null })
export class StickersBitmaskStore {}
