/*
 * Actions that select a declaration in one scope or clear the selection. The reducers of the store
 * receive them and read `mode` to know which scope to change.
 */
import { SelectionScope } from '../../selection-scope';
import { VatDeclarationSelection } from './dichiarazione.models';

export class UseDichiarazioneiva {
  static readonly type = '[DichiarazioneIva] Use';
  readonly type = UseDichiarazioneiva.type;

  constructor(
    readonly dichiarazioneiva: VatDeclarationSelection,
    readonly mode: SelectionScope,
  ) {}
}

export class ClearDichiarazioneiva {
  static readonly type = '[DichiarazioneIva] Clear';
  readonly type = ClearDichiarazioneiva.type;

  constructor(readonly mode: SelectionScope | 'both' = 'both') {}
}
