import { Injectable } from '@angular/core';
import { whenLoaded } from '@vesk-common/store/when-loaded';
import { loadViewConfigs } from '../store/view-configs.actions';
import { getViewConfigsState } from '../store/visualization.store';

/** Lets a page through once the views are in the store. */
@Injectable({ providedIn: 'root' })
export class ViewConfigsGuard {
  readonly canActivate = whenLoaded(getViewConfigsState, loadViewConfigs);
}
