import type { LazyWidgetDeclaration } from '../widget-feature';

/** What pages that embed widgets get from here. */
export const widgetModule: LazyWidgetDeclaration = {
  widgets: ['zelk-adesione,[zelk-adesione]'],
  loader: () => import('./vesk-contracts-front.module').then((m) => m.VeskContractsFrontModule),
};
