import { Injectable } from '@angular/core';
import { whenLoaded } from '@vesk-common/store/when-loaded';
import { loadNavTree } from '../store/navigation.actions';
import { getNavigationState } from '../store/navigation.store';

/** Lets a page through once the navigation tree is in the store. */
@Injectable({ providedIn: 'root' })
export class NavigationGuard {
  readonly canActivate = whenLoaded(getNavigationState, loadNavTree);
}
