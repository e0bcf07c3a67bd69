import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * Widgets that views name and nobody has built yet, with the inputs that their views set: their pages open
 * empty. Whoever builds one removes it here and points its row in `entry-components.ts` to the real one.
 * This file only shrinks.
 */

@Component({ selector: 'zel-ticket-viewer', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class TicketViewerComponent {}
