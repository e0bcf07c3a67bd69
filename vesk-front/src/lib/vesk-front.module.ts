// eslint-disable-next-line no-restricted-syntax -- embedding pages inject them
import { CurrencyPipe, DatePipe } from '@angular/common';
import { ModuleWithProviders, NgModule, importProvidersFrom, inject } from '@angular/core';
import { MatPaginatorIntl } from '@angular/material/paginator';
import { IntlPaginatorService } from '@vesk-common/table/intl-paginator/intl-paginator.service';
import { VeskFrontModuleRoot } from './vesk-front-root.module';
import { EntryComponents, ExportableDeclarations } from './widget-catalogue';
import { WidgetRouterModule } from './widget-router.module';
import { CustomerGuards } from './widgets.guards';

/**
 * All widgets, for the templates of embedding pages. The root module of such a page imports it with `forRoot()`. The
 * app imports only `VeskFrontModuleRoot`, because it loads each widget when it needs it.
 */
@NgModule({ imports: [ExportableDeclarations], exports: [ExportableDeclarations] })
export class VeskFrontModule {
  readonly entryComponents = EntryComponents;

  private readonly root = inject(VeskFrontModuleRoot);

  /** Adds the services and store slices of the widgets, and the `WidgetRouter`. */
  static forRoot(): ModuleWithProviders<VeskFrontModule> {
    return {
      ngModule: VeskFrontModule,
      providers: [
        importProvidersFrom(VeskFrontModuleRoot, WidgetRouterModule.forRoot(CustomerGuards)),
        CurrencyPipe,
        DatePipe,
        { provide: MatPaginatorIntl, useExisting: IntlPaginatorService },
      ],
    };
  }

  tryOAuthLogin(): void {
    this.root.tryOAuthLogin();
  }

  executeInjectedUrlActions(): void {
    this.root.executeInjectedUrlActions();
  }

  initEnvironment(env: string): void {
    this.root.initEnvironment(env);
  }
}
