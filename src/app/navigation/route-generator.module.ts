import { NgModule, inject, provideAppInitializer } from '@angular/core';
import { RouteGeneratorService } from './services/route-generator.service';

/** Delays the start of the app until the nodes of the navigation tree have routes. */
@NgModule({ providers: [provideAppInitializer(() => inject(RouteGeneratorService).initialized)] })
export class RouteGeneratorModule {}
