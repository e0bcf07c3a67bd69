/*
 * Keeps the selected invoice together with the movement causes that limit its list. Selecting
 * replaces both fields at once, and a clear or a sign-out sets both to null.
 */
import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearFattura, UseFattura } from './fatture.actions';
import { FattureState } from './fatture.models';

@SelectionStore<FattureState>({ selectedIdFattura: null, idCausaliMovimento: null })
export class FattureStore {
  @ActionReducer(UseFattura)
  use(state: FattureState, { idFattura, idCausaliMovimento = null }: UseFattura): FattureState {
    // Without causes in the action the filter becomes null, so that of the previous invoice
    // doesn't stay.
    return { ...state, selectedIdFattura: idFattura, idCausaliMovimento };
  }

  @ActionReducer<ClearFattura | Logout>(ClearFattura, Logout)
  clear(state: FattureState): FattureState {
    return { ...state, selectedIdFattura: null, idCausaliMovimento: null };
  }
}
