import { NgModule } from '@angular/core';
import { EffectsModule } from '@ngrx/effects';
import { StoreModule } from '@ngrx/store';
import { ViewConfigsEffects } from './store/view-configs.effects';
import { ViewGroupsEffects } from './store/view-groups.effects';
import { STORE_VISUALIZATION, reducers } from './store/visualization.store';

/** The `visualization` slice: the views and groups of views that the pages show. */
@NgModule({
  imports: [
    StoreModule.forFeature(STORE_VISUALIZATION, reducers),
    EffectsModule.forFeature([ViewConfigsEffects, ViewGroupsEffects]),
  ],
})
export class VisualizationModule {}
