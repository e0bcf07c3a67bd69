import { StageAuth } from '@vesk-common/adesione/models/adesione';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneStorageKey } from '../models/storage-keys';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/**
 * An unfinished contract in the storage of this tab. It is stored because phones often reload pages. Each offer has its
 * own, so that a customer can compare offers.
 */
export interface ContractDraft {
  /** The token of its offer. */
  token: string;
  /** Absent until the server has created the stage. */
  stage?: StageAuth;
  /** The step on the screen. Absent until the contract was saved for the first time. */
  step?: number;
  /** The changes since the last save. Removed fields are missing, because the rules of their step remove them again. */
  typed: ContrattoAdesione;
}

/** Member of `history.state` on the pages where the customer has worked on the draft. */
const MARK = 'hasContractDraft';

/** The page's address may have the token in other letter case than the offer. */
const keyOf = (token: string) => `${AdesioneStorageKey.Draft}-${token.toLowerCase()}`;

/** Passwords are not stored: the form asks for them again. */
export function writeDraft(draft: ContractDraft): void {
  const text = JSON.stringify(draft, (name, value) => (/password/i.test(name) ? null : value));
  tabStorage.setItem(keyOf(draft.token), text);
  markPage();
}

/**
 * Called when the app starts on a page to which the customer comes back: after a reload, a step back, or the sign-in
 * that follows the end of a session. The page may have lost its mark, because the router writes `history.state` anew
 * after a link that didn't open.
 */
export function keepDraft(): void {
  if (tabStorage.keys(AdesioneStorageKey.Draft).length) {
    markPage();
  }
}

/** A reload, a step back and the same address opened again keep the mark. Any other link opens a page without it. */
function markPage(): void {
  if (!history.state?.[MARK]) {
    history.replaceState({ ...history.state, [MARK]: true }, '');
  }
}

/**
 * The draft, if the customer has come back to it. When a link opened the page, the draft is deleted, because another
 * person may have opened it.
 */
export function findDraft(token: string): ContractDraft | undefined {
  const draft = tabStorage.read<ContractDraft>(keyOf(token));
  if (draft && history.state?.[MARK]) {
    return draft;
  }
  deleteDraft(token);
  return undefined;
}

export function deleteDraft(token: string): void {
  tabStorage.removeItem(keyOf(token));
}
