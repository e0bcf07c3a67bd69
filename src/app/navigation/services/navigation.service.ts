/*
 * Finds nodes, builds their addresses, and decides which of them a menu lists. Methods that take a
 * tree work on that argument, so they serve the full tree and a filtered copy alike. The service
 * keeps no changing state, and filters and lists return new arrays.
 */
import { Injectable } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { VisibilitySpec } from '@vesk-common/tags/visibility-spec';
import { hexExcludesMask, hexMatchesMask } from '@vesk-common/tags/hex';
import { NavItem } from '../models/nav-item';
import { NAV_ITEMS, addressOf, findNavItem } from '../models/nav-items';

type NavIndex = 'position' | 'bottomIndex' | 'homeIndex';

const BOTTOM_BAR_ENTRIES = 4;

@Injectable({ providedIn: 'root' })
export class NavigationService {
  /**
   * Emits the tree on subscription and then completes.
   */
  readonly navItems$: Observable<NavItem[]> = of(NAV_ITEMS);

  /** The address of a node's page. Empty for the sign-out entry of the side menu. */
  getRootLink(navItems: NavItem[], node: Pick<NavItem, 'ID' | 'parentID'>): string {
    if (node.ID === 0) {
      return '/';
    }
    if (node.ID === -1) {
      return '';
    }
    // Node 17 with parent 12 gives `/12/17`. If the given tree lacks the parent, the address is
    // the node's own id alone.
    const parent = node.parentID && findNavItem(navItems, node.parentID);
    return `${parent ? addressOf(parent.ID, navItems) : ''}/${node.ID}`;
  }

  findNavItem(navItems: NavItem[], navItemId: number): NavItem | null {
    return findNavItem(navItems, navItemId);
  }

  getNavItem(navItemId: number): Observable<NavItem | null> {
    return this.navItems$.pipe(map((items) => this.findNavItem(items, navItemId)));
  }

  getAll(
    stickerHexBitmasks: VisibilitySpec | null = null,
    moduli: ModuliKeys | null = null,
  ): Observable<NavItem[]> {
    // Without tags and modules this emits the shared `NAV_ITEMS` itself, so callers must not
    // change it.
    return this.navItems$.pipe(
      map((items) =>
        stickerHexBitmasks || moduli ? this.filterVisibilitySpec(items, stickerHexBitmasks, moduli) : items,
      ),
    );
  }

  /** The nodes that a menu lists, from all levels of the tree, in the menu's order. */
  getTreeHomeBottomItems(items: NavItem[], index: NavIndex = 'position', sort = true): NavItem[] {
    // An index of 0 counts as none. Children of a hidden node are still visited, and are collected
    // with `sort` off, because sorting and cutting must happen once, over all levels.
    const listed = items.flatMap((item) => [
      ...(item[index] && !item.hidden ? [item] : []),
      ...this.getTreeHomeBottomItems(item.children ?? [], index, false),
    ]);
    if (!sort) {
      return listed;
    }
    // The sort is stable: `Bollette` and `Assistenza` both have position 300 and keep their order
    // in the tree.
    listed.sort((a, b) => (a[index] ?? 0) - (b[index] ?? 0));
    return index === 'bottomIndex' ? listed.slice(0, BOTTOM_BAR_ENTRIES) : listed;
  }

  /** A copy of the tree without the nodes that this customer may not see, and without their children. */
  filterVisibilitySpec(
    navItems: NavItem[],
    stickerHexBitmasks: VisibilitySpec | null | undefined,
    moduli: ModuliKeys | null | undefined,
  ): NavItem[] {
    return navItems
      .filter((item) => hasModuli(item, moduli) && passesTags(item, stickerHexBitmasks))
      .map((item) => ({
        ...item,
        children: item.children && this.filterVisibilitySpec(item.children, stickerHexBitmasks, moduli),
      }));
  }
}

/**
 * Without a map of modules the check is off. A node that names no modules passes, since `every` is
 * true for an empty list.
 */
function hasModuli({ moduli: wanted = [] }: NavItem, moduli: ModuliKeys | null | undefined): boolean {
  return !moduli || wanted.every((code) => moduli[code]);
}

/**
 * One matching rule is enough, but within a rule both `inc` and `exc` must hold. Null tags switch
 * the check off, whereas a customer without tags is compared as `0`. An empty list of rules
 * matches nobody.
 */
function passesTags({ visibilitySpec }: NavItem, tags: VisibilitySpec | null | undefined): boolean {
  const customerTags = tags?.inc || '0';
  return (
    !tags ||
    !visibilitySpec ||
    visibilitySpec.some(
      ({ inc, exc }) =>
        (!inc || hexMatchesMask(customerTags, inc)) && (!exc || hexExcludesMask(customerTags, exc)),
    )
  );
}
