/*
 * Two groups of actions: one says which node is current and which title the toolbar shows, the
 * other asks for the navigation tree and delivers it. One loadNavTree can be followed by several
 * loadNavTreeSuccess, or by loadNavTreeFail with the error.
 */
import { createAction, props } from '@ngrx/store';
import { NavItem } from '../models/nav-item';

export const setCurrentNavItem = createAction(
  '[Navigation] Set Current Navigation Item',
  props<{ currentNavItemID: number | null }>(),
);
export const setCurrentTitle = createAction(
  '[Navigation] Set Current Title',
  props<{ currentTitle: string | null }>(),
);
export const resetCurrentTitle = createAction('[Navigation] Reset Current Title');

export const loadNavTree = createAction('[Navigation] Load Navigation Tree');
export const loadNavTreeSuccess = createAction(
  '[Navigation] Load Navigation Tree Success',
  props<{ navItems: NavItem[] }>(),
);
export const loadNavTreeFail = createAction(
  '[Navigation] Load Navigation Tree Fail',
  props<{ error: unknown }>(),
);
