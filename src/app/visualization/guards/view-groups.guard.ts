import { Injectable } from '@angular/core';
import { whenLoaded } from '@vesk-common/store/when-loaded';
import { loadViewGroups } from '../store/view-groups.actions';
import { getViewGroupsState } from '../store/visualization.store';

/** Lets a page through once the groups of views are in the store. */
@Injectable({ providedIn: 'root' })
export class ViewGroupsGuard {
  readonly canActivate = whenLoaded(getViewGroupsState, loadViewGroups);
}
