import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { LabelledRowComponent } from '@vesk-common/labelled-row/labelled-row.component';
import { StateMarkComponent } from '@vesk-common/state-mark/state-mark.component';
import { POINT_LABELS, SupplyRow } from '../../../layout/components/fornitura/supply-row';
import { VeskAppIconComponent } from '../../../navigation/components/icon/icon.component';
import { CardComponent } from '../../common/card/card.component';

/** A supply in the home page's carousel. */
@Component({
  selector: 'app-contract-card',
  imports: [CardComponent, LabelledRowComponent, StateMarkComponent, VeskAppIconComponent],
  templateUrl: './contract-card.component.html',
  styleUrl: './contract-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractCardComponent {
  readonly contratto = input.required<SupplyRow>();
  /** Shows the site's id instead of the supply point's code. */
  readonly showIdSede = input<boolean>();
  readonly detailClick = output();

  protected readonly codeLabel = computed(() => POINT_LABELS[this.contratto().codUtility]);
}
