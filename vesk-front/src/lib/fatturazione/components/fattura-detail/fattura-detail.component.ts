import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { getSelectedFattura } from '../../../front-store-state';
import { isForRecord } from '../../../link-actions';
import { FattureService } from '../../services/fatture.service';
import { UseFattura } from '../../store/fatture.actions';
import { InvoiceDownloadButtonComponent } from '../invoice-download-button/invoice-download-button.component';
import { PaymentButtonComponent } from '../payment-button/payment-button.component';

const PROPERTIES_OF_BUTTONS = ['hasPdfdettaglio', 'hasPdftestata', 'codiceStatoPagamento'];

/** Shows the selected invoice. After a payment, the page's address selects the invoice. */
@Component({
  selector: 'zel-fattura-detail, [zel-fattura-detail]',
  imports: [
    EmptyStateComponent,
    InvoiceDownloadButtonComponent,
    LoadStateComponent,
    PaymentButtonComponent,
    VeskDetailComponent,
  ],
  templateUrl: './fattura-detail.component.html',
  styleUrl: './fattura-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FatturaDetailComponent {
  readonly detailConfig = input<DetailConfig>();
  readonly showPaymentButton = input(false);
  readonly showDownload = input(false);
  readonly showDownloadDetail = input(false);
  /** On web pages, the address to which the gateway returns the customer. */
  readonly paymentReturnUrl = input<string>();

  private readonly fatture = inject(FattureService);
  private readonly store = inject(Store);
  private readonly selected = this.store.selectSignal(getSelectedFattura);

  protected readonly detail = injectDetail('[fatture] dettaglio', this.detailConfig);
  protected readonly invoice = followRecord(
    () => this.detailConfig() && this.selected(),
    (id) => this.fatture.getDettaglio(id, [...PROPERTIES_OF_BUTTONS, ...this.detail.properties()], true),
  );

  constructor() {
    const idFattura = parseInt(new URLSearchParams(inject(PageLocation).search).get('idfattura') ?? '');
    const selection = new UseFattura(idFattura);
    if (idFattura && isForRecord(selection, this.store.selectSignal(getIdAnagrafica)())) {
      this.store.dispatch(selection);
    }
    this.fatture.checkPaymentResults();
  }
}
