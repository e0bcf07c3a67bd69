import { NgModule, inject } from '@angular/core';
import { EffectsModule } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { StateStoreModule } from '@dalo/store/store-class';
import { TryRefreshUserInfo } from '@vesk-common/auth/store/auth.actions';
import { FornituraEffects } from './fornitura/store/fornitura.effects';
import { FornituraStore } from './fornitura/store/fornitura.store';
import { FK_FornituraFeature } from './front-store-state';

/** The slices and effects of the front features, and what runs when the app starts. */
@NgModule({
  imports: [
    StateStoreModule.forFeature(FK_FornituraFeature, FornituraStore),
    EffectsModule.forFeature([FornituraEffects]),
  ],
})
export class VeskFrontModule {
  private readonly store = inject(Store);

  constructor() {
    this.store.dispatch(new TryRefreshUserInfo());
  }
}
