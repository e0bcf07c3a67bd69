/** Selects the bank mandate that its detail shows. */
export class UseBanche {
  static readonly type = '[Banche] Use';
  readonly type = UseBanche.type;

  constructor(readonly idBanca: number) {}
}

export class ClearBanche {
  static readonly type = '[Banche] Clear';
  readonly type = ClearBanche.type;
}
