/** A bank account that pays the customer's bills by direct debit. */
export interface BankMandate {
  idbanca: number;
  codicePaese?: string | null;
  abi?: string | null;
  cab?: string | null;
  cc?: string | null;
  cin?: string | null;
  cineur?: string | null;
  iban?: string | null;
  ibanprefix?: string | null;
  idabicab?: string | null;
  /** Bank and branch. */
  descrizioneAbi?: string | null;
  descrizioneCab?: string | null;
  descrizioneTipoCodiceRid?: string | null;
  dataInserimento?: Date | null;
  codDomiciliazione?: string | null;
  /** The person who signed the mandate. */
  nomeReferente?: string | null;
  cognomeReferente?: string | null;
  codiceFiscaleReferente?: string | null;
  mandato?: string | null;
  mandatoValidoDal?: Date | null;
  mandatoValidoAl?: Date | null;
  nomeFornitore?: string | null;
  ragSocAnagrafica?: string | null;
  /** The state of the mandate at the bank, as a text for the customer. */
  statoAllineamento?: string | null;
}
