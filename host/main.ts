import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { importProvidersFrom, inject } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import {
  CanActivateFn,
  RedirectCommand,
  Router,
  provideRouter,
  withComponentInputBinding,
} from '@angular/router';
import { EffectsModule } from '@ngrx/effects';
import { StoreModule } from '@ngrx/store';
import { forkJoin, map } from 'rxjs';
import {
  APP_CONFIG,
  ConfigGuard,
  ModuliGuard,
  VeskCommonModuleRoot,
  VeskFrontModuleRoot,
  appConfigFactory,
  ignoreSecondTaps,
  loadWidget,
  metaReducers,
} from '@vesk-front-root/start/public-api';
import { HostPageComponent } from './host-page.component';
import { UnreachableComponent } from './unreachable.component';
import { WidgetPageComponent } from './widget-page.component';
import { isWidget } from './widgets';

/** Shows an error page if the settings fail to load. The address stays for another try, because it may hold a token. */
const hasSettings: CanActivateFn = () => {
  const unreachable = new RedirectCommand(inject(Router).parseUrl('/irraggiungibile'), {
    skipLocationChange: true,
  });
  return forkJoin([inject(ModuliGuard).canActivate(), inject(ConfigGuard).canActivate()]).pipe(
    map((loaded) => loaded.every(Boolean) || unreachable),
  );
};

registerLocaleData(italian);
ignoreSecondTaps(document);
// Loads the widget while the page starts. If that fails, the widget's page tries again and shows the error.
loadWidget(location.pathname.split('/').at(-1)!).catch(() => {});
// No `await` here, because the build then couldn't merge the scripts of the start.
void bootstrapApplication(HostPageComponent, {
  providers: [
    importProvidersFrom(
      StoreModule.forRoot({}, { metaReducers }),
      EffectsModule.forRoot([]),
      VeskCommonModuleRoot,
      VeskFrontModuleRoot,
    ),
    { provide: APP_CONFIG, useFactory: appConfigFactory },
    provideRouter(
      [
        {
          path: '',
          pathMatch: 'full',
          title: 'Widget',
          loadComponent: () => import('./widget-list.component').then((m) => m.WidgetListComponent),
        },
        {
          path: 'pagina',
          title: 'Una pagina',
          canActivate: [hasSettings],
          loadComponent: () => import('./page-example.component').then((m) => m.PageExampleComponent),
        },
        {
          path: 'modulo',
          title: 'Un modulo',
          loadComponent: () =>
            import('./form-example/form-example.component').then((m) => m.FormExampleComponent),
        },
        {
          path: 'grafici',
          title: 'Grafici',
          loadComponent: () =>
            import('./chart-example/chart-example.component').then((m) => m.ChartExampleComponent),
        },
        {
          path: 'dettaglio',
          title: 'Un dettaglio',
          loadComponent: () => import('./detail-example.component').then((m) => m.DetailExampleComponent),
        },
        {
          path: 'contratto',
          title: 'Il tuo contratto',
          loadComponent: () => import('./contract-end.component').then((m) => m.ContractEndComponent),
        },
        { path: 'irraggiungibile', title: 'Problemi di connessione', component: UnreachableComponent },
        {
          path: ':name',
          title: ({ params }) => (isWidget(params['name']) ? params['name'] : 'Widget'),
          canActivate: [hasSettings],
          component: WidgetPageComponent,
        },
      ],
      withComponentInputBinding(),
    ),
  ],
}).then(({ injector }) => {
  const front = injector.get(VeskFrontModuleRoot);
  front.tryOAuthLogin();
  front.executeInjectedUrlActions();
});
