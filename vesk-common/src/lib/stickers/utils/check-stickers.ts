/*
 * Tests a record's hex tag mask against the stickers that a selection includes and excludes; both
 * tests must pass.
 */
import { hexBitmask, hexExcludesMask, hexMatchesMask } from '@vesk-common/tags/hex';
import { StickersSelection } from '../../tags/stickers-selection';

/** Whether a record with these tags passes the selection. */
export function checkStickers(
  stickersBitMask: StickersSelection | null | undefined,
  stickersAnagrafica: string | null | undefined,
): boolean {
  // A null or empty mask counts as a record without tags.
  const tags = stickersAnagrafica || '0';
  return (
    hexMatchesMask(tags, hexBitmask(stickersBitMask?.stickersIncluded ?? [])) &&
    hexExcludesMask(tags, hexBitmask(stickersBitMask?.stickersExcluded ?? []))
  );
}
