import { ErrorHandler, Injectable, InjectionToken, Injector, inject } from '@angular/core';
import { Router, Routes } from '@angular/router';

/** Routes that are created when the app starts. */
export const RUNTIME_ROUTES = new InjectionToken<Promise<Routes | null>>('RUNTIME_ROUTES');

/** Adds the runtime routes before the static ones, ahead of the first navigation. */
@Injectable({ providedIn: 'root' })
export class RouteGeneratorService {
  private readonly injector = inject(Injector);
  private readonly errors = inject(ErrorHandler);
  private readonly routes = inject(RUNTIME_ROUTES, { optional: true });

  /** Never rejects. If the runtime routes fail, the app starts with the static ones. */
  readonly initialized = this.addRoutes();

  private async addRoutes(): Promise<true> {
    try {
      const routes = (await this.routes) ?? [];
      // Injected this late, because the router must not be created before the app's initializers run.
      const router = this.injector.get(Router);
      router.resetConfig([...routes, ...router.config]);
    } catch (cause) {
      this.errors.handleError(new Error('Cannot get runtime routes.', { cause }));
    }
    return true;
  }
}
