/** Selects a stored card. */
export class UseCreditcard {
  static readonly type = '[Creditcard] Use';
  readonly type = UseCreditcard.type;

  constructor(readonly idCreditcard: number | string) {}
}

/**
 * Takes the selection back: the store then holds null, as it does after a logout.
 */
export class ClearCreditcard {
  static readonly type = '[Creditcard] Clear';
  readonly type = ClearCreditcard.type;
}
