/** What the form of a request holds. */
export interface TicketFormValue {
  oggetto: string;
  descrizione: string;
  /** Ids of the sites that it is about. */
  sedi?: number[] | null;
  /** Or of the invoices. */
  fatture?: number[] | null;
  /** The fields that its type adds, or those of its own form. */
  aidFields?: Record<string, unknown> | null;
  specializedForm?: Record<string, unknown> | null;
}
