/** The library's door for pages that embed its widgets. Code of this project imports by path. */
export { VeskFrontModule } from './lib/vesk-front.module';
export {
  EntryComponents,
  ExportableDeclarations,
  LazyModules,
  type LazyWidgetDeclaration,
  WIDGET_FEATURES,
  type WidgetFeature,
  type WidgetModule,
} from './lib/widget-catalogue';
export {
  WIDGETS_GUARDS,
  type WidgetGuard,
  WidgetRouter,
  WidgetRouterModule,
} from './lib/widget-router.module';
/** For `vesk-contracts`, whose formulas name these fields. */
export { FIELDS_SETTINGS } from './lib/adesione/const/fields-settings';
export { CustomerGuards, WidgetGuards } from './lib/widgets.guards';
export { LoginComponent } from './lib/auth/components/login/login.component';
export { ModuliGuard } from './lib/moduli/guards/moduli.guard';
export { metaReducers } from './lib/local-storage-sync';
