import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, map, take, tap } from 'rxjs';
import { forgetCustomer } from '@vesk-common/storage/storage-utils';
import { getAuth } from '@vesk-common/session/store-keys';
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
    forgetCustomer({ hasExpired: true });
    this.linkedPage.keep();
    void this.router.navigateByUrl('/login', { replaceUrl: true });
  }
}
