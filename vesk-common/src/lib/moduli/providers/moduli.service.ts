import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, defer, distinctUntilChanged, map, switchMap } from 'rxjs';
import { ensureLoaded } from '@vesk-common/store/operators';
import { ModuleCode } from '../modules';
import { LoadModuli } from '../store/moduli.actions';
import { ModuliKeys } from '../store/moduli.models';
import { getModuli } from '../store/moduli.selectors';

/** Tells which optional features are on. */
@Injectable({ providedIn: 'root' })
export class ModuliService {
  private readonly store = inject(Store);

  /** Loaded with the first subscription. Null after a failed load; the next subscription loads again. */
  readonly moduli$: Observable<ModuliKeys | null> = defer(() =>
    ensureLoaded(this.store.select(getModuli), () => this.store.dispatch(new LoadModuli())),
  ).pipe(
    switchMap(() => this.store.select(getModuli)),
    map((state) => state?.moduli ?? null),
    distinctUntilChanged(),
  );

  getModuli(): Observable<ModuliKeys | null> {
    return this.moduli$;
  }

  hasModulo(codiceModulo: string | null | undefined): Observable<boolean> {
    const code = (codiceModulo ?? '').toLowerCase();
    return this.moduli$.pipe(map((moduli) => Boolean(moduli?.[code])));
  }

  /** Like `hasModulo`, but fails when the modules can't be loaded, for callers that must not take that for "off". */
  isOn(code: ModuleCode): Observable<boolean> {
    return this.moduli$.pipe(
      map((moduli) => {
        if (!moduli) {
          throw new Error(`Can't tell whether ${code} is on, because the modules could not be loaded.`);
        }
        return Boolean(moduli[code]);
      }),
    );
  }
}
