/*
 * Lists the sticker component that this folder offers to importers.
 */
import { StickersBitmasksComponent } from './components/stickers-bitmask/stickers-bitmask.component';

export const exportable = [StickersBitmasksComponent];
