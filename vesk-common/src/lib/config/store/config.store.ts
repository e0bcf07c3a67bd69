import { ActionReducer, StateStore } from '@dalo/store/store-class';
import { LoadConfig, LoadConfigFail, LoadConfigSuccess } from './config.actions';
import { ConfigState } from './config.models';

export const STORE_CONFIG = 'config';

@StateStore<ConfigState>({ loading: false, loaded: false })
export class ConfigStore {
  @ActionReducer(LoadConfig)
  config(state: ConfigState): ConfigState {
    return { ...state, loading: true };
  }

  @ActionReducer(LoadConfigSuccess)
  configSuccess(_state: ConfigState, { configKeys }: LoadConfigSuccess): ConfigState {
    return { loaded: true, loading: false, config: configKeys };
  }

  @ActionReducer(LoadConfigFail)
  configFailure(_state: ConfigState, { payload }: LoadConfigFail): ConfigState {
    return { loaded: false, loading: false, errors: payload };
  }
}
