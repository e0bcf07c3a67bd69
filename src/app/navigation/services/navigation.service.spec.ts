/*
 * Tests addresses, menu lists and filters on a service created with `new`, as it injects nothing.
 * Some cases use the app's own tree and therefore depend on its ids; the others build small trees
 * with `item`.
 */
import { NavItem } from '../models/nav-item';
import { NAV_ITEMS } from '../models/nav-items';
import { NavigationService } from './navigation.service';

describe('the navigation tree', () => {
  const navigation = new NavigationService();
  const ids = (items: NavItem[]) => items.map(({ ID }) => ID);
  const item = (ID: number, more: Partial<NavItem> = {}): NavItem => ({
    ID,
    label: '',
    link: { type: 'view', id: '' },
    ...more,
  });

  it.each([
    [0, '/'],
    [13, '/13'],
    [17, '/12/17'],
    [25, '/20/21/25'],
  ])('gives node %i the address %s', (id, address) => {
    const node = navigation.findNavItem(NAV_ITEMS, id);
    expect(node && navigation.getRootLink(NAV_ITEMS, node)).toBe(address);
  });

  it('lists the nodes of the bottom bar in its order', () => {
    expect(ids(navigation.getTreeHomeBottomItems(NAV_ITEMS, 'bottomIndex'))).toEqual([0, 20, 4]);
  });

  it('lists children of hidden nodes, no node with index 0, and at most four nodes in the bottom bar', () => {
    const tree = [
      item(1, { bottomIndex: 9, hidden: true, children: [item(2, { bottomIndex: 5 })] }),
      item(3, { bottomIndex: 0 }),
      ...[6, 4, 3, 2].map((bottomIndex, index) => item(10 + index, { bottomIndex })),
    ];
    // Sorted by index the nodes are 13, 12, 11, 2 and 10, with 2, 3, 4, 5 and 6, and the cut after
    // four drops node 10.
    expect(ids(navigation.getTreeHomeBottomItems(tree, 'bottomIndex'))).toEqual([13, 12, 11, 2]);
  });

  it('leaves out the nodes of modules that are off or unknown, with their children', () => {
    const filtered = navigation.filterVisibilitySpec(NAV_ITEMS, null, { 'fen-hva-x-012': true });
    // A module missing from the map counts as off, so node 4 goes and takes 5 and 6 along.
    expect([4, 5, 6, 28].map((id) => navigation.findNavItem(filtered, id)?.ID)).toEqual([
      undefined,
      undefined,
      undefined,
      28,
    ]);
    // The filter works on copies, so the shared tree still has the node.
    expect(navigation.findNavItem(NAV_ITEMS, 6)).not.toBeNull();
  });

  it.each([
    ['all wanted tags among others', '7', true],
    ['a wanted tag missing', '2', false],
    ['an unwanted tag', 'b', false],
    ['no tags', undefined, false],
  ])('shows a node by the customer’s tags: %s', (_case, inc, shown) => {
    // In bits, the rule wants 0011 and forbids 1000. Tags `7` (0111) pass, `2` (0010) lacks a bit,
    // and `b` (1011) has the forbidden one.
    const tree = [item(1, { visibilitySpec: [{ inc: '3', exc: '8' }] })];
    expect(navigation.filterVisibilitySpec(tree, { inc }, null)).toHaveLength(shown ? 1 : 0);
  });
});
