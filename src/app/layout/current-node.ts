import { Signal, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { NavItem } from '../navigation/models/nav-item';
import { NavigationService } from '../navigation/services/navigation.service';
import { getCurrentNavItemId, getNavigationTree } from '../navigation/store/navigation.store';

/** The node of the current page. Null if the page has none, or if its feature module is off. */
export function injectCurrentNode(): Signal<NavItem | null> {
  const store = inject(Store);
  const navigation = inject(NavigationService);
  const tree = store.selectSignal(getNavigationTree);
  const id = store.selectSignal(getCurrentNavItemId);
  return computed(() => navigation.findNavItem(tree() ?? [], id() ?? NaN));
}
