/** How the customer reaches the gateway. Both fields are missing when a payment is already in progress. */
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

/** The outcome of a payment in the page's address. It is empty when the customer doesn't come from the gateway. */
export interface PaymentUrlResult {
  transactionCode?: string | null;
  isPaid?: boolean;
}
