import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';

/** What the place around a request sets for it. */
export interface TicketSettings {
  idMotiviReclamoConfig?: number | null;
  oggettoDefault?: string | null;
  descrizioneDefault?: string | null;
  links?: TicketLinks | null;
  smsText?: string | null;
  /** A new request can be kept as a draft. */
  salvaBozzaEnabled?: boolean | null;
  /** HTML above the form. */
  customMessage?: string | null;
}
