import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { clearSides, useSide } from '../../selection-sides';
import { ClearFornitura, UseFornitura } from './fornitura.actions';
import { FornituraState } from './fornitura.models';

@SelectionStore<FornituraState>({ local: {}, global: {} })
export class FornituraStore {
  @ActionReducer(UseFornitura)
  use(state: FornituraState, { fornitura, mode }: UseFornitura): FornituraState {
    const isReadable = ['string', 'undefined'].includes(typeof fornitura?.description);
    return useSide(state, mode, isReadable ? fornitura : { ...fornitura, description: undefined });
  }

  @ActionReducer(ClearFornitura)
  clear(state: FornituraState, { mode }: ClearFornitura): FornituraState {
    return clearSides(state, mode);
  }
}
