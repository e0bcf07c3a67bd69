import { LookupBase } from '@vesk-common/lookup';
import { UserInfo } from '@vesk-common/session/auth.models';

/** What the dialog of the contact channels is opened with. */
export interface CanaliContattoDialogData {
  /** Keep the choice on the server before closing. Without it the choice is only handed back. */
  save: boolean;
  dataSet: Pick<UserInfo, 'preferenzeCanaliContatto'>;
  canaliContatto: readonly LookupBase[];
}

/** What it closes with, unless nothing was changed. */
export type CanaliContattoDialogResult = Required<Pick<UserInfo, 'preferenzeCanaliContatto'>>;

/** The names of the channels of a choice such as "1,3", in its order. */
export function namesOfCanali(choice?: string | null, canali: readonly LookupBase[] = []): string[] {
  return (choice ?? '')
    .split(',')
    .flatMap((id) => canali.find((canale) => String(canale.id) === id)?.description ?? []);
}
