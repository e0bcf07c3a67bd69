import {
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoDocumentiLog } from '@vesk-common/ticketing/models/reclamo';

/** Where somebody goes on once a request is sent. */
export interface TicketLinks {
  storicoReclami?: string | null;
  /** The page of one request. Links to it carry the selection. */
  baseSingoloReclamo?: string | null;
}

/** What the place around a request form knows of the request and its type. */
export interface ReclamoFormConfig {
  motiviReclamoConfigResource: MotiviReclamoConfigResource;
  /** The form asks for it when it isn't here. */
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

/** The text before a one-time code where the place around a form brings none. */
export const DEFAULT_SMS_TEXT = 'Codice di sicurezza: ';

/** How wide the dialog of a request is: with the form, and with the outcome in its place. */
export const DIALOG_BASE_WIDTH = '800px';
export const DIALOG_FEEDBACK_WIDTH = '300px';

export const REQUEST_DIALOG = {
  // It fills a phone.
  panelClass: 'dalo-full-width-dialog',
  width: DIALOG_BASE_WIDTH,
  maxWidth: '100vw',
  minHeight: '300px',
  // What was typed must not go with a tap beside the dialog.
  disableClose: true,
  autoFocus: false,
};
