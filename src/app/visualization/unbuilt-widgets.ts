import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * Widgets that views name and nobody has built yet, with the inputs that their views set: their pages open
 * empty. Whoever builds one removes it here and points its row in `entry-components.ts` to the real one.
 * This file only shrinks.
 */

@Component({ selector: 'app-tickets-list', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class TicketsListComponent {
  readonly canaliIn = input<unknown>();
  readonly fornitori = input<unknown>();
  readonly detailUrl = input<unknown>();
  readonly externalFornituraSelector = input<unknown>();
}

@Component({ selector: 'app-add-ticket-page', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class AddTicketPageComponent {
  readonly links = input<unknown>();
}
