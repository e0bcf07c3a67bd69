/*
 * Keeps the current node, the toolbar title and the navigation tree in one feature state. The
 * reducer copies the state for each action, and the selectors hand out single fields of it.
 */
import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { NavItem } from '../models/nav-item';
import {
  loadNavTree,
  loadNavTreeFail,
  loadNavTreeSuccess,
  resetCurrentTitle,
  setCurrentNavItem,
  setCurrentTitle,
} from './navigation.actions';

export const STORE_NAVIGATION = 'navigation';

export interface NavigationState {
  /** The node of the current page, or 0 if the page has none. */
  currentNavItemID: number | null;
  /** The title in the toolbar, which shows the logo without one. */
  currentTitle: string | null;
  /** The tree without the nodes of switched-off modules. */
  navItems: NavItem[] | null;
  /**
   * Stays true while the tree is requested again. A failed load sets it to false, though navItems
   * then still holds the last tree.
   */
  loaded: boolean;
  loading: boolean;
  /**
   * The error of the last failed load. It stays during a new attempt until loadNavTreeSuccess
   * clears it.
   */
  error: unknown;
}

const initialState: NavigationState = {
  currentNavItemID: 0,
  currentTitle: null,
  navItems: null,
  loaded: false,
  loading: false,
  error: null,
};

export const navigationReducer = createReducer(
  initialState,
  on(setCurrentNavItem, (state, { currentNavItemID }) => ({ ...state, currentNavItemID })),
  on(setCurrentTitle, (state, { currentTitle }) => ({ ...state, currentTitle })),
  on(resetCurrentTitle, (state) => ({ ...state, currentTitle: null })),
  on(loadNavTree, (state) => ({ ...state, loading: true })),
  on(loadNavTreeSuccess, (state, { navItems }) => ({
    ...state,
    navItems,
    loaded: true,
    loading: false,
    error: null,
  })),
  on(loadNavTreeFail, (state, { error }) => ({ ...state, error, loaded: false, loading: false })),
);

/**
 * The selectors below destructure this state, so the reducer must be registered under
 * STORE_NAVIGATION before one of them is read.
 */
export const getNavigationState = createFeatureSelector<NavigationState>(STORE_NAVIGATION);
export const getCurrentNavItemId = createSelector(
  getNavigationState,
  ({ currentNavItemID }) => currentNavItemID,
);
export const getCurrentTitle = createSelector(getNavigationState, ({ currentTitle }) => currentTitle);
/**
 * Null until the first tree has arrived.
 */
export const getNavigationTree = createSelector(getNavigationState, ({ navItems }) => navItems);
