import { TicketLinks } from '@vesk-front/ticketing/models/reclamo-form.models';

/** What the place around a request sets for it. */
export interface TicketSettings {
  idMotiviReclamoConfig?: number | null;
  oggettoDefault?: string | null;
  descrizioneDefault?: string | null;
  links?: TicketLinks | null;
  smsText?: string | null;
  /** Unless false, a draft can be saved. */
  salvaBozzaEnabled?: boolean | null;
  /** HTML above the form. */
  customMessage?: string | null;
}
