import { StageAuth } from '@vesk-common/adesione/models/adesione';
import { pageLoadType } from '@vesk-common/page/page-restored';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneStorageKey } from '../models/storage-keys';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** An unfinished contract in the storage of this tab. It is stored because phones often reload pages. */
export interface ContractDraft {
  /** The token of its offer. */
  token: string;
  /** Absent until the server has created the stage. */
  stage?: StageAuth;
  /** The step on the screen. Absent until the contract was saved for the first time. */
  step?: number;
  /** The changes since the last save. Removed fields are null. */
  typed: ContrattoAdesione;
}

/** Passwords are not stored: the form asks for them again. */
export function writeDraft(draft: ContractDraft): void {
  const text = JSON.stringify(draft, (name, value) => (/password/i.test(name) ? null : value));
  tabStorage.setItem(AdesioneStorageKey.Draft, text);
}

/** The draft after a reload or a step back. A link deletes it, because another person may have opened it. */
export function findDraft(token: string): ContractDraft | undefined {
  const draft = tabStorage.read<ContractDraft>(AdesioneStorageKey.Draft);
  if (draft?.token === token && pageLoadType() !== 'navigate') {
    return draft;
  }
  deleteDraft();
  return undefined;
}

export function deleteDraft(): void {
  tabStorage.removeItem(AdesioneStorageKey.Draft);
}
