/*
 * Gathers the two loader components and the fading directive in one array for shared use.
 */
import { BaseLoaderComponent } from './components/base-loader/base-loader.component';
import { GlobalLoaderComponent } from './components/global-loader/global-loader.component';
import { IsLoadingDirective } from './directives/is-loading.directive';

export const exportable = [BaseLoaderComponent, IsLoadingDirective, GlobalLoaderComponent];
