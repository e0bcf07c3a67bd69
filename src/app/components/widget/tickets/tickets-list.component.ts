/*
 * Shows requests as rows of a list that takes them from the paged source `tickets`. The query of
 * this source combines the customer records with the two filters from the parent. A click on a row
 * wraps the request's id in an action and gives it, with the address from the parent, to the
 * service that opens detail pages.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { ReclamiService, TicketRow } from '@vesk-front/requests/services/reclami.service';
import { UseReclamo } from '@vesk-front/requests/store/ticketing.actions';
import { DetailPages } from '../../common/detail-pages.service';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { PagedDataSource } from '../../common/paged-data-source';

/** The page "Storico Richieste": the customer's requests to the retailer. */
@Component({
  selector: 'app-tickets-list, [app-tickets-list]',
  imports: [FormatDatePipe, ItemDirective, ListComponent, ListRowComponent],
  template: `
    <app-list emptyIcon="chat_bubble" emptyText="Nessun ticket di assistenza">
      <button
        *appItem="let ticket of tickets"
        app-list-row
        type="button"
        icon="chat_bubble"
        [primary]="ticket.motivoReclamo"
        [secondary]="'#' + ticket.idreclamo + (ticket.datpmo ? ' del ' + (ticket.datpmo | formatDate) : '')"
        (click)="goToDetail(ticket)"
      >
        Stato: {{ ticket.descrizioneStato }}
        @if (ticket.descrizioneStep) {
          ({{ ticket.descrizioneStep }})
        }
      </button>
    </app-list>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketsListComponent {
  /** Channels through which the requests came. Without any, all are shown. */
  readonly canaliIn = input<readonly number[]>();
  /** Suppliers of the requests to show. Without any, all are shown. */
  readonly fornitori = input<readonly number[]>();
  /**
   * Address of the detail page. It is read at the click and passed on as it is, even when
   * undefined.
   */
  readonly detailUrl = input<string>();

  private readonly reclami = inject(ReclamiService);
  private readonly details = inject(DetailPages);
  /**
   * Stands before `tickets`, whose query function reads it.
   */
  private readonly idAnagrafiche = followAnagrafiche();

  /**
   * Gets a function and not a finished query, so that each call reads the current records and
   * filters. The template and `goToDetail` use just the properties named here; a row that is to
   * show another one needs it in this list too. A request 12 without `datpmo` reads "#12", and one
   * with it "#12 del " and the date.
   */
  protected readonly tickets = new PagedDataSource(() =>
    this.reclami.getGQL({
      idAnagrafiche: this.idAnagrafiche(),
      canaliIn: this.canaliIn(),
      fornitori: this.fornitori(),
      properties: ['idreclamo', 'motivoReclamo', 'datpmo', 'descrizioneStato', 'descrizioneStep'],
      sort: 'datpmo desc',
    }),
  );

  /**
   * Takes only the id from the row, so the detail page depends on nothing else that the list has
   * loaded.
   */
  protected goToDetail({ idreclamo }: TicketRow): void {
    this.details.open(this.detailUrl(), new UseReclamo(idreclamo, 'local'));
  }
}
