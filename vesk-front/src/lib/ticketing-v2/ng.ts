import type { LazyWidgetDeclaration } from '../widget-feature';

/** What pages that embed widgets get from here. */
export const widgetModule: LazyWidgetDeclaration = {
  widgets: ['zel-ticket-button,[zel-ticket-button]', 'zel-ticket-viewer,[zel-ticket-viewer]'],
  loader: () => import('./ticketing-v2.module').then((m) => m.TicketingV2Module),
};
