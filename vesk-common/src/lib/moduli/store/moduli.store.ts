/*
 * Keeps the load state of the modules: a load sets `loading`, then success or failure replaces the
 * whole state.
 */
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import { LoadModuli, LoadModuliFail, LoadModuliSuccess } from './moduli.actions';
import { ModuliState } from './moduli.models';

export const STORE_MODULI = 'moduli';

@StateStore<ModuliState>({ loading: false, loaded: false })
export class ModuliStore {
  @ActionReducer(LoadModuli)
  moduli(state: ModuliState): ModuliState {
    // The spread keeps modules that are already known usable during a reload.
    return { ...state, loading: true };
  }

  @ActionReducer(LoadModuliSuccess)
  moduliSuccess(_state: ModuliState, { moduliKeys }: LoadModuliSuccess): ModuliState {
    return { loaded: true, loading: false, moduli: moduliKeys };
  }

  @ActionReducer(LoadModuliFail)
  moduliFailure(_state: ModuliState, { payload }: LoadModuliFail): ModuliState {
    // Modules from an earlier load are dropped here.
    return { loaded: false, loading: false, errors: payload };
  }
}
