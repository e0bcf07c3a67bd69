import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { ClearFornitura, UseFornitura } from './fornitura.actions';
import { FornituraState } from './fornitura.models';

@SelectionStore<FornituraState>({ local: {}, global: {} })
export class FornituraStore {
  /** Selections also arrive in links, so their shape is checked. */
  @ActionReducer(UseFornitura)
  use(state: FornituraState, { fornitura, mode }: UseFornitura): FornituraState {
    const valid =
      (mode === 'local' || mode === 'global') && typeof fornitura === 'object' && fornitura !== null;
    if (!valid) {
      return state;
    }
    const { description, ...rest } = fornitura;
    return { ...state, [mode]: typeof description === 'string' ? fornitura : rest };
  }

  @ActionReducer(ClearFornitura)
  clear(state: FornituraState, { mode = 'both' }: ClearFornitura): FornituraState {
    switch (mode) {
      case 'both':
        return { local: {}, global: {} };
      case 'local':
      case 'global':
        return { ...state, [mode]: {} };
      default:
        return state;
    }
  }
}
