import { CardStatusFlags, Fattura } from '../../models/fattura';
import { PaymentType } from '../../models/payment-type';

/** The payment that an invoice's button starts. */
interface PaymentOffer {
  label: string;
  cssClass: string;
  /** Undefined when the customer first has to say whether the card may be stored. */
  paymentType?: PaymentType;
  /** True when a stored card can be replaced or removed. */
  hasCard: boolean;
}

export function paymentOffer(
  { creditCard, cardStatusMask }: Pick<Fattura, 'creditCard' | 'cardStatusMask'>,
  isOneClickEnabled: boolean,
): PaymentOffer {
  const { Disabled, Expired, Staging } = CardStatusFlags;
  const mask = cardStatusMask ?? 0;
  if (isOneClickEnabled && creditCard && !(mask & (Disabled | Staging))) {
    return mask & Expired
      ? {
          label: 'Aggiorna carta',
          cssClass: 'payment-button-cardrenewal',
          paymentType: PaymentType.CardRenewal,
          hasCard: true,
        }
      : {
          label: 'Paga 1-Click',
          cssClass: 'payment-button-oneclick',
          paymentType: PaymentType.RecurringPayment,
          hasCard: true,
        };
  }
  return {
    label: 'Paga',
    cssClass: 'payment-button-firstpayment',
    paymentType: isOneClickEnabled ? undefined : PaymentType.OneOff,
    hasCard: false,
  };
}
