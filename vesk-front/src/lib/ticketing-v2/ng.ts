import type { LazyWidgetDeclaration } from '../widget-feature';

/** The widgets that web pages can embed. */
export const widgetModule: LazyWidgetDeclaration = {
  widgets: ['zel-ticket-button,[zel-ticket-button]', 'zel-ticket-viewer,[zel-ticket-viewer]'],
  loader: () => import('./ticketing-v2.module').then((m) => m.TicketingV2Module),
};
