/** Totals of a group of invoices, in euros. */
export interface TotaleFatture {
  /** The service or the supplier of the group. */
  raggruppamento: string | null;
  totaleFatturato: number;
  totalePagato: number;
  totaleDaPagare: number;
}
