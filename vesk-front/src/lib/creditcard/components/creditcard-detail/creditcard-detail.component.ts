/*
 * Shows the selected card and, if asked to, the contract lines that it pays. The id in the store
 * and the properties of the detail form a request, which `followRecord` hands to the service. The
 * table of contracts takes its id from the loaded card and not from the store, so it appears only
 * when there is a card to show.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { ListaContrattiComponent } from '@vesk-front/contratto/components/lista-contratti/lista-contratti.component';
import { getSelectedCreditcard } from '../../../front-store-state';
import { CreditcardService } from '../../services/creditcard.service';

/** The selected card, and the contracts that it pays. */
@Component({
  selector: 'zel-creditcard-detail, [zel-creditcard-detail]',
  imports: [ListaContrattiComponent, VeskDetailComponent],
  template: `
    <vesk-detail
      emptyIcon="credit_card"
      emptyState="Occorre selezionare una carta per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="detail.source()"
      [dataSet]="creditcard"
    />
    @let card = creditcard.value();
    @if (card && showContrattiTable()) {
      <zel-lista-contratti
        [idCreditcardSelected]="card.id"
        [macroStati]="contrattiMacroStatiConfig()"
        [tableConfig]="tableConfig()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreditcardDetailComponent {
  readonly detailConfig = input<DetailConfig>();
  /** For the table of the contracts. */
  readonly tableConfig = input<TableConfig>();
  /**
   * Handed on to the table of contracts. Without a value it doesn't filter by state.
   */
  readonly contrattiMacroStatiConfig = input<number[] | null>();
  readonly showContrattiTable = input<boolean | null>(false);

  private readonly service = inject(CreditcardService);
  private readonly selected = inject(Store).selectSignal(getSelectedCreditcard);

  protected readonly detail = injectDetail('[creditcard] detail', this.detailConfig);
  /**
   * Without a selected id or a configuration the request is undefined, and no card is read. The
   * properties are part of the request, so a configuration that needs others leads to a new read
   * of the same card.
   */
  protected readonly creditcard = followRecord(
    computed(() => {
      const id = this.selected();
      return id && this.detailConfig() ? { id, properties: this.detail.properties() } : undefined;
    }),
    ({ id, properties }) => this.service.getDetail(id, properties),
  );
}
