import { createAction, props } from '@ngrx/store';
import { ViewGroup } from '../models/view-config';

export const loadViewGroups = createAction('[ViewGroups] Load View Groups');
export const loadViewGroupsSuccess = createAction(
  '[ViewGroups] Load View Groups Success',
  props<{ viewGroups: ViewGroup[] }>(),
);
export const loadViewGroupsFail = createAction(
  '[ViewGroups] Load View Groups Fail',
  props<{ error: unknown }>(),
);
