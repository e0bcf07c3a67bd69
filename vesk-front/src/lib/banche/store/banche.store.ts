/*
 * Keeps the selected mandate's id, starting with none; each reducer returns a new state object.
 */
import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearBanche, UseBanche } from './banche.actions';
import { BancheState } from './banche.models';

@SelectionStore<BancheState>({ selectedIdBanca: null })
export class BancheStore {
  @ActionReducer(UseBanche)
  use(state: BancheState, { idBanca }: UseBanche): BancheState {
    return { ...state, selectedIdBanca: idBanca };
  }

  /**
   * Logout clears it too, so the selection doesn't carry over to the next customer who signs in.
   */
  @ActionReducer<ClearBanche | Logout>(ClearBanche, Logout)
  clear(state: BancheState): BancheState {
    return { ...state, selectedIdBanca: null };
  }
}
