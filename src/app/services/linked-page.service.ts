import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Action, ScannedActionsSubject, Store } from '@ngrx/store';
import { JwtClearToken } from '@dalo/jwt/jwt.actions';
import { ofAction } from '@dalo/store/store-class';
import { getAuth } from '@vesk-common/session/store-keys';
import { readLinkSelections } from '@vesk-front/link-actions';
import { HistoryService } from '../navigation/services/history.service';
import { AuthService } from './auth.service';

const KEY = 'vesk-linked-page';

/** Pages of the navigation tree: the others show nothing that a link could name. */
const NODE_PAGE = /^\/\d/;

interface Kept {
  url: string;
  selections: Action[];
}

/**
 * The page that a link opened, for when it can't be shown yet: somebody must sign in first, and that starts the
 * app anew at its home page. Of what the link carries only selections are kept, never tokens.
 */
@Injectable({ providedIn: 'root' })
export class LinkedPage {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly location = inject(Location);
  private readonly history = inject(HistoryService);
  private readonly authService = inject(AuthService);

  /** A page that was reloaded or returned to has a state. */
  private readonly address = this.location.getState() ? '' : this.location.path(true);

  constructor() {
    // The server refuses an old session only once the page is there. Then local storage has been emptied.
    inject(ScannedActionsSubject)
      .pipe(ofAction(JwtClearToken))
      .subscribe(() => this.keep());
  }

  /** Until another page has been opened. */
  keep(): void {
    if (NODE_PAGE.test(this.address) && !this.router.lastSuccessfulNavigation()?.previousNavigation) {
      const [url] = this.address.split('#', 1);
      const selections = readLinkSelections(this.address.slice(url.length));
      localStorage.setItem(KEY, JSON.stringify({ url, selections } satisfies Kept));
    }
  }

  /** For the start. */
  open(): void {
    const kept = localStorage.getItem(KEY);
    if (kept && this.authService.isAuthorized(this.store.selectSignal(getAuth)())) {
      localStorage.removeItem(KEY);
      const { url, selections }: Kept = JSON.parse(kept);
      const post = () => selections.forEach((selection) => this.store.dispatch(selection));
      this.history.navigateByUrl(url, { actions: { post } });
    }
  }
}
