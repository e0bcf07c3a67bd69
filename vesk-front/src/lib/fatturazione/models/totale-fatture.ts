/** What a group of invoices adds up to, in euro. */
export interface TotaleFatture {
  /** A service, a supplier or everything. */
  raggruppamento: string | null;
  totaleFatturato: number;
  totalePagato: number;
  totaleDaPagare: number;
}
