/*
 * Declares the widget's selectors and loads its Angular module by a dynamic import once `loader`
 * is called.
 */
import type { LazyWidgetDeclaration } from '../widget-feature';

/** The widget for embedding pages. */
export const widgetModule: LazyWidgetDeclaration = {
  widgets: ['zelk-adesione,[zelk-adesione]'],
  loader: () => import('./vesk-contracts-front.module').then((m) => m.VeskContractsFrontModule),
};
