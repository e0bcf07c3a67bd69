import { NgModule } from '@angular/core';
import { EffectsModule } from '@ngrx/effects';
import { StoreModule } from '@ngrx/store';
import { NavigationEffects } from './store/navigation.effects';
import { STORE_NAVIGATION, navigationReducer } from './store/navigation.store';

/** The `navigation` slice: the tree, the current page and its title. */
@NgModule({
  imports: [
    StoreModule.forFeature(STORE_NAVIGATION, navigationReducer),
    EffectsModule.forFeature([NavigationEffects]),
  ],
})
export class NavigationModule {}
