import { createSelector } from '@ngrx/store';
import { ActionReducer, SelectionStore, createStateStoreSelector } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { clearScopes, selectInScope } from '../../selection-scope';
import { ClearReclamo, UseReclamo } from './ticketing.actions';
import { TicketSelectionState } from './ticketing.models';

@SelectionStore<TicketSelectionState>({ local: {}, global: {} })
export class TicketingStore {
  static readonly $state$ = createStateStoreSelector<TicketSelectionState>(TicketingStore);
  static readonly $localIdReclamo$ = createSelector(TicketingStore.$state$, ({ local }) => local.idReclamo);
  static readonly $globalIdReclamo$ = createSelector(
    TicketingStore.$state$,
    ({ global }) => global.idReclamo,
  );
  static readonly $currentIdReclamo$ = createSelector(
    TicketingStore.$localIdReclamo$,
    TicketingStore.$globalIdReclamo$,
    (local, global) => local || global,
  );

  @ActionReducer(UseReclamo)
  use(state: TicketSelectionState, { idReclamo, mode }: UseReclamo): TicketSelectionState {
    return Number.isSafeInteger(idReclamo) ? selectInScope(state, mode, { idReclamo }) : state;
  }

  @ActionReducer(ClearReclamo)
  clear(state: TicketSelectionState, { mode }: ClearReclamo): TicketSelectionState {
    return clearScopes(state, mode);
  }

  @ActionReducer(Logout)
  forget(state: TicketSelectionState): TicketSelectionState {
    return clearScopes(state);
  }
}
