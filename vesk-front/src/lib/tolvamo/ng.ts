/*
 * Ties the banner's selectors to a dynamic import, which keeps its code out of the initial load.
 */
import type { LazyWidgetDeclaration } from '../widget-feature';

export const widgetModule: LazyWidgetDeclaration = {
  widgets: ['zel-tolvamo,[zel-tolvamo]'],
  loader: () => import('./tolvamo.module').then((m) => m.TolvamoModule),
};
