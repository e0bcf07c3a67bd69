import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { fromEvent, merge } from 'rxjs';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$ } from '@vesk-common/page/page-restored';
import { AuthState } from '@vesk-common/auth/auth.models';
import { FK_AuthFeature, getAuth } from '@vesk-common/auth/session-selectors';
import { readStoredSlice, storageWrites, tabStorage } from '@vesk-common/storage/browser-storage';
import { TAB_OWNER, clearSessionStorage } from '@vesk-common/storage/storage-utils';

/** Elements with a customer's input. A page that the browser restores with one of them loads anew. */
const PRIVATE_ELEMENTS = 'zel-login, [zel-login], zel-login-modal, [zel-login-modal], mat-dialog-container';

const identityOf = (auth?: AuthState) => `${auth?.user?.idContatto}/${auth?.anagrafica?.idAnagrafica}`;

/**
 * Loads the page anew when another tab has signed in or out, or has changed the customer record. Called at the start of
 * each page.
 */
export function followStoredSession(): void {
  const page = inject(PageLocation);
  const auth = inject(Store).selectSignal(getAuth);
  claimTab();
  merge(fromEvent(window, 'storage'), pageRestored$)
    .pipe(takeUntilDestroyed())
    .subscribe(({ type }) => {
      const own = auth();
      const stored = readStoredSlice<AuthState>(FK_AuthFeature);
      if (identityOf(stored) !== identityOf(own)) {
        if (own.user && own.user.idContatto !== (stored?.user?.idContatto ?? stored?.expiredUser)) {
          clearSessionStorage();
        }
        storageWrites.areStopped = true;
        page.renew();
      } else if (type === 'pageshow' && document.querySelector(PRIVATE_ELEMENTS)) {
        page.renew();
      }
    });
}

/**
 * Empties the tab's storage if it holds data of another user, or of a user who has signed out. A tab gets no `storage`
 * event while it is suspended or closed.
 */
function claimTab(): void {
  const { user, expiredUser } = readStoredSlice<AuthState>(FK_AuthFeature) ?? {};
  const owner = tabStorage.getItem(TAB_OWNER);
  if (owner && owner !== String(user?.idContatto ?? expiredUser)) {
    clearSessionStorage();
  }
  if (user) {
    tabStorage.setItem(TAB_OWNER, String(user.idContatto));
  }
}
