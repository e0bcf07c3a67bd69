/**
 * What a page starts with that draws widgets by their names: each feature loads with its first widget. The other doors
 * bring their whole libraries with whatever is imported.
 */
export { ignoreSecondTaps } from '@qor/touch/second-tap';
export { appConfigFactory } from '@vesk-common/app.config';
export { ConfigGuard } from '@vesk-common/config/guards/config.guard';
export { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
export { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
export { Serializr } from '@vesk-common/page/serializr';
export { tabStorage } from '@vesk-common/storage/browser-storage';
export { getAuth } from '@vesk-common/auth/store-keys';
export { VeskCommonModuleRoot } from '@vesk-common/vesk-common-root.module';
export { LAZY_FEATURES, loadWidget } from '../lib/lazy-features';
export { metaReducers } from '../lib/local-storage-sync';
export { MobileFriendlyComponent } from '../lib/moduli/components/mobile-friendly/mobile-friendly.component';
export { ModuliGuard } from '../lib/moduli/guards/moduli.guard';
export { VeskFrontModuleRoot } from '../lib/vesk-front-root.module';
export { WIDGETS_GUARDS, WidgetRouter } from '../lib/widget-router.module';
