/*
 * Assembles the app: it joins the root modules of the shared libraries with the app's own,
 * replaces some of their services, and starts AppComponent. The store begins without root
 * reducers, so its state comes from slices that are registered elsewhere.
 */
import { ViewportScroller } from '@angular/common';
import { ApplicationRef, DoBootstrap, NgModule } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { EffectsModule } from '@ngrx/effects';
import { StoreModule } from '@ngrx/store';
import { OFFLINE_PAGE } from '@vesk-common/loading/offline-page';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { VeskCommonModuleRoot } from '@vesk-common/vesk-common-root.module';
import { metaReducers } from '@vesk-front/local-storage-sync';
import { VeskFrontModuleRoot } from '@vesk-front/vesk-front-root.module';
import { AppRoutingModule } from './app-routing.module';
import { AppComponent } from './app.component';
import { mobileAppConfigFactory } from './app.config';
import { OfflinePage } from './components/offline/offline-page.service';
import { ContentScroller } from './layout/content-scroller';
import { NavigationModule } from './navigation/navigation.module';
import { RouteGeneratorModule } from './navigation/route-generator.module';
import { runtimeRoutesFactory } from './navigation/routes';
import { NavigationService } from './navigation/services/navigation.service';
import { RUNTIME_ROUTES } from './navigation/services/route-generator.service';
import { VisualizationModule } from './visualization/visualization.module';

/**
 * OFFLINE_PAGE uses `useExisting` so that the libraries get the same OfflinePage instance that
 * AppComponent injects; `useClass` would create a second one with its own state. Code that injects
 * ViewportScroller, such as the router when it restores scroll positions, gets ContentScroller
 * instead.
 */
@NgModule({
  imports: [
    BrowserModule,
    AppRoutingModule,
    StoreModule.forRoot({}, { metaReducers }),
    EffectsModule.forRoot([]),
    VeskCommonModuleRoot,
    VeskFrontModuleRoot,
    RouteGeneratorModule,
    NavigationModule,
    VisualizationModule,
  ],
  providers: [
    { provide: APP_CONFIG, useFactory: mobileAppConfigFactory },
    { provide: RUNTIME_ROUTES, useFactory: runtimeRoutesFactory, deps: [NavigationService] },
    { provide: ViewportScroller, useClass: ContentScroller },
    { provide: OFFLINE_PAGE, useExisting: OfflinePage },
  ],
})
export class AppModule implements DoBootstrap {
  /**
   * Angular calls this because the module has no `bootstrap` list. Without the call to
   * `app.bootstrap`, nothing would be drawn.
   */
  ngDoBootstrap(app: ApplicationRef): void {
    app.bootstrap(AppComponent);
  }
}
