import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, of } from 'rxjs';
import { LoadModuli } from '@vesk-common/moduli/store/moduli.actions';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { ensureLoaded } from '@vesk-common/utils/operators';

/** Lets a page or widget through once the map of feature modules is in the store. */
@Injectable({ providedIn: 'root' })
export class ModuliGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return ensureLoaded(this.store.select(getModuli), () => this.store.dispatch(new LoadModuli())).pipe(
      catchError(() => of(false)),
    );
  }
}
