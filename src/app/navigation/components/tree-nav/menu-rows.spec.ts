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
  const rows = toRows([
    item(1, undefined, [item(2, 1, [item(3, 2)]), item(4, 1, undefined, true)]),
    item(5, undefined, [item(6, 5, undefined, true)]),
  ]);

  it.each([
    ['a page of no row', 0, [1, 5]],
    ['an entry with rows below it', 1, [1, 2, 5]],
    ['a row two levels down', 3, [1, 2, 3, 5]],
    ['a hidden row', 6, [1, 5]],
  ])('open the way to the current page: %s', (_case, current, shown) => {
    const open = new Set(rowsOnPathTo(rows, current));
    expect(shownRows(rows, open).map(({ ID }) => ID)).toEqual(shown);
  });
});
