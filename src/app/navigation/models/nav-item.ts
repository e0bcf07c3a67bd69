import { ModuleCode } from '@vesk-common/moduli/modules';
import { VisibilitySpec } from '@vesk-common/tags/visibility-spec';

/** What a node shows. The `id` names a view, a group of views, or an action of the side menu. */
export interface NavLink {
  type: 'root' | 'view' | 'group' | 'click';
  id: string;
}

/** One page of the app: a node of the navigation tree, and a route. */
export interface NavItem {
  /** The node's route segment. Links and stored addresses hold it: never give it to another page. */
  ID: number;
  parentID?: number;
  label: string;
  shortLabel?: string;
  icon?: string;
  link: NavLink;
  /** Place in the side menu; without one the node isn't listed there. */
  position?: number;
  /** Place in the bottom bar. */
  bottomIndex?: number;
  /** Place in the home grid. */
  homeIndex?: number;
  /** Listed in no menu. The page and its children stay. */
  hidden?: boolean;
  /** The toolbar offers the choice of the current supply, and the page follows it. */
  showFornituraSelector?: boolean;
  /** The services whose supplies the page accepts. */
  fornituraUtilityConstraint?: ReadonlySet<string>;
  /** Feature modules that must all be on for the menus to list the node and its children. */
  moduli?: ModuleCode[];
  /** The customer's tags must pass one of these rules. */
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

/** What a page accepts that says nothing else. */
export const EVERY_UTILITY: ReadonlySet<string> = new Set(['EE', 'GAS']);
