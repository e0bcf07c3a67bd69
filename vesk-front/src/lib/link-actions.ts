import { Action } from '@ngrx/store';
import { readLinkPayload } from '@vesk-common/page/link-payload';
import { howLoaded } from '@vesk-common/page/page-restored';
import { Serializr } from '@vesk-common/page/serializr';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { SELECTED_BY_ADDRESS } from '@vesk-common/storage/storage-utils';

/** What a page can show that a link names, and the members that name it. */
const SELECTIONS = new Map<string, readonly string[]>([
  ['[Ticketing] Use', ['idReclamo', 'mode']],
  ['[Fornitura] Use', ['fornitura', 'idSede', 'idRigaContratto', 'mode']],
  ['[Banche] Use', ['idBanca']],
  ['[Creditcard] Use', ['idCreditcard']],
  ['[Fatture] Use', ['idFattura', 'idCausaliMovimento']],
  ['[DichiarazioneIva] Use', ['dichiarazioneiva', 'iddichiarazione', 'idanagrafica', 'mode']],
  ['[Contatti] Use', ['idContatto', 'userOrigin']],
]);

/**
 * What a link may do in the app, and the members that it may bring: ids and tokens. Links come from anywhere, so what
 * a screen says comes from the server. Anything else is skipped.
 */
export const LinkActionTypes = new Map<string, readonly string[]>([
  ...SELECTIONS,
  ['[OAuth] set OAuthConfigId', ['oAuthConfigId']],
  ['[OAuth] login with config id', ['oAuthConfigId']],
  ['[auth] SharedLogin', ['token']],
  ['[auth] Impersonate', ['token', 'fingerprint']],
  ['[MailValidate] Check Token', ['token', 'systemUserId']],
  ['[MailValidate] Check Token Amministratore Condominio', ['token', 'systemUserId']],
  ['[PasswordRecovery] Check Token', ['token', 'systemUserId']],
  ['[DownloadInvoices] Download invoices bulk zip async', ['permissionToken', 'idAnagrafica', 'expiresDate']],
  ['[ZELK] Valid Email', ['token', 'authToken']],
  ['[ZELK] Confirm Contract', ['token', 'authToken']],
  ['[ZELK] Contract Recovery Request', ['token', 'authToken']],
]);

export function readLinkActions(hash: string): Action[] {
  return readLinkPayload(hash).flatMap((action) => {
    const members = LinkActionTypes.get((action as Action | null)?.type ?? '');
    return members ? (Serializr.fromJson<Action>(JSON.stringify(action, ['type', ...members])) ?? []) : [];
  });
}

/**
 * Whether an address may do something for this customer record. What it selects belongs to the record for which the tab
 * has opened it: a reload, or a step back, selects nothing for another one.
 */
export function isForRecord(action: Action, idAnagrafica?: number): boolean {
  if (!SELECTIONS.has(action.type)) {
    return true;
  }
  const key = SELECTED_BY_ADDRESS + JSON.stringify(action);
  const owner = howLoaded() === 'navigate' ? null : tabStorage.getItem(key);
  if (!owner && idAnagrafica) {
    tabStorage.setItem(key, String(idAnagrafica));
  }
  return !owner || owner === String(idAnagrafica);
}

/** Those that only select: they hold no token, and can wait until the customer has signed in. */
export function readLinkSelections(hash: string): Action[] {
  return readLinkActions(hash).filter(({ type }) => SELECTIONS.has(type));
}
