import { Injectable, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { getAuth } from '@vesk-common/session/store-keys';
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
        Object.keys(sessionStorage)
          .filter((key) => key.startsWith(PAGE_RECORD) && !key.startsWith(owner))
          .forEach((key) => sessionStorage.removeItem(key));
      });
  }

  read(page: string): string | null {
    return sessionStorage.getItem(this.owner + page);
  }

  write(page: string, record: string): void {
    try {
      sessionStorage.setItem(this.owner + page, record);
    } catch {
      // Storage that is full costs what a return restores, nothing now.
    }
  }
}
