import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, defer, map, take, tap } from 'rxjs';
import { AuthState } from '@vesk-common/session/auth.models';
import { SESSION, oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { forgetCustomer } from '@vesk-common/storage/storage-utils';
import { FK_AuthFeature, getAuth } from '@vesk-common/session/store-keys';
import { readStoredSlice } from '@vesk-common/storage/browser-storage';
import { AuthService } from '../services/auth.service';
import { LinkedPage } from '../services/linked-page.service';

/** Lets signed-in customers through; anybody else gets the login page. */
@Injectable({ providedIn: 'root' })
export class AppAuthGuard {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly authService = inject(AuthService);
  private readonly linkedPage = inject(LinkedPage);

  canActivate(): Observable<boolean> {
    return this.store.select(getAuth).pipe(
      take(1),
      map((auth) => this.authService.isAuthorized(auth)),
      tap((authorized) => authorized || this.sendToLogin()),
    );
  }

  private sendToLogin(): void {
    console.error('not authorized, redirecting to Login...');
    this.forget().subscribe();
    this.linkedPage.keep();
    void this.router.navigateByUrl('/login', { replaceUrl: true });
  }

  /** Another tab may have signed somebody in since this page was opened. */
  private forget(): Observable<void> {
    return oneTabAtATime(
      SESSION,
      defer(() => {
        const latest = readStoredSlice<AuthState>(FK_AuthFeature);
        if (!latest || !this.authService.isAuthorized(latest)) {
          forgetCustomer({ hasExpired: true });
        }
        return EMPTY;
      }),
    );
  }
}
