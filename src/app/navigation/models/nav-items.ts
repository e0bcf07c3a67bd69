/*
 * Holds the tree of pages, together with the functions that search it and build addresses from it.
 * The list is written without parent ids; `withParents` adds them once, when the module loads, and
 * `addressOf` later follows them upwards. `supplyPages` puts the same views into two branches
 * under different ids. Because the list is built on load, the constants that it uses must be
 * declared above it, while the function declarations may follow it.
 */
import { MODULES } from '@vesk-common/moduli/modules';
import { NavItem, NavLink } from './nav-item';

/**
 * `supplyPages` reads this while `NAV_ITEMS` is being built. Declared below the list, it would
 * throw on load.
 */
const GAS_ONLY: ReadonlySet<string> = new Set(['GAS']);

const view = (id: string): NavLink => ({ type: 'view', id });
const group = (id: string): NavLink => ({ type: 'group', id });

/** The navigation tree. Menus list nodes with the same `position` in the order of this list. */
export const NAV_ITEMS: NavItem[] = withParents([
  { ID: 0, label: 'Home', icon: 'home', link: { type: 'root', id: '' }, bottomIndex: 1 },
  { ID: 1, label: 'Autoletture', shortLabel: 'Letture', icon: 'date_range', link: view('readings-history') },
  {
    ID: 2,
    label: 'Bollette',
    icon: 'description',
    link: view('invoices-list'),
    position: 300,
    children: [{ ID: 19, label: 'Dettaglio Bolletta', link: view('invoice-detail'), hidden: true }],
  },
  {
    ID: 3,
    label: 'Consumi fatturati',
    shortLabel: 'Consumi',
    icon: 'timeline',
    link: view('consumptions'),
    position: 400,
  },
  {
    ID: 4,
    label: 'Assistenza',
    shortLabel: 'Aiuto',
    icon: 'forum',
    link: view('add-ticket-page'),
    position: 300,
    bottomIndex: 3,
    moduli: [MODULES.requests],
    children: [
      {
        ID: 5,
        label: 'Storico Ticket',
        link: view('tickets-list'),
        hidden: true,
        children: [{ ID: 6, label: 'Dettaglio Ticket', link: view('ticket-detail'), hidden: true }],
      },
    ],
  },
  {
    ID: 7,
    label: 'Banche',
    icon: 'account_balance',
    link: view('banks-list'),
    position: 500,
    children: [{ ID: 8, label: 'Dettaglio Banca', link: view('bank-detail'), hidden: true }],
  },
  {
    ID: 9,
    label: 'Contratti',
    icon: 'class',
    link: view('contracts-list'),
    position: 200,
    children: [{ ID: 10, label: 'Dettaglio Contratto', link: view('contract-detail'), hidden: true }],
  },
  {
    ID: 12,
    label: 'Dettaglio Fornitura',
    link: group('supply-detail'),
    hidden: true,
    showFornituraSelector: true,
    children: supplyPages({ contract: 14, invoices: 15, invoice: 16, readings: 17 }),
  },
  { ID: 13, label: 'Profilo', icon: 'person', link: view('profile'), position: 1 },
  // Opened from the home page, and by the payment provider after a payment.
  { ID: 18, label: 'Dettaglio Bolletta', link: view('invoice-detail'), hidden: true },
  {
    ID: 20,
    label: 'Lista Forniture',
    icon: 'location_city',
    link: view('supplies-list'),
    bottomIndex: 2,
    children: [
      {
        ID: 21,
        label: 'Dettaglio Fornitura',
        link: group('supply-detail-alt'),
        hidden: true,
        showFornituraSelector: true,
        children: supplyPages({ contract: 22, invoices: 23, invoice: 24, readings: 25 }),
      },
    ],
  },
  {
    ID: 26,
    label: 'Sedi',
    icon: 'room',
    link: view('locations-list'),
    position: 100,
    children: [{ ID: 27, label: 'Dettaglio sede', link: view('location-detail'), hidden: true }],
  },
  {
    ID: 28,
    label: 'Documenti',
    icon: 'article',
    link: view('documents-list'),
    position: 600,
    moduli: [MODULES.documents],
  },
]);

/**
 * Searches depth first, a node before its children, and returns the first match, so ids must be
 * unique in the whole tree. An id that is nowhere in the tree gives null.
 */
export function findNavItem(navItems: NavItem[], navItemId: number): NavItem | null {
  for (const item of navItems) {
    const found = item.ID === navItemId ? item : findNavItem(item.children ?? [], navItemId);
    if (found) {
      return found;
    }
  }
  return null;
}

/** The address of a node's page: the ids of its parents and its own. */
export function addressOf(navItemId: number, navItems = NAV_ITEMS): string {
  // Node 17 has parent 12, which has none, so the result is `/12` followed by `/17`. For node 25
  // the calls climb through 21 to 20 and give `/20/21/25`. An id that is not in the tree is
  // treated like a top-level node.
  const parentID = findNavItem(navItems, navItemId)?.parentID;
  return `${parentID ? addressOf(parentID, navItems) : ''}/${navItemId}`;
}

/** The pages below that of a supply, which is in the tree twice: for the home page and for the list of supplies. */
function supplyPages(ids: Record<'contract' | 'invoices' | 'invoice' | 'readings', number>): NavItem[] {
  // The caller supplies the ids because each branch needs its own: the readings are at `/12/17` in
  // one and at `/20/21/25` in the other. A page added here needs a new id in both calls.
  return [
    { ID: ids.contract, label: 'Dettaglio Contratto', link: view('contract-detail'), hidden: true },
    {
      ID: ids.invoices,
      label: 'Bollette Fornitura',
      link: view('invoices-list'),
      hidden: true,
      showFornituraSelector: true,
    },
    { ID: ids.invoice, label: 'Dettaglio Bolletta', link: view('invoice-detail'), hidden: true },
    {
      ID: ids.readings,
      label: 'Letture Fornitura',
      link: view('readings-history'),
      hidden: true,
      showFornituraSelector: true,
      fornituraUtilityConstraint: GAS_ONLY,
    },
  ];
}

/**
 * Copies each node and passes its id down as the `parentID` of its children. Spreading an
 * undefined value adds no property, so top-level nodes get no `parentID` and leaves no `children`.
 * An id of 0 counts as absent here, so node 0 can't serve as a parent.
 */
function withParents(items: NavItem[], parentID?: number): NavItem[] {
  return items.map((item) => ({
    ...item,
    ...(parentID && { parentID }),
    ...(item.children && { children: withParents(item.children, item.ID) }),
  }));
}
