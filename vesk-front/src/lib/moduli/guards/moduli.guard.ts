import { Injectable } from '@angular/core';
import { LoadModuli } from '@vesk-common/moduli/store/moduli.actions';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { whenLoaded } from '@vesk-common/store/when-loaded';

/** Allows a page or a widget once the feature modules are in the store. */
@Injectable({ providedIn: 'root' })
export class ModuliGuard {
  readonly canActivate = whenLoaded(getModuli, () => new LoadModuli());
}
