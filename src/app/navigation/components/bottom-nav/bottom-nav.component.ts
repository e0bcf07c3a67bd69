/*
 * Turns the menu tree into a row of buttons and marks the one that belongs to the current page.
 * The entries come from the first tree that was loaded, while the marks follow the path and the
 * current id in the store. The menu button is added here and isn't part of the tree.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { MatRipple } from '@angular/material/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { APP_CONFIG, LayoutType } from '@vesk-common/tokens/app-config.token';
import { completedPath } from '../../../layout/completed-path';
import { NavItem } from '../../models/nav-item';
import { injectMenuTree } from '../../services/menu-tree';
import { NavigationService } from '../../services/navigation.service';
import { getCurrentNavItemId } from '../../store/navigation.store';
import { VeskAppIconComponent } from '../icon/icon.component';

const MENU_PAGE = '/navigation';
/** The menu, and pages to which only the menu links. */
const MENU_PAGES = [MENU_PAGE, '/select-anagrafica'];

/** The bottom bar, with links to the main sections and to the menu. */
@Component({
  selector: 'app-bottom-nav',
  imports: [MatRipple, RouterLink, VeskAppIconComponent],
  templateUrl: './bottom-nav.component.html',
  styleUrl: './bottom-nav.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-ios]': 'isIOS' },
})
export class BottomNavComponent {
  private readonly navigation = inject(NavigationService);
  private readonly currentId = inject(Store).selectSignal(getCurrentNavItemId);
  private readonly tree = injectMenuTree();

  protected readonly isIOS = inject(APP_CONFIG).layoutType === LayoutType.IOS;

  private readonly path = completedPath();
  /**
   * Also true on pages without a button of their own, for which the menu button is marked instead.
   */
  private readonly isNavigation = computed(() => MENU_PAGES.includes(this.path()));

  /** Keeps the first tree, so that buttons don't change while the customer uses them. */
  private readonly firstTree = linkedSignal<NavItem[] | null, NavItem[] | null>({
    source: this.tree,
    // Null isn't kept, so the bar still fills once the tree arrives: the sources null, A, B give
    // null, A, A. An empty array does count as a tree and stays.
    computation: (tree, previous) => previous?.value ?? tree,
  });

  private readonly navItems = computed(() =>
    this.navigation.getTreeHomeBottomItems(this.firstTree() ?? [], 'bottomIndex'),
  );

  /** The entry for the current page or for its parent. */
  private readonly currentNavItemID = computed(() => {
    const items = this.navItems();
    // NaN equals no id, so a page without an id finds no entry.
    const current = this.navigation.findNavItem(items, this.currentId() ?? NaN);
    // The page's own entry comes first. For a page 12 with parent 3 and buttons for 3 and 5, the
    // id 12 has no button, so 3 is marked. If nothing was found, both candidates are undefined and
    // no button is marked.
    return [current?.ID, current?.parentID].find((id) => items.some(({ ID }) => ID === id));
  });

  /**
   * The menu button is always last. The check of `isNavigation` keeps an entry from being marked
   * together with it.
   */
  protected readonly buttons = computed(() => [
    ...this.navItems().map((item) => ({
      label: item.label,
      icon: item.icon,
      address: this.navigation.getRootLink(this.firstTree() ?? [], item),
      marked: !this.isNavigation() && item.ID === this.currentNavItemID(),
    })),
    { label: 'Menu', icon: 'menu', address: MENU_PAGE, marked: this.isNavigation() },
  ]);
}
