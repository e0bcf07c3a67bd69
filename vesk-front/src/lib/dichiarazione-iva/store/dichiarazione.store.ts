/*
 * Keeps the selected declaration separately for the local and the global scope, both empty at
 * first. Actions reach the reducers below, which leave the change of the state to the shared scope
 * functions.
 */
import { createSelector } from '@ngrx/store';
import { ActionReducer, SelectionStore, createStateStoreSelector } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { clearScopes, selectInScope } from '../../selection-scope';
import { ClearDichiarazioneiva, UseDichiarazioneiva } from './dichiarazione.actions';
import { VatDeclarationState } from './dichiarazione.models';

@SelectionStore<VatDeclarationState>({ local: {}, global: {} })
export class DichiarazioneIvaStore {
  static readonly $state$ = createStateStoreSelector<VatDeclarationState>(DichiarazioneIvaStore);
  /**
   * Reads only the local scope. It is built from `$state$`, which must therefore be declared
   * first.
   */
  static readonly $local$ = createSelector(DichiarazioneIvaStore.$state$, ({ local }) => local);

  @ActionReducer(UseDichiarazioneiva)
  use(state: VatDeclarationState, { dichiarazioneiva, mode }: UseDichiarazioneiva): VatDeclarationState {
    return selectInScope(state, mode, dichiarazioneiva);
  }

  @ActionReducer(ClearDichiarazioneiva)
  clear(state: VatDeclarationState, { mode }: ClearDichiarazioneiva): VatDeclarationState {
    return clearScopes(state, mode);
  }

  /**
   * Reducers run before effects, so the state is handled here before the clearing action of the
   * logout effect arrives.
   */
  @ActionReducer(Logout)
  forget(state: VatDeclarationState): VatDeclarationState {
    return clearScopes(state);
  }
}
