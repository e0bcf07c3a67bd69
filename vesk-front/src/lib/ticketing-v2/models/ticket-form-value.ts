export interface TicketFormValue {
  oggetto: string;
  descrizione: string;
  /** Ids of the sites that the request is about. */
  sedi?: number[] | null;
  /** Ids of the invoices that the request is about. */
  fatture?: number[] | null;
  /** The extra fields of the type. An automated type has `specializedForm` instead. */
  aidFields?: Record<string, unknown> | null;
  specializedForm?: Record<string, unknown> | null;
}
