import { Observable, catchError, throwError } from 'rxjs';
import { LookupBase, LookupService } from '@vesk-common/lookup';
import { UserInfo } from '@vesk-common/auth/auth.models';
import { nothingSent } from '@vesk-common/http/http-utils';

export interface CanaliContattoDialogData {
  /** True saves the choice on the server before the dialog closes. False only returns it. */
  save: boolean;
  dataSet: Pick<UserInfo, 'preferenzeCanaliContatto'>;
  canaliContatto: readonly LookupBase[];
}

export type CanaliContattoDialogResult = Required<Pick<UserInfo, 'preferenzeCanaliContatto'>>;

/** Loads the channels that a consent to marketing needs. Failures count as refusals, because nothing was sent yet. */
export function findCanali(lookup: LookupService): Observable<readonly LookupBase[]> {
  return lookup.getCanaliContatto().pipe(catchError(() => throwError(nothingSent)));
}

/** Names of the chosen channels. `choice` lists their ids, such as "1,3". */
export function namesOfCanali(choice?: string | null, canali: readonly LookupBase[] = []): string[] {
  return (choice ?? '')
    .split(',')
    .flatMap((id) => canali.find((canale) => String(canale.id) === id)?.description ?? []);
}
