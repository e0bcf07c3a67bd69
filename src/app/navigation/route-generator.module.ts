import { NgModule, inject, provideAppInitializer } from '@angular/core';
import { RouteGeneratorService } from './services/route-generator.service';

/** Holds the start until the pages of the navigation tree have their routes. */
@NgModule({ providers: [provideAppInitializer(() => inject(RouteGeneratorService).initialized)] })
export class RouteGeneratorModule {}
