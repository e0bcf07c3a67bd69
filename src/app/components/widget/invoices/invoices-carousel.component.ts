import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, takeWhile } from 'rxjs';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { getGlobalFornitura } from '@vesk-front/front-store-state';
import { CarouselComponent } from '../../common/carousel/carousel.component';
import { HeadingComponent } from '../../common/heading/heading.component';
import { ItemDirective } from '../../common/item.directive';
import { InvoiceCardComponent } from './invoice-card.component';
import { InvoicesComponent } from './invoices.component';
import { INVOICE_PROPERTIES } from './invoices-data-source';

/** The invoices that the customer still has to pay, on the home page. */
@Component({
  selector: 'app-invoices-carousel',
  imports: [CarouselComponent, EmptyStateComponent, HeadingComponent, InvoiceCardComponent, ItemDirective],
  templateUrl: './invoices-carousel.component.html',
  styleUrl: './invoices-carousel.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesCarouselComponent extends InvoicesComponent {
  readonly title = input('Bollette da pagare');
  readonly linkToFatture = input<string>();
  /** The server's names of the states. */
  override readonly paymentStates = input(['Non pagata']);
  readonly noRecordsMessage = input('Non ci sono bollette');
  readonly noRecordsPaymentStates = input('Non ci sono bollette da pagare');
  readonly showEmitDate = input(true);
  readonly showDueDate = input(true);
  readonly showStatus = input(true);

  protected readonly properties = INVOICE_PROPERTIES;

  /** True if the customer has any invoice, paid or not. Undefined until the server answers. */
  private readonly hasInvoices = toSignal(
    this.service.get({ idAnagrafiche: this.idAnagrafiche(), first: 1 }).pipe(
      map(({ length }) => length > 0),
      catchError(() => of(true)),
    ),
  );
  protected readonly emptyText = computed(() => {
    const hasInvoices = this.hasInvoices();
    if (hasInvoices === undefined) {
      return '';
    }
    return hasInvoices ? this.noRecordsPaymentStates() : this.noRecordsMessage();
  });

  /** Ignores later selections, because a tap on a supply selects another site before the home page closes. */
  protected readonly idSede = toSignal(
    this.store.select(getGlobalFornitura).pipe(
      takeWhile(() => this.hasInvoices() === undefined),
      map(({ idSede }) => idSede),
    ),
  );
}
