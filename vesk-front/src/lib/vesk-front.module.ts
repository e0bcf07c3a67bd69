// eslint-disable-next-line no-restricted-syntax -- pages format what they draw themselves
import { CurrencyPipe, DatePipe } from '@angular/common';
import { ModuleWithProviders, NgModule, importProvidersFrom, inject } from '@angular/core';
import { MatPaginatorIntl } from '@angular/material/paginator';
import { IntlPaginatorService } from '@vesk-common/table/intl-paginator/intl-paginator.service';
import { VeskFrontModuleRoot } from './vesk-front-root.module';
import { EntryComponents, ExportableDeclarations } from './widget-catalogue';
import { WidgetRouterModule } from './widget-router.module';
import { CustomerGuards } from './widgets.guards';

/**
 * The library's widgets, by element and by attribute, for the templates of pages that embed them. The root of such a
 * page imports it with `forRoot()`. The app itself imports `VeskFrontModuleRoot` alone: its start stays small.
 */
@NgModule({ imports: [ExportableDeclarations], exports: [ExportableDeclarations] })
export class VeskFrontModule {
  readonly entryComponents = EntryComponents;

  private readonly root = inject(VeskFrontModuleRoot);

  /** With what the widgets stand on, and the router that tells which of them may be shown. */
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
