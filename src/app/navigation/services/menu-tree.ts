/*
 * Combines the tree, the session and the feature modules from the store into one signal, which is
 * recomputed when one of them changes. Call it in an injection context.
 */
import { Signal, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { NavItem } from '../models/nav-item';
import { getNavigationTree } from '../store/navigation.store';
import { NavigationService } from './navigation.service';

/** The nodes that menus may list for the selected customer record. Null until the tree is loaded. */
export function injectMenuTree(): Signal<NavItem[] | null> {
  const store = inject(Store);
  const navigation = inject(NavigationService);
  const tree = store.selectSignal(getNavigationTree);
  const auth = store.selectSignal(getAuth);
  const modules = store.selectSignal(getModuli);
  return computed(() => {
    const navItems = tree();
    // For a customer without tags this is still an object, so rules on tags apply. Null would
    // switch them off.
    const tags = { inc: auth().anagrafica?.stickers };
    return navItems && navigation.filterVisibilitySpec(navItems, tags, modules().moduli);
  });
}
