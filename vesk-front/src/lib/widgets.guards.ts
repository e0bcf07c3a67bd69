/*
 * Builds the guard table that `VeskFrontModule.forRoot()` gives to the widget router, from the
 * catalogue's list and the components of two more modules; widgets without guards are left out,
 * because the router allows a widget it finds no row for.
 */
import { AuthorizeWidgetGuard } from './auth/guards/authorize-widget.guard';
import { BancheModule } from './banche/banche.module';
import { guardsOf } from './lazy-features';
import { TicketingV2Module } from './ticketing-v2/ticketing-v2.module';
import { EntryComponents } from './widget-catalogue';
import type { GuardedWidget } from './widget-router.module';

export const WidgetGuards = [AuthorizeWidgetGuard];

/** The guards of each widget, for pages that import all widgets. */
export const CustomerGuards: readonly GuardedWidget[] = [
  ...EntryComponents,
  ...BancheModule.components,
  ...TicketingV2Module.components,
]
  .map((component) => ({ component, canActivate: guardsOf(component) }))
  .filter(({ canActivate }) => canActivate.length);
