/*
 * Keeps the selected user as a pair of id and origin. `UseContatto` sets both together, and
 * `ClearContatto` and `Logout` set both to null, so a selection doesn't outlive the session.
 */
import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearContatto, UseContatto } from './contatti.actions';
import { ContattiState } from './contatti.models';

@SelectionStore<ContattiState>({ idContatto: null, userOrigin: null })
export class ContattiStore {
  @ActionReducer(UseContatto)
  use(state: ContattiState, { idContatto, userOrigin }: UseContatto): ContattiState {
    return { ...state, idContatto, userOrigin };
  }

  @ActionReducer<ClearContatto | Logout>(ClearContatto, Logout)
  clear(state: ContattiState): ContattiState {
    return { ...state, idContatto: null, userOrigin: null };
  }
}
