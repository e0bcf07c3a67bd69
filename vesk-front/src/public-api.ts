/** The library's exports for embedding pages. Code of this project imports files by their paths. */
export { VeskFrontModule } from './lib/vesk-front.module';
export { EntryComponents, ExportableDeclarations, LazyModules } from './lib/widget-catalogue';
export type { LazyWidgetDeclaration, WidgetFeature, WidgetModule } from './lib/widget-feature';
export {
  WIDGETS_GUARDS,
  type WidgetGuard,
  WidgetRouter,
  WidgetRouterModule,
} from './lib/widget-router.module';
export { CustomerGuards, WidgetGuards } from './lib/widgets.guards';
export { webPageMetaReducers as metaReducers } from './lib/local-storage-sync';
export { LoginComponent } from './lib/auth/components/login/login.component';
export { MobileFriendlyComponent } from './lib/moduli/components/mobile-friendly/mobile-friendly.component';
export { ModuliGuard } from './lib/moduli/guards/moduli.guard';
/** Actions with which a page selects what its widgets show. */
export { UseBanche } from './lib/banche/store/banche.actions';
export { UseContatto } from './lib/contatto/store/contatti.actions';
export { UseCreditcard } from './lib/creditcard/store/creditcard.actions';
export { DATI_CATASTALI } from './lib/dati-catastali/models/dati-catastali';
export { UseDichiarazioneiva } from './lib/dichiarazione-iva/store/dichiarazione.actions';
export { UseFattura } from './lib/fatturazione/store/fatture.actions';
export { UseFornitura } from './lib/fornitura/store/fornitura.actions';
export { UseReclamo } from './lib/requests/store/ticketing.actions';
/** Charts for the page's own data. */
export { DataColorPaletteService } from './lib/charts/services/data-color-palette.service';
export {
  ChartConfigurationConsumiFatturatiEE,
  ChartConfigurationConsumiFatturatiGas,
} from './lib/consumi-fatturati/components/views/billed-chart';
export { ChartConfigurationGraficiIndici } from './lib/grafici-indici/components/container/chart-configuration-grafici-indici';
export * from './lib/adesione/stores/adesione-store';
export { TicketSpecializedFormControlFactory } from './lib/for-other-programs/ticket-specialized-form-control.factory';
export { FIELDS_SETTINGS } from './lib/for-other-programs/fields-settings';
export * from './lib/for-other-programs/selection-effects';
