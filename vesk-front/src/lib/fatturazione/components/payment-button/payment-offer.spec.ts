/*
 * Checks which label, payment type and card flag `paymentOffer` derives from the stored card, its
 * status mask and the 1-click module.
 */
import { PaymentType } from '../../models/payment-type';
import { paymentOffer } from './payment-offer';

describe('the payment button of an invoice', () => {
  // State 3 is 1 + 2, disabled and expired: the disabled bit wins, so no renewal is offered. A
  // null state behaves like 0.
  it.each<[string | null, number | null, boolean, string, PaymentType | undefined, boolean]>([
    ['**** 4242', null, true, 'Paga 1-Click', PaymentType.RecurringPayment, true],
    ['**** 4242', 0, true, 'Paga 1-Click', PaymentType.RecurringPayment, true],
    ['**** 4242', 2, true, 'Aggiorna carta', PaymentType.CardRenewal, true],
    ['**** 4242', 3, true, 'Paga', undefined, false],
    ['**** 4242', 4, true, 'Paga', undefined, false],
    ['**** 4242', 0, false, 'Paga', PaymentType.OneOff, false],
    [null, 0, true, 'Paga', undefined, false],
  ])('with the card %s in state %s (1-click %s): %s', (creditCard, cardStatusMask, on, ...expected) => {
    // `expected` collects the last three columns of a row, in the order label, payment type, card
    // flag.
    const { label, paymentType, hasCard } = paymentOffer({ creditCard, cardStatusMask }, on);
    expect([label, paymentType, hasCard]).toEqual(expected);
  });
});
