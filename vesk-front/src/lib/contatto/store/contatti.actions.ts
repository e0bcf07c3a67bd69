/** Selects a user of the customer record. */
export class UseContatto {
  static readonly type = '[Contatti] Use';
  readonly type = UseContatto.type;

  constructor(
    readonly idContatto: number,
    readonly userOrigin: string,
  ) {}
}

export class ClearContatto {
  static readonly type = '[Contatti] Clear';
  readonly type = ClearContatto.type;
}
