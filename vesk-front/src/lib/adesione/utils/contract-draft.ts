import { StageAuth } from '@vesk-common/adesione/models/adesione';
import { howLoaded } from '@vesk-common/page/page-restored';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneStorageKey } from '../models/storage-keys';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** What this tab keeps of a contract that isn't finished, because phones load pages anew. */
export interface ContractDraft {
  /** The token of its offer. */
  token: string;
  /** Absent until the server has given the contract a place. */
  stage?: StageAuth;
  /** The step on the screen. Absent until the contract was saved for the first time. */
  step?: number;
  /** What was entered since the last save. Fields that were taken away are null. */
  typed: ContrattoAdesione;
}

/** Passwords are not stored: the form asks for them again. */
export function keepDraft(draft: ContractDraft): void {
  const text = JSON.stringify(draft, (name, value) => (/password/i.test(name) ? null : value));
  tabStorage.setItem(AdesioneStorageKey.Draft, text);
}

/**
 * The draft for the offer in the page's address, after a reload or a step back. Whoever opens a link to the offer begins
 * anew, because that may be another person: then the draft is deleted.
 */
export function findDraft(token: string): ContractDraft | undefined {
  const draft = tabStorage.read<ContractDraft>(AdesioneStorageKey.Draft);
  if (draft?.token === token && howLoaded() !== 'navigate') {
    return draft;
  }
  forgetDraft();
  return undefined;
}

export function forgetDraft(): void {
  tabStorage.removeItem(AdesioneStorageKey.Draft);
}
