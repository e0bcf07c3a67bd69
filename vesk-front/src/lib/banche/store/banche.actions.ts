/** Selects a bank mandate. */
export class UseBanche {
  static readonly type = '[Banche] Use';
  readonly type = UseBanche.type;

  constructor(readonly idBanca: number) {}
}

/**
 * Empties the selection; the store handles it in the same way as Logout.
 */
export class ClearBanche {
  static readonly type = '[Banche] Clear';
  readonly type = ClearBanche.type;
}
