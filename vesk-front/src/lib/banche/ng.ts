/*
 * Pairs the selectors of the bank widgets with a loader that imports their components on demand.
 */
import type { LazyWidgetDeclaration } from '../widget-feature';

export const widgetModule: LazyWidgetDeclaration = {
  widgets: [
    'zel-banca-appoggio,[zel-banca-appoggio]',
    'zel-dettaglio-banca,[zel-dettaglio-banca]',
    'zel-table-banche,[zel-table-banche]',
  ],
  loader: () => import('./banche.module').then((m) => m.BancheModule),
};
