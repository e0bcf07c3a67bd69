import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';

/** Settings of the page for the form of a request. */
export interface TicketSettings {
  idMotiviReclamoConfig?: number | null;
  oggettoDefault?: string | null;
  descrizioneDefault?: string | null;
  links?: TicketLinks | null;
  smsText?: string | null;
  /** True if a new request can be saved as a draft. */
  salvaBozzaEnabled?: boolean | null;
  /** HTML above the form. */
  customMessage?: string | null;
}
