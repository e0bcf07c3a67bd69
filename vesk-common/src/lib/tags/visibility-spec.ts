/** A rule on the customer's tags: all of `inc` and none of `exc`, both hexadecimal masks. */
export interface VisibilitySpec {
  inc?: string;
  exc?: string;
}
