import { Action } from '@ngrx/store';
import { readLinkPayload } from '@vesk-common/page/link-payload';
import { pageLoadType } from '@vesk-common/page/page-restored';
import { Serializr } from '@vesk-common/page/serializr';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { SELECTED_BY_ADDRESS } from '@vesk-common/storage/storage-utils';

/** Actions that select something to show, with the members that a link may contain. */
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
 * The actions that a link may contain, with their members: only ids and tokens. Other actions and members are ignored,
 * because anybody can write a link.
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
 * False when a reload or a step back repeats a selection that the address made for another customer record. Actions
 * that select nothing apply to every record.
 */
export function isForRecord(action: Action, idAnagrafica?: number): boolean {
  if (!SELECTIONS.has(action.type)) {
    return true;
  }
  const key = SELECTED_BY_ADDRESS + JSON.stringify(action);
  const owner = pageLoadType() === 'navigate' ? null : tabStorage.getItem(key);
  if (!owner && idAnagrafica) {
    tabStorage.setItem(key, String(idAnagrafica));
  }
  return !owner || owner === String(idAnagrafica);
}

/** Reads only selections. They can be stored until the customer has signed in, because they contain no token. */
export function readLinkSelections(hash: string): Action[] {
  return readLinkActions(hash).filter(({ type }) => SELECTIONS.has(type));
}
