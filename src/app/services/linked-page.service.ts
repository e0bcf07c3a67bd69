import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { JwtClearToken } from '@dalo/jwt/jwt.actions';
import { filter } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { withoutHash } from '@vesk-common/auth/store/sign-in';
import { howLoaded } from '@vesk-common/page/page-restored';
import { findLeftPage, forgetLeftPage, keepPage } from '@vesk-common/session/left-page';
import { getAuth } from '@vesk-common/session/store-keys';
import { readLinkSelections } from '@vesk-front/link-actions';
import { HistoryService } from '../navigation/services/history.service';
import { AuthService } from './auth.service';

/** Pages of the navigation tree: the others show nothing that a link could name. */
const NODE_PAGE = /^\/\d/;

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

  private readonly selections = readLinkSelections(this.address);

  constructor() {
    // The server refuses an old session only once the page is there. The link may be for somebody else.
    inject(ScannedActionsSubject)
      .pipe(
        ofAction(JwtClearToken),
        filter(() => this.selections.length > 0),
      )
      .subscribe(() => this.keep());
  }

  /** Until another page has been opened. */
  keep(): void {
    if (NODE_PAGE.test(this.address) && !this.router.lastSuccessfulNavigation()?.previousNavigation) {
      keepPage({ url: withoutHash(this.address), selections: this.selections });
    }
  }

  /** For the start. */
  open(): void {
    const auth = this.store.selectSignal(getAuth)();
    const isAtLogin = this.location.isCurrentPathEqualTo('/login');
    // Another tab has signed in, and this one was loaded again with the form. Who opens the form may want to be somebody else.
    const home = isAtLogin && howLoaded() === 'reload' ? { url: '/', selections: [] } : undefined;
    const left = findLeftPage(auth) ?? home;
    if (left && this.authService.isAuthorized(auth)) {
      forgetLeftPage();
      const { pathname, search } = new URL(left.url, document.baseURI);
      const post = () => left.selections.forEach((selection) => this.store.dispatch(selection));
      const url = pathname === '/login' ? '/' : pathname + search;
      // No step leads back to the form.
      this.history.navigateByUrl(url, { actions: { post } }, isAtLogin);
    }
  }
}
