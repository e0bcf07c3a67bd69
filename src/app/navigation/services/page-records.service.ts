import { Injectable, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/store-keys';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { PAGE_RECORD } from '@vesk-common/storage/storage-utils';

const getOwner = createSelector(
  getAuth,
  ({ user, anagrafica }) => `${PAGE_RECORD}${user?.idContatto}-${anagrafica?.idAnagrafica}-`,
);

/**
 * The records of the history's pages, where a reload finds them. They hold addresses and belong to one customer
 * record: they go when somebody signs out or acts for another.
 */
@Injectable({ providedIn: 'root' })
export class PageRecords {
  private owner = '';

  constructor() {
    inject(Store)
      .select(getOwner)
      .subscribe((owner) => {
        this.owner = owner;
        tabStorage
          .keys(PAGE_RECORD)
          .filter((key) => !key.startsWith(owner))
          .forEach((key) => tabStorage.removeItem(key));
      });
  }

  read(page: string): string | null {
    return tabStorage.getItem(this.owner + page);
  }

  write(page: string, record: string): void {
    tabStorage.setItem(this.owner + page, record);
  }
}
