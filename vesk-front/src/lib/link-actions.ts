import { Action } from '@ngrx/store';
import { readLinkPayload } from '@vesk-common/utils/link-payload';

/** What a page can show that a link names. */
const SELECTIONS: readonly string[] = [
  '[Ticketing] Use',
  '[Fornitura] Use',
  '[Banche] Use',
  '[Creditcard] Use',
  '[Fatture] Use',
  '[DichiarazioneIva] Use',
  '[Contatti] Use',
];

/** What a link may do in the app. Anything else in it is skipped: links come from anywhere. */
export const LinkActionTypes: readonly string[] = [
  ...SELECTIONS,
  '[OAuth] set OAuthConfigId',
  '[OAuth] login with config id',
  '[auth] SharedLogin',
  '[auth] Impersonate',
  '[MailValidate] Check Token',
  '[MailValidate] Check Token Amministratore Condominio',
  '[PasswordRecovery] Check Token',
  '[DownloadInvoices] Download invoices bulk zip async',
  '[ZELK] Valid Email',
  '[ZELK] Confirm Contract',
  '[ZELK] Contract Recovery Request',
];

export function readLinkActions(hash: string): Action[] {
  return readLinkPayload(hash).filter(isLinkAction);
}

/** Those that only select: they hold no token, and can wait until the customer has signed in. */
export function readLinkSelections(hash: string): Action[] {
  return readLinkActions(hash).filter(({ type }) => SELECTIONS.includes(type));
}

function isLinkAction(element: unknown): element is Action {
  return LinkActionTypes.includes((element as Action | null)?.type ?? '');
}
