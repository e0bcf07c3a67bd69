import { SelectionScope } from '../../selection-scope';

export class UseReclamo {
  static readonly type = '[Ticketing] Use';
  readonly type = UseReclamo.type;

  constructor(
    readonly idReclamo: number,
    readonly mode: SelectionScope,
  ) {}
}

export class ClearReclamo {
  static readonly type = '[Ticketing] Clear';
  readonly type = ClearReclamo.type;

  constructor(readonly mode: SelectionScope | 'both' = 'both') {}
}
