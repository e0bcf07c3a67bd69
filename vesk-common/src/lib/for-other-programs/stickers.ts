import { Injectable } from '@angular/core';
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { whenLoaded } from '@vesk-common/store/when-loaded';
import { ObjectType, StickerType } from '../stickers/models/stickers-catalogue';
import { LoadStickersBitmask } from '../stickers/store/stickers.actions';
import { STORE_STICKERSBITMASK, StickersBitmaskState } from '../stickers/store/stickers.store';

export const getAdminPrivilegesFeature = createFeatureSelector<StickersBitmaskState>(STORE_STICKERSBITMASK);
export const getStickersBitmaskState = getAdminPrivilegesFeature;
export const getStickersBitmask = createSelector(
  getStickersBitmaskState,
  ({ stickersBitmask }) => stickersBitmask,
);

/** Opens a page when the catalogue of tags is loaded, and loads it first if needed. */
@Injectable({ providedIn: 'root' })
export class StickersBitmaskGuard {
  readonly canActivate = whenLoaded(getStickersBitmaskState, () => new LoadStickersBitmask());
}

/** The tags that apply to an object type and to its ancestors. */
export function filterStickerTypes(
  stickerTypes: readonly StickerType[],
  objectTypes: readonly ObjectType[],
  objectTypeCode: number,
): StickerType[] {
  const find = (code: number) => objectTypes.find((type) => type.objectTypeCode === code);

  const chain = new Set<number>();
  let current = find(objectTypeCode);
  // Stops at a known code, because the parents may form a circle.
  while (current && !chain.has(current.objectTypeCode)) {
    chain.add(current.objectTypeCode);
    current = current.parentObjectTypeCode ? find(current.parentObjectTypeCode) : undefined;
  }
  return stickerTypes.filter((type) => chain.has(type.objectTypeCode));
}
