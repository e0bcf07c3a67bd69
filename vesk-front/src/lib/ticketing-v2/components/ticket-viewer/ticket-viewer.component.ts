/*
 * Shows the request whose id is in the store or, as long as none is loaded, the load state with a
 * hint to select one. The id signal drives followRecord, which gets the ticket from the service,
 * and the loaded ticket goes on to the workflow component together with the settings. In the
 * template, the name ticket means the loaded value in the first block, but the record with its
 * load state in the else block.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, throwIfEmpty } from 'rxjs';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { TicketingStore } from '@vesk-front/requests/store/ticketing.store';
import { TicketSettings } from '../../models/ticket-settings';
import { TicketRemoteDataService } from '../../services/ticket-remote-data.service';
import { TicketFormWorkflowComponent } from '../ticket-form-workflow/ticket-form-workflow.component';

/** The selected request, which a list or a link has opened. */
@Component({
  selector: 'zel-ticket-viewer, [zel-ticket-viewer]',
  imports: [EmptyStateComponent, LoadStateComponent, TicketFormWorkflowComponent],
  template: `
    @if (ticket.value(); as ticket) {
      <zel-ticket-form-workflow [settings]="settings()" [ticketRemoteData]="ticket" />
    } @else {
      <zel-load-state [of]="ticket">
        <zel-empty-state icon="chat_bubble">
          Occorre selezionare una richiesta per poterne visualizzare il dettaglio.
        </zel-empty-state>
      </zel-load-state>
    }
  `,
  styles: ':host { display: block }',
  host: { class: 'app-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketViewerComponent {
  readonly settings = input<TicketSettings | null>();

  private readonly tickets = inject(TicketRemoteDataService);
  private readonly store = inject(Store);
  /**
   * Read once, when the component is created, so a later change of the session isn't followed.
   * Without a customer id it is 0.
   */
  private readonly idAnagrafica = this.store.selectSignal(getIdAnagrafica)() ?? 0;
  private readonly idReclamo = this.store.selectSignal(TicketingStore.$localIdReclamo$);

  /**
   * A ticket that is being created passes without a stored request. Any other one lacking its
   * reclamo is filtered out, and throwIfEmpty turns the empty stream into an error that the load
   * state can show.
   */
  protected readonly ticket = followRecord(
    this.idReclamo,
    (idReclamo) =>
      this.tickets
        .get(null, this.idAnagrafica, idReclamo)
        // A stored ticket without its request counts as a failure.
        .pipe(
          filter(({ isCreation, ticketInformations }) => isCreation || Boolean(ticketInformations?.reclamo)),
          throwIfEmpty(),
        ),
    'on request',
  );
}
