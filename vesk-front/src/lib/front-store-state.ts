import { createFeatureSelector, createSelector } from '@ngrx/store';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';

export const FK_FornituraFeature = 'fornitura';

export const getFornitura = createFeatureSelector<FornituraState>(FK_FornituraFeature);
export const getLocalFornitura = createSelector(getFornitura, ({ local }) => local);
export const getGlobalFornitura = createSelector(getFornitura, ({ global }) => global);
