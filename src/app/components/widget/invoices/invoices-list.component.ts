import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { ValueTextPipe } from '@vesk-common/pipes/value-text.pipe';
import { StateMarkComponent } from '@vesk-common/state-mark/state-mark.component';
import { isPaid } from '@vesk-front/fatturazione/models/fattura';
import { getGlobalFornitura } from '@vesk-front/front-store-state';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { InvoicesComponent } from './invoices.component';
import { INVOICE_PROPERTIES } from './invoices-data-source';

/** The page "Bollette": all invoices, or those of the current supply's site. */
@Component({
  selector: 'app-invoices-list, [app-invoices-list]',
  imports: [
    FormatDatePipe,
    ItemDirective,
    ListComponent,
    ListRowComponent,
    StateMarkComponent,
    ValueTextPipe,
  ],
  templateUrl: './invoices-list.component.html',
  styleUrl: './invoices-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesListComponent extends InvoicesComponent {
  override readonly paymentStates = input<string[]>();
  /** True if the customer can choose a supply in the toolbar. Then only its site's invoices are shown. */
  readonly externalFornituraSelector = input<boolean>();

  protected readonly isPaid = isPaid;
  protected readonly properties = [...INVOICE_PROPERTIES, 'podPdr'];
  private readonly fornitura = this.store.selectSignal(getGlobalFornitura);
  protected readonly idSede = computed(() =>
    this.externalFornituraSelector() ? this.fornitura().idSede : undefined,
  );
}
