/**
 * The library's door for pages that embed its widgets: one line for each folder, which chooses its names
 * in its own index. Code of this project imports by path, so that a screen loads only what it uses.
 */
export * from './lib/adesione';
export * from './lib/app.config';
export * from './lib/auth';
export * from './lib/charts';
export { ConfigGuard } from './lib/config/guards/config.guard';
export * from './lib/details';
export * from './lib/for-other-programs';
export * from './lib/framework/layout';
export * from './lib/helpers';
export * from './lib/http';
export { IOS_DOWNLOAD_READY } from './lib/downloads/ios-view-file.component';
export * from './lib/lookup';
export * from './lib/menu';
export * from './lib/misure-elettriche';
export { VALUES } from './lib/pipes';
export * from './lib/search';
export * from './lib/state-utils';
export * from './lib/storage';
export * from './lib/table';
export * from './lib/ticketing';
export * from './lib/tokens';
export * from './lib/uploader';
export * from './lib/utils';
export { addLinkActions } from './lib/page/link-payload';
export * from './lib/vesk-common.module';
export * from './lib/widget-icons';
