import { Injectable, InjectionToken, Injector, inject } from '@angular/core';
import { Router, Routes } from '@angular/router';

/** The routes that are known only when the app starts. */
export const RUNTIME_ROUTES = new InjectionToken<Promise<Routes | null>>('RUNTIME_ROUTES');

/** Puts the runtime routes in front of the static ones before the first navigation. */
@Injectable({ providedIn: 'root' })
export class RouteGeneratorService {
  private readonly injector = inject(Injector);
  private readonly routes = inject(RUNTIME_ROUTES, { optional: true });

  start!: () => void;
  readonly initialized = new Promise<true>((resolve) => (this.start = () => resolve(true)));

  constructor() {
    void this.addRoutes();
  }

  private async addRoutes(): Promise<void> {
    try {
      const routes = await this.routes;
      if (routes) {
        // Asked for this late because the router must not be made before the app's initializers run.
        const router = this.injector.get(Router);
        router.resetConfig([...routes, ...router.config]);
      }
    } catch (cause) {
      throw new Error('Cannot get runtime routes.', { cause });
    } finally {
      this.start();
    }
  }
}
