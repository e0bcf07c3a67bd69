import { ChangeDetectionStrategy, Component, OnInit, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mergeMap, take, tap } from 'rxjs';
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
export class InvoicesCarouselComponent extends InvoicesComponent implements OnInit {
  readonly title = input('Bollette da pagare');
  readonly linkToFatture = input<string>();
  override readonly paymentStates = input(['Non pagata']);
  readonly noRecordsMessage = input('Non ci sono bollette');
  readonly noRecordsPaymentStates = input('Non ci sono bollette da pagare');
  readonly showEmitDate = input(true);
  readonly showDueDate = input(true);
  readonly showStatus = input(true);

  /** Nothing to pay, or nothing at all: known once the server has told whether there is any invoice. */
  protected readonly emptyText = signal('');

  ngOnInit(): void {
    this.store
      .select(getGlobalFornitura)
      .pipe(
        tap(({ idSede }) => this.load(INVOICE_PROPERTIES, idSede)),
        mergeMap(() => this.service.get({ idAnagrafiche: this.idAnagrafiche, first: 1 })),
        take(1),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: ({ length }) =>
          this.emptyText.set(length ? this.noRecordsPaymentStates() : this.noRecordsMessage()),
        error: () => undefined,
      });
  }
}
