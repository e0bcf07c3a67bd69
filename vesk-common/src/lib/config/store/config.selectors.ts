import { createFeatureSelector, createSelector } from '@ngrx/store';
import { ConfigState } from './config.models';
import { STORE_CONFIG } from './config.store';

export const getConfigFeature = createFeatureSelector<ConfigState>(STORE_CONFIG);
export const getConfig = getConfigFeature;
export const getConfigLoaded = createSelector(getConfig, ({ loaded }) => loaded);
export const getConfigLoading = createSelector(getConfig, ({ loading }) => loading);
