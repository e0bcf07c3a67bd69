/** Which invoices a request may be about. */
export enum FattureStatoPagamento {
  Pagato = 1,
  NonPagato = 2,
  Entrambe = 3,
}
