import { createAction, props } from '@ngrx/store';
import { ViewConfig } from '../models/view-config';

export const loadViewConfigs = createAction('[ViewConfigs] Load View Configs');
export const loadViewConfigsSuccess = createAction(
  '[ViewConfigs] Load View Configs Success',
  props<{ viewConfigs: ViewConfig[] }>(),
);
export const loadViewConfigsFail = createAction(
  '[ViewConfigs] Load View Configs Fail',
  props<{ error: unknown }>(),
);
