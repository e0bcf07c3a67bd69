/*
 * Adds the slice of `JwtStore` to the app's store and creates the interceptor along with the
 * module.
 */
import { ModuleWithProviders, NgModule, inject } from '@angular/core';
import { StateStoreModule } from '../store/store-class';
import { JwtInterceptor } from './jwt.interceptor';
import { JwtStore } from './jwt.store';

const JWT_SLICE = 'jwt';

@NgModule({ imports: [StateStoreModule.forFeature(JWT_SLICE, JwtStore)] })
export class JwtModule {
  constructor() {
    // Created at start, so that it sees the first `JwtTokenExpired`.
    inject(JwtInterceptor);
  }

  /**
   * Adds no providers, because `JwtInterceptor` is already provided in root.
   */
  static forRoot(): ModuleWithProviders<JwtModule> {
    return { ngModule: JwtModule };
  }
}
