import { HttpErrorResponse } from '@angular/common/http';
import { Observable, catchError, throwError } from 'rxjs';
import { LookupBase, LookupService } from '@vesk-common/lookup';
import { UserInfo } from '@vesk-common/auth/auth.models';

/** What the dialog of the contact channels is opened with. */
export interface CanaliContattoDialogData {
  /** Keep the choice on the server before closing. Without it the choice is only handed back. */
  save: boolean;
  dataSet: Pick<UserInfo, 'preferenzeCanaliContatto'>;
  canaliContatto: readonly LookupBase[];
}

/** What it closes with, unless nothing was changed. */
export type CanaliContattoDialogResult = Required<Pick<UserInfo, 'preferenzeCanaliContatto'>>;

/** A yes to offers means nothing without them. Where they can't be had, nothing has been sent. */
export function findCanali(lookup: LookupService): Observable<readonly LookupBase[]> {
  const nothingSent = () => new HttpErrorResponse({ status: 400 });
  return lookup.getCanaliContatto().pipe(catchError(() => throwError(nothingSent)));
}

/** The names of the channels of a choice such as "1,3", in its order. */
export function namesOfCanali(choice?: string | null, canali: readonly LookupBase[] = []): string[] {
  return (choice ?? '')
    .split(',')
    .flatMap((id) => canali.find((canale) => String(canale.id) === id)?.description ?? []);
}
