import { ModuleCode } from '@vesk-common/moduli/modules';
import { VisibilitySpec } from '@vesk-common/tags/visibility-spec';

/** The target of a node. `id` names a view, a group of views, or an action of the side menu. */
export interface NavLink {
  type: 'root' | 'view' | 'group' | 'click';
  id: string;
}

/** One page of the app: a node of the navigation tree, and a route. */
export interface NavItem {
  /** The node's part of the address. Never give it to another page, because links and stored addresses contain it. */
  ID: number;
  parentID?: number;
  label: string;
  shortLabel?: string;
  icon?: string;
  link: NavLink;
  /** Order in the side menu. Nodes without one are not listed there. */
  position?: number;
  /** Order in the bottom bar. */
  bottomIndex?: number;
  /** Order in the tiles of `HomeNavComponent`. */
  homeIndex?: number;
  /** True leaves the node out of all menus. Its page can still be opened. */
  hidden?: boolean;
  /** True if the page depends on the current supply, which the customer can then choose in the toolbar. */
  showFornituraSelector?: boolean;
  /** Services whose supplies the customer can choose for the page. */
  fornituraUtilityConstraint?: ReadonlySet<string>;
  /** Menus list the node and its children only if all these feature modules are on. */
  moduli?: ModuleCode[];
  /** Menus list the node and its children only if the customer's tags match one of these rules. */
  visibilitySpec?: VisibilitySpec[];
  children?: NavItem[] | null;
}

/** One row of the side menu. */
export interface FlatNode {
  ID: number;
  parentID?: number;
  expandable: boolean;
  hidden?: boolean;
  label: string;
  link: NavLink;
  icon?: string;
  level: number;
}

/** Services for pages without a `fornituraUtilityConstraint`. */
export const EVERY_UTILITY: ReadonlySet<string> = new Set(['EE', 'GAS']);
