import { hexBitmask, hexExcludesMask, hexMatchesMask } from '@vesk-common-root/extensions/operators/hex';
import { StickersSelection } from '../models/stickers-selection';

/** Whether a record with these tags passes the selection. */
export function checkStickers(
  stickersBitMask: StickersSelection | null | undefined,
  stickersAnagrafica: string | null | undefined,
): boolean {
  const tags = stickersAnagrafica || '0';
  return (
    hexMatchesMask(tags, hexBitmask(stickersBitMask?.stickersIncluded ?? [])) &&
    hexExcludesMask(tags, hexBitmask(stickersBitMask?.stickersExcluded ?? []))
  );
}
