export type SelectionSide = 'local' | 'global';

/** A selection with two sides. An empty record means that nothing is selected. */
export interface SelectionSides<T extends object> {
  /** The selection for the detail on the next page. */
  local: T;
  /** The customer's selection for the whole app. */
  global: T;
}

/** Replaces one side. Selections also arrive in links, so their shape is checked. */
export function useSide<T extends object>(
  sides: SelectionSides<T>,
  side: SelectionSide,
  selection: T,
): SelectionSides<T> {
  const isValid =
    (side === 'local' || side === 'global') && typeof selection === 'object' && selection !== null;
  return isValid ? { ...sides, [side]: selection } : sides;
}

export function clearSides<T extends object>(
  sides: SelectionSides<Partial<T>>,
  side: SelectionSide | 'both' = 'both',
): SelectionSides<Partial<T>> {
  return side === 'both' ? { local: {}, global: {} } : useSide(sides, side, {});
}
