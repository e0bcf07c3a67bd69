/** The retailer's own account, to which customers transfer money. */
export interface SupplierBankAccount {
  /**
   * The one required field. The others can be missing as well as null, so code that reads them has
   * to handle both.
   */
  idbancaFornitore: number;
  idfornitore?: number | null;
  predefinita?: boolean | null;
  abi?: string | null;
  cab?: string | null;
  cin?: string | null;
  cc?: string | null;
  ibanprefix?: string | null;
  iban?: string | null;
  abides?: string | null;
  cabdes?: string | null;
  cabind?: string | null;
  codDomiciliazione?: string | null;
  /**
   * Can be text as well as a Date, so check which it is before calling a Date method.
   */
  datpmo?: Date | string | null;
  bancaIncassoRid?: string | null;
  tipoIncassoRid?: string | null;
  bancaIncassoMav?: string | null;
  cceffettiSbf?: string | null;
  ccp?: string | null;
  swift?: string | null;
  bancaCartaCredito?: string | null;
  idnazione?: number | null;
  bancaRifSeda?: string | null;
}
