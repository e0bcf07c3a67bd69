export type SelectionScope = 'local' | 'global';

/** A selection with two sides. An empty record means that nothing is selected. */
export interface ScopedSelection<T extends object> {
  /** The selection for the detail on the next page. */
  local: T;
  /** The customer's selection for the whole app. */
  global: T;
}

/** Replaces one side. Selections also arrive in links, so their shape is checked. */
export function selectInScope<T extends object>(
  sides: ScopedSelection<T>,
  side: SelectionScope,
  selection: T,
): ScopedSelection<T> {
  const isValid =
    (side === 'local' || side === 'global') && typeof selection === 'object' && selection !== null;
  return isValid ? { ...sides, [side]: selection } : sides;
}

export function clearScopes<T extends object>(
  sides: ScopedSelection<Partial<T>>,
  side: SelectionScope | 'both' = 'both',
): ScopedSelection<Partial<T>> {
  return side === 'both' ? { local: {}, global: {} } : selectInScope(sides, side, {});
}
