import { FlatNode, NavItem } from '../../models/nav-item';

export const SIGN_OUT_ENTRY: NavItem = {
  ID: -1,
  label: 'Esci',
  icon: 'meeting_room',
  link: { type: 'click', id: 'doLogout' },
};

/** One row for each node of the tree, with parents before their children. */
export function toRows(entries: NavItem[], level = 0): FlatNode[] {
  return entries.flatMap(({ ID, parentID, hidden, label, link, icon, children }) => [
    { ID, parentID, hidden, label, link, icon, level, expandable: Boolean(children?.some((c) => !c.hidden)) },
    ...toRows(children ?? [], level + 1),
  ]);
}

/** The row with this id and all rows above it in the tree. */
export function rowsOnPathTo(rows: FlatNode[], id: number | null | undefined): FlatNode[] {
  const row = rows.find(({ ID }) => ID === id);
  return row ? [...(row.parentID ? rowsOnPathTo(rows, row.parentID) : []), row] : [];
}

/** Leaves out hidden rows, and rows below a closed one. */
export function shownRows(rows: FlatNode[], open: ReadonlySet<FlatNode>): FlatNode[] {
  let closedLevel = Infinity;
  return rows.filter((row) => {
    if (row.level > closedLevel) {
      return false;
    }
    closedLevel = row.expandable && !open.has(row) ? row.level : Infinity;
    return !row.hidden;
  });
}
