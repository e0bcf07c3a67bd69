import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { ClearFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { SupplyRow, toSupplySelection } from '../../../layout/components/fornitura/supply-row';
import { DetailPages } from '../../common/detail-pages.service';
import { CarouselComponent } from '../../common/carousel/carousel.component';
import { HeadingComponent } from '../../common/heading/heading.component';
import { ItemDirective } from '../../common/item.directive';
import { ContractCardComponent } from './contract-card.component';
import { ContractsComponent } from './contracts.component';

/** The customer's supplies on the home page. */
@Component({
  selector: 'app-contracts-carousel',
  imports: [CarouselComponent, ContractCardComponent, EmptyStateComponent, HeadingComponent, ItemDirective],
  template: `
    <app-heading [title]="title()" [moreLink]="contratti.size() > 0 && linkToForniture()" />
    <app-carousel [label]="title()">
      <app-contract-card
        *appItem="let contratto of contratti; let isCurrent = isCurrent"
        [contratto]="contratto"
        [showIdSede]="showIdSede"
        (detailClick)="isCurrent && goToDetail(contratto)"
      />
      <zel-empty-state icon="location_city">Non ci sono ancora forniture</zel-empty-state>
    </app-carousel>
  `,
  styles: 'app-heading { width: var(--app-home-card); margin-inline: auto }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractsCarouselComponent extends ContractsComponent {
  readonly title = input('Forniture');
  readonly detailUrl = input<string>();
  readonly linkToForniture = input<string>();

  protected readonly showIdSede = inject(APP_CONFIG).showIdSede;

  private readonly details = inject(DetailPages);

  protected goToDetail(contratto: SupplyRow): void {
    this.store.dispatch(new ClearFornitura('local'));
    this.details.openSupply(this.detailUrl(), { global: toSupplySelection(contratto, this.showIdSede) });
  }
}
