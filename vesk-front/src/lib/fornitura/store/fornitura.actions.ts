/*
 * Selects a supply in one scope, or clears one scope or both.
 */
import { SelectionScope } from '../../selection-scope';
import { SupplySelection } from './fornitura.models';

export class UseFornitura {
  static readonly type = '[Fornitura] Use';
  readonly type = UseFornitura.type;

  constructor(
    readonly fornitura: SupplySelection,
    readonly mode: SelectionScope,
  ) {}
}

export class ClearFornitura {
  static readonly type = '[Fornitura] Clear';
  readonly type = ClearFornitura.type;

  /**
   * Sign-out code can omit the mode, since clearing everything is the default.
   */
  constructor(readonly mode: SelectionScope | 'both' = 'both') {}
}
