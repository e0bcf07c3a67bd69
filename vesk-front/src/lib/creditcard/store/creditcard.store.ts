/*
 * Holds the id of the selected card, null at the start. Selecting a card replaces it.
 */
import { ActionReducer, SelectionStore } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearCreditcard, UseCreditcard } from './creditcard.actions';
import { CreditcardState } from './creditcard.models';

@SelectionStore<CreditcardState>({ selectedIdCreditcard: null })
export class CreditcardStore {
  /**
   * A logout clears the selection too, so that the next user doesn't start with this one's card.
   */
  @ActionReducer<ClearCreditcard | Logout>(ClearCreditcard, Logout)
  clear(state: CreditcardState): CreditcardState {
    return { ...state, selectedIdCreditcard: null };
  }

  @ActionReducer(UseCreditcard)
  use(state: CreditcardState, { idCreditcard }: UseCreditcard): CreditcardState {
    return { ...state, selectedIdCreditcard: idCreditcard };
  }
}
