/** Selects the invoice that details show. */
export class UseFattura {
  static readonly type = '[Fatture] Use';
  readonly type = UseFattura.type;

  constructor(
    readonly idFattura: number,
    readonly idCausaliMovimento?: number[] | null,
  ) {}
}

export class ClearFattura {
  static readonly type = '[Fatture] Clear';
  readonly type = ClearFattura.type;
}
