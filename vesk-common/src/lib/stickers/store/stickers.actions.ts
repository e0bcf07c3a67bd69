/*
 * Defines the three actions of a catalogue load. The effect answers the first with success, which
 * carries the catalogue, or with failure, and the store's reducers handle all three.
 */
import { StickersCatalogue } from '../models/stickers-catalogue';

export class LoadStickersBitmask {
  static readonly type = '[stickers] Load StickersBitmask';
  readonly type = LoadStickersBitmask.type;
}

export class LoadStickersBitmaskSuccess {
  static readonly type = '[stickers] Load StickersBitmask Success';
  readonly type = LoadStickersBitmaskSuccess.type;

  constructor(readonly payload: StickersCatalogue) {}
}

export class LoadStickersBitmaskFail {
  static readonly type = '[stickers] Load StickersBitmask Fail';
  readonly type = LoadStickersBitmaskFail.type;
}
