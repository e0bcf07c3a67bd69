import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, of } from 'rxjs';
import { ensureLoaded } from '@vesk-common/utils/operators';
import { loadNavTree } from '../store/navigation.actions';
import { getNavigationState } from '../store/navigation.store';

/** Lets a page through once the navigation tree is in the store. */
@Injectable({ providedIn: 'root' })
export class NavigationGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return ensureLoaded(this.store.select(getNavigationState), () => this.store.dispatch(loadNavTree())).pipe(
      catchError(() => of(false)),
    );
  }
}
