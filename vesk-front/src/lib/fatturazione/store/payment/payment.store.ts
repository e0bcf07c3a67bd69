/*
 * Records how a payment ended. Each outcome builds the whole state anew instead of merging it, so
 * that no message or code of an earlier payment remains.
 */
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import { PaymentFailure, PaymentReset, PaymentSuccess } from './payment.actions';
import { PaymentState } from './payment.models';

const NO_OUTCOME: PaymentState = {
  paymentSuccess: null,
  errorMessage: null,
  transactionCode: null,
  rawData: null,
};

@StateStore<PaymentState>(NO_OUTCOME)
export class PaymentStore {
  @ActionReducer(PaymentSuccess)
  success(_state: PaymentState, { transactionCode = null, rawData = null }: PaymentSuccess): PaymentState {
    // Values left out of the action become null, never undefined.
    return { paymentSuccess: true, errorMessage: null, transactionCode, rawData };
  }

  @ActionReducer(PaymentFailure)
  failure(
    _state: PaymentState,
    { errorMessage, transactionCode = null, rawData = null }: PaymentFailure,
  ): PaymentState {
    return { paymentSuccess: false, errorMessage, transactionCode, rawData };
  }

  @ActionReducer(PaymentReset)
  reset(): PaymentState {
    // The same object each time, so a second reset in a row changes nothing.
    return NO_OUTCOME;
  }
}
