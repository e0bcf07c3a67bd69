import {
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoDocumentiLog } from '@vesk-common/ticketing/models/reclamo';

/** Links that the customer sees after a request is sent. */
export interface TicketLinks {
  storicoReclami?: string | null;
  /** The page of one request. Links to it carry the selection. */
  baseSingoloReclamo?: string | null;
}

/** What a dialog or page hands to the request form. */
export interface ReclamoFormConfig {
  motiviReclamoConfigResource: MotiviReclamoConfigResource;
  /** The form loads it if it is absent. */
  motivoReclamo?: MotivoReclamoDefinition | null;
  motiviReclamoDocumentiLog?: MotiviReclamoDocumentiLog[] | null;
  oggettoDefault?: string | null;
  descrizioneDefault?: string | null;
  links?: TicketLinks | null;
  smsText?: string | null;
  /** Unless false, a draft can be saved. */
  salvaBozzaEnabled?: boolean | null;
  /** HTML above the form. */
  customMessage?: string | null;
}

export enum ReclamoFormState {
  insert,
  update,
  success,
  error,
  saving,
  view,
}

/** The text before a one-time code if the page sets none. */
export const DEFAULT_SMS_TEXT = 'Codice di sicurezza: ';

/** Widths of the request dialog: with the form, and with the outcome in its place. */
export const DIALOG_BASE_WIDTH = '800px';
export const DIALOG_FEEDBACK_WIDTH = '300px';

export const REQUEST_DIALOG = {
  // On a phone the dialog fills the screen.
  panelClass: 'dalo-full-width-dialog',
  width: DIALOG_BASE_WIDTH,
  maxWidth: '100vw',
  minHeight: 'min(300px, 100vh - 32px)',
  // A tap beside the dialog must not close it, because the customer would lose the form.
  disableClose: true,
  autoFocus: false,
};
