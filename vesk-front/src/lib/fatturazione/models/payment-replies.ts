/** Where a payment goes on. Without either field there is nothing to pay with: a payment is under way. */
export interface CheckoutRedirect {
  /** The gateway's page. */
  checkoutUrl?: string | null;
  /** Fields to post to that page or, without one, the session of a hosted checkout. */
  postData?: Record<string, string> | null;
}

export interface CardRegistrationRedirect {
  creditCardRegistrationUrl: string;
  /** Fields to post to that page. */
  postData?: Record<string, string> | null;
}

/** How the gateway sent the customer back; an empty record when it didn't. */
export interface PaymentUrlResult {
  transactionCode?: string | null;
  isPaid?: boolean;
}
