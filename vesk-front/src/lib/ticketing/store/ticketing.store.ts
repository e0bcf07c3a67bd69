/*
 * Holds two independent selections of a request, one local and one global. UseReclamo and
 * ClearReclamo change them through the reducers, and the selectors read them, with the local one
 * winning where a single current request is wanted.
 */
import { createSelector } from '@ngrx/store';
import { ActionReducer, SelectionStore, createStateStoreSelector } from '@dalo/store/store-class';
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

  /** Selections also arrive in links, so their shape is checked. */
  @ActionReducer(UseReclamo)
  use(state: TicketSelectionState, { idReclamo, mode }: UseReclamo): TicketSelectionState {
    // `mode` becomes a key of the state, so an unknown name must not get through. An id such as
    // '12', a string, is refused too, because isSafeInteger doesn't convert.
    const isValid = (mode === 'local' || mode === 'global') && Number.isSafeInteger(idReclamo);
    return isValid ? { ...state, [mode]: { idReclamo } } : state;
  }

  @ActionReducer(ClearReclamo)
  clear({ local, global }: TicketSelectionState, { mode = 'both' }: ClearReclamo): TicketSelectionState {
    return { local: mode === 'global' ? local : {}, global: mode === 'local' ? global : {} };
  }
}
