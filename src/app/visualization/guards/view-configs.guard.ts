import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, of } from 'rxjs';
import { ensureLoaded } from '@vesk-common/utils/operators';
import { loadViewConfigs } from '../store/view-configs.actions';
import { getViewConfigsState } from '../store/visualization.store';

/** Lets a page through once the views are in the store. */
@Injectable({ providedIn: 'root' })
export class ViewConfigsGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return ensureLoaded(this.store.select(getViewConfigsState), () =>
      this.store.dispatch(loadViewConfigs()),
    ).pipe(catchError(() => of(false)));
  }
}
