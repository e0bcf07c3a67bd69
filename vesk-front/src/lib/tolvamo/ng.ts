import type { LazyWidgetDeclaration } from '../widget-feature';

/** What pages that embed widgets get from here. */
export const widgetModule: LazyWidgetDeclaration = {
  widgets: ['zel-tolvamo,[zel-tolvamo]'],
  loader: () => import('./tolvamo.module').then((m) => m.TolvamoModule),
};
