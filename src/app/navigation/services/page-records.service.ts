import { Injectable, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { PAGE_RECORD } from '@vesk-common/storage/storage-utils';

const getKeyPrefix = createSelector(
  getAuth,
  ({ user, anagrafica }) => `${PAGE_RECORD}${user?.idContatto}-${anagrafica?.idAnagrafica}-`,
);

/**
 * Stores the records of `HistoryService`, so that they outlast a reload. A sign-out or a change of customer record
 * deletes them, because they contain addresses of the customer's supplies.
 */
@Injectable({ providedIn: 'root' })
export class PageRecords {
  private keyPrefix = '';

  constructor() {
    inject(Store)
      .select(getKeyPrefix)
      .subscribe((keyPrefix) => {
        this.keyPrefix = keyPrefix;
        tabStorage
          .keys(PAGE_RECORD)
          .filter((key) => !key.startsWith(keyPrefix))
          .forEach((key) => tabStorage.removeItem(key));
      });
  }

  read(page: string): string | null {
    return tabStorage.getItem(this.keyPrefix + page);
  }

  write(page: string, record: string): void {
    tabStorage.setItem(this.keyPrefix + page, record);
  }
}
