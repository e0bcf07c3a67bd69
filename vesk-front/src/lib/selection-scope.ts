export type SelectionScope = 'local' | 'global';

/** What is selected in each scope. An empty record means that nothing is selected. */
export interface ScopedSelection<T extends object> {
  /** The selection for the detail on the next page. */
  local: T;
  /** The customer's selection for the whole app. */
  global: T;
}

/** Replaces the selection in one scope. Selections also arrive in links, so their shape is checked. */
export function selectInScope<T extends object>(
  selections: ScopedSelection<T>,
  scope: SelectionScope,
  selection: T,
): ScopedSelection<T> {
  const isValid =
    (scope === 'local' || scope === 'global') && typeof selection === 'object' && selection !== null;
  return isValid ? { ...selections, [scope]: selection } : selections;
}

export function clearScopes<T extends object>(
  selections: ScopedSelection<Partial<T>>,
  scope: SelectionScope | 'both' = 'both',
): ScopedSelection<Partial<T>> {
  return scope === 'both' ? { local: {}, global: {} } : selectInScope(selections, scope, {});
}
