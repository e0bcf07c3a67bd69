/*
 * Holds one selected supply for each of two scopes, where `{}` means that nothing is selected.
 * Selecting touches one scope, clearing one or both, and a sign-out or a change of customer record
 * empties both.
 */
import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { ChangeAnagrafica, Logout } from '@vesk-common/auth/store/auth.actions';
import { clearScopes, selectInScope } from '../../selection-scope';
import { ClearFornitura, UseFornitura } from './fornitura.actions';
import { FornituraState } from './fornitura.models';

@SelectionStore<FornituraState>({ local: {}, global: {} })
export class FornituraStore {
  @ActionReducer(UseFornitura)
  use(state: FornituraState, { fornitura, mode }: UseFornitura): FornituraState {
    // Fields that the new supply lacks don't survive from the old one.
    return selectInScope(state, mode, fornitura);
  }

  @ActionReducer(ClearFornitura)
  clear(state: FornituraState, { mode }: ClearFornitura): FornituraState {
    // An action without a `mode` clears both scopes.
    return clearScopes(state, mode);
  }

  /** The selected supply belongs to one customer record, and local storage would keep it after a sign-out. */
  @ActionReducer<Logout | ChangeAnagrafica>(Logout, ChangeAnagrafica)
  forget(state: FornituraState): FornituraState {
    return clearScopes(state);
  }
}
