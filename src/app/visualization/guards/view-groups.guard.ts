import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, of } from 'rxjs';
import { ensureLoaded } from '@vesk-common/utils/operators';
import { loadViewGroups } from '../store/view-groups.actions';
import { getViewGroupsState } from '../store/visualization.store';

/** Lets a page through once the groups of views are in the store. */
@Injectable({ providedIn: 'root' })
export class ViewGroupsGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return ensureLoaded(this.store.select(getViewGroupsState), () =>
      this.store.dispatch(loadViewGroups()),
    ).pipe(catchError(() => of(false)));
  }
}
