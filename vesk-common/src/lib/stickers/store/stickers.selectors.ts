/*
 * Selects the slice of the sticker catalogue, whole for the guard or the catalogue alone.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { STORE_STICKERSBITMASK, StickersBitmaskState } from './stickers.store';

export const getAdminPrivilegesFeature = createFeatureSelector<StickersBitmaskState>(STORE_STICKERSBITMASK);
export const getStickersBitmaskState = getAdminPrivilegesFeature;
/**
 * Null before the first load, and undefined during a load or after a failed one.
 */
export const getStickersBitmask = createSelector(
  getStickersBitmaskState,
  ({ stickersBitmask }) => stickersBitmask,
);
