import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, of } from 'rxjs';
import { ensureLoaded } from '@vesk-common/store/operators';
import { LoadConfig } from '../store/config.actions';
import { getConfig } from '../store/config.selectors';

/** Opens a page when the server configuration is loaded, and loads it first if needed. */
@Injectable({ providedIn: 'root' })
export class ConfigGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return this._checkStore().pipe(catchError(() => of(false)));
  }

  _checkStore(): Observable<boolean> {
    return ensureLoaded(this.store.select(getConfig), () => this.store.dispatch(new LoadConfig()));
  }
}
