/** A bank account that pays the customer's bills by direct debit. Lists have the properties that they asked for. */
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
  /** Who signed the mandate. */
  nomeReferente?: string | null;
  cognomeReferente?: string | null;
  codiceFiscaleReferente?: string | null;
  mandato?: string | null;
  mandatoValidoDal?: Date | null;
  mandatoValidoAl?: Date | null;
  nomeFornitore?: string | null;
  ragSocAnagrafica?: string | null;
  /** How far the bank has got with the mandate, as the customer reads it. */
  statoAllineamento?: string | null;
}
