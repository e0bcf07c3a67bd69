import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { ActivatedRouteSnapshot, Router, RouterStateSnapshot } from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, map, take, tap } from 'rxjs';
import { keepReturnPage, withoutHash } from '@vesk-common/auth/return-page';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { forgetCustomer } from '@vesk-common/storage/storage-utils';
import { readLinkSelections } from '@vesk-front/link-actions';
import { AuthService } from '../services/auth.service';

/** Lets signed-in customers through. For others it deletes what an ended session has stored, and opens the login page. */
@Injectable({ providedIn: 'root' })
export class AppAuthGuard {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly authService = inject(AuthService);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Observable<boolean> {
    return this.store.select(getAuth).pipe(
      take(1),
      map((auth) => this.authService.isAuthorized(auth)),
      tap((authorized) => authorized || this.sendToLogin(url)),
    );
  }

  private sendToLogin(url: string): void {
    console.error('not authorized, redirecting to Login...');
    forgetCustomer({ hasExpired: true });
    // Only a page that a link has opened is kept. It has no state yet, unlike a page after a reload or a step back.
    // The home page is never kept, because a provider's sign-out opens it: it would replace the page where the session
    // ended.
    if (!this.location.getState() && url !== '/') {
      keepReturnPage({ url: withoutHash(url), selections: readLinkSelections(url) });
    }
    void this.router.navigateByUrl('/login', { replaceUrl: true });
  }
}
