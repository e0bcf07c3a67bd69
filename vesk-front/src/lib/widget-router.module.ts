import {
  Injectable,
  InjectionToken,
  Injector,
  ModuleWithProviders,
  NgModule,
  Type,
  inject,
} from '@angular/core';
import { Observable, every, from, isObservable, mergeMap, of } from 'rxjs';

export interface WidgetGuard {
  canActivate(component: Type<unknown>, settings: unknown): boolean | Observable<boolean>;
}

/** A widget, and the guards that must all allow it. */
export interface GuardedWidget {
  component: Type<unknown>;
  canActivate: readonly Type<WidgetGuard>[];
}

export const WIDGETS_GUARDS = new InjectionToken<readonly GuardedWidget[]>('WIDGETS_GUARDS');

/** Tells embedding pages whether they may show a widget. A widget without guards is always allowed. */
@Injectable()
export class WidgetRouter {
  private readonly injector = inject(Injector);
  private readonly guards = inject(WIDGETS_GUARDS).map(({ component, canActivate }) => ({
    component,
    activators: canActivate.map((guard) => this.injector.get(guard)),
  }));

  /** `settings` is the page's description of the widget. The guards get it unchanged. */
  canActivateWidget(component: Type<unknown>, settings?: unknown): Observable<boolean> {
    const answers = this.guards
      .filter((row) => row.component === component)
      .flatMap(({ activators }) => activators)
      .map((guard) => guard.canActivate(component, settings));
    return from(answers).pipe(
      mergeMap((answer) => (isObservable(answer) ? answer : of(answer))),
      every((allowed) => allowed === true),
    );
  }
}

@NgModule()
export class WidgetRouterModule {
  static forRoot(guards: readonly GuardedWidget[]): ModuleWithProviders<WidgetRouterModule> {
    return {
      ngModule: WidgetRouterModule,
      providers: [WidgetRouter, { provide: WIDGETS_GUARDS, useValue: guards }],
    };
  }
}
