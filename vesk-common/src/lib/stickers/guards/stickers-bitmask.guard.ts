import { Injectable } from '@angular/core';
import { whenLoaded } from '@vesk-common/utils/when-loaded';
import { LoadStickersBitmask } from '../store/stickers.actions';
import { getStickersBitmaskState } from '../store/stickers.selectors';

/** Lets a page through once the catalogue of tags is in the store. */
@Injectable({ providedIn: 'root' })
export class StickersBitmaskGuard {
  readonly canActivate = whenLoaded(getStickersBitmaskState, () => new LoadStickersBitmask());
}
