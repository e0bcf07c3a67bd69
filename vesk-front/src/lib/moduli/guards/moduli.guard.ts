import { Injectable } from '@angular/core';
import { LoadModuli } from '@vesk-common/moduli/store/moduli.actions';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { whenLoaded } from '@vesk-common/store/when-loaded';

/** Lets a page or widget through once the map of feature modules is in the store. */
@Injectable({ providedIn: 'root' })
export class ModuliGuard {
  readonly canActivate = whenLoaded(getModuli, () => new LoadModuli());
}
