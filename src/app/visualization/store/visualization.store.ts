import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { LoadableState } from '@vesk-common/store/operators';
import { ViewConfig, ViewGroup } from '../models/view-config';
import { loadViewConfigs, loadViewConfigsFail, loadViewConfigsSuccess } from './view-configs.actions';
import { loadViewGroups, loadViewGroupsFail, loadViewGroupsSuccess } from './view-groups.actions';

export const STORE_VISUALIZATION = 'visualization';

interface LoadState extends LoadableState {
  error: unknown;
}

interface ViewConfigsState extends LoadState {
  viewConfigs: ViewConfig[];
}

interface ViewGroupsState extends LoadState {
  viewGroups: ViewGroup[];
}

interface VisualizationState {
  viewConfigs: ViewConfigsState;
  viewGroups: ViewGroupsState;
}

const idle: LoadState = { loaded: false, loading: false, error: null };
const done: LoadState = { loaded: true, loading: false, error: null };
const failed = (error: unknown): LoadState => ({ loaded: false, loading: false, error });

export const viewConfigsReducer = createReducer<ViewConfigsState>(
  { viewConfigs: [], ...idle },
  on(loadViewConfigs, (state) => ({ ...state, loading: true })),
  on(loadViewConfigsSuccess, (_state, { viewConfigs }) => ({ viewConfigs, ...done })),
  on(loadViewConfigsFail, (state, { error }) => ({ ...state, ...failed(error) })),
);

export const viewGroupsReducer = createReducer<ViewGroupsState>(
  { viewGroups: [], ...idle },
  on(loadViewGroups, (state) => ({ ...state, loading: true })),
  on(loadViewGroupsSuccess, (_state, { viewGroups }) => ({ viewGroups, ...done })),
  on(loadViewGroupsFail, (state, { error }) => ({ ...state, ...failed(error) })),
);

export const reducers = { viewConfigs: viewConfigsReducer, viewGroups: viewGroupsReducer };

const getVisualization = createFeatureSelector<VisualizationState>(STORE_VISUALIZATION);

export const getViewConfigsState = createSelector(getVisualization, ({ viewConfigs }) => viewConfigs);
export const getViewConfigs = createSelector(getViewConfigsState, ({ viewConfigs }) => viewConfigs);
export const getViewConfigsLoading = createSelector(getViewConfigsState, ({ loading }) => loading);
export const getViewConfigsLoaded = createSelector(getViewConfigsState, ({ loaded }) => loaded);
export const getViewConfigsError = createSelector(getViewConfigsState, ({ error }) => error);

export const getViewGroupsState = createSelector(getVisualization, ({ viewGroups }) => viewGroups);
export const getViewGroups = createSelector(getViewGroupsState, ({ viewGroups }) => viewGroups);
export const getViewGroupsLoading = createSelector(getViewGroupsState, ({ loading }) => loading);
export const getViewGroupsLoaded = createSelector(getViewGroupsState, ({ loaded }) => loaded);
export const getViewGroupsError = createSelector(getViewGroupsState, ({ error }) => error);
