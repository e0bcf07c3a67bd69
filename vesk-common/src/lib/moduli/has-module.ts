import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ModuleCode } from './modules';
import { getModuli } from './store/moduli.selectors';

/** Tells whether a module is on, without waiting. `ModuliService` also loads the modules, and waits for them. */
export function injectHasModule(): (code: ModuleCode) => boolean {
  const state = inject(Store).selectSignal(getModuli);
  return (code) => Boolean(state().moduli?.[code]);
}
