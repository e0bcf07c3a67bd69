/*
 * Checks the three row functions together: the tree is flattened, opened down to a page and then
 * filtered.
 */
import { NavItem } from '../../models/nav-item';
import { rowsOnPathTo, shownRows, toRows } from './menu-rows';

describe('the rows of the menu', () => {
  const item = (ID: number, parentID?: number, children?: NavItem[], hidden?: boolean): NavItem => ({
    ID,
    parentID,
    label: '',
    link: { type: 'view', id: '' },
    children,
    hidden,
  });
  // Row 5 has only a hidden child, so it can't be expanded.
  const rows = toRows([
    item(1, undefined, [item(2, 1, [item(3, 2)]), item(4, 1, undefined, true)]),
    item(5, undefined, [item(6, 5, undefined, true)]),
  ]);

  // For page 1 its own row opens and shows 2, but 3 stays out because 2 is closed.
  it.each([
    ['a page without a row', 0, [1, 5]],
    ['a page whose row has children', 1, [1, 2, 5]],
    ['a page whose row is two levels down', 3, [1, 2, 3, 5]],
    ['a page whose row is hidden', 6, [1, 5]],
  ])('are open down to the current page: %s', (_case, current, shown) => {
    const open = new Set(rowsOnPathTo(rows, current));
    expect(shownRows(rows, open).map(({ ID }) => ID)).toEqual(shown);
  });
});
