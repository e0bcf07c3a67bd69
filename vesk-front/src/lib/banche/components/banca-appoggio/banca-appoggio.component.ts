/*
 * Shows a single record in a detail view. The service's reply is unwrapped by veskResponseData and
 * handed to the view through followRecord, while the layout comes from a named source and the
 * optional configuration of the embedding page.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { veskResponseData } from '@vesk-common/http/vesk-response';
import { BancheService } from '../../services/banche.service';

/** The retailer's account for bank transfers. It also shows without a sign-in. */
@Component({
  selector: 'zel-banca-appoggio, [zel-banca-appoggio]',
  imports: [VeskDetailComponent],
  template: '<vesk-detail [conf]="detailConfig()" [source]="detailSource" [dataSet]="bancaAppoggio" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BancaAppoggioComponent {
  readonly detailConfig = input<DetailConfig>();

  private readonly banche = inject(BancheService);

  protected readonly detailSource = inject(DetailSourceConfigService).getSource('[banche] appoggio');
  /**
   * The first function returns a constant, because this account depends on neither a selection nor
   * a customer; the loader therefore takes no id.
   */
  protected readonly bancaAppoggio = followRecord(
    () => true,
    () => veskResponseData(this.banche.getBancaAppoggio()),
  );
}
