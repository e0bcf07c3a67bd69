/*
 * Reads the state slice named by `STORE_MODULI` and derives from it a memoized selector of its
 * loading flag.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { ModuliState } from './moduli.models';
import { STORE_MODULI } from './moduli.store';

export const getModuliFeature = createFeatureSelector<ModuliState>(STORE_MODULI);
export const getModuli = getModuliFeature;
export const getModuliLoading = createSelector(getModuli, ({ loading }) => loading);
