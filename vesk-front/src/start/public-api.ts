/**
 * Exports for pages that draw widgets by name. Each feature loads with its first widget, whereas an import from another
 * `public-api` loads a whole library.
 */
export { ignoreSecondTaps } from '@qor/touch/second-tap';
export { appConfigFactory } from '@vesk-common/app.config';
export { ConfigGuard } from '@vesk-common/config/guards/config.guard';
export { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
export { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
export { addLinkActions } from '@vesk-common/page/link-payload';
export { Serializr } from '@vesk-common/page/serializr';
export { tabStorage } from '@vesk-common/storage/browser-storage';
export { keepOpenedPage } from '@vesk-common/auth/return-page';
export { getAuth } from '@vesk-common/auth/session-selectors';
export { deployment } from '@vesk-common-root/deployment';
export { VeskCommonModuleRoot } from '@vesk-common/vesk-common-root.module';
export { DATI_CATASTALI } from '../lib/dati-catastali/models/dati-catastali';
export { LAZY_FEATURES, loadWidget } from '../lib/lazy-features';
export { readLinkSelections } from '../lib/link-actions';
export { webPageMetaReducers as metaReducers } from '../lib/local-storage-sync';
export { MobileFriendlyComponent } from '../lib/moduli/components/mobile-friendly/mobile-friendly.component';
export { ModuliGuard } from '../lib/moduli/guards/moduli.guard';
export { VeskFrontModuleRoot } from '../lib/vesk-front-root.module';
export { WIDGETS_GUARDS, WidgetRouter } from '../lib/widget-router.module';
/** Actions with which a page selects what its widgets show. */
export { UseBanche } from '../lib/banche/store/banche.actions';
export { UseContatto } from '../lib/contatto/store/contatti.actions';
export { UseCreditcard } from '../lib/creditcard/store/creditcard.actions';
export { UseDichiarazioneiva } from '../lib/dichiarazione-iva/store/dichiarazione.actions';
export { UseFattura } from '../lib/fatturazione/store/fatture.actions';
export { UseFornitura } from '../lib/fornitura/store/fornitura.actions';
export { UseReclamo } from '../lib/requests/store/ticketing.actions';
