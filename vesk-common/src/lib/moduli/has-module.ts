import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ModuleCode } from './modules';
import { getModuli } from './store/moduli.selectors';

/** Tells at once what is on. Where nothing has loaded the modules yet, ask `ModuliService`, which waits for them. */
export function injectHasModule(): (code: ModuleCode) => boolean {
  const state = inject(Store).selectSignal(getModuli);
  return (code) => Boolean(state().moduli?.[code]);
}
