import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PART_OF_PAGE } from '@vesk-common/loading/offline-page';
import { ConsumoFatturatoEE } from '../../models/consumi';
import { TableConsumiEnergiaComponent } from '../tables/table-consumi-energia.component';
import { ChartConfigurationConsumiFatturatiEE } from './billed-chart';
import { ConsumiFrameComponent } from './consumi-frame.component';
import { ConsumiView } from './consumi-view';

/** The billed consumption of electricity. */
@Component({
  selector: 'zel-consumi-energia, [zel-consumi-energia]',
  imports: [ConsumiFrameComponent, TableConsumiEnergiaComponent],
  providers: [PART_OF_PAGE],
  template: `
    <zel-consumi-frame [view]="this">
      <ng-template>
        <zel-table-consumi-energia
          [consumi$]="consumi()"
          [config]="config()"
          [tableConfig]="tableConfig()"
          [canExport]="canExport()"
          (onExcelExport)="downloadExcel()"
        />
      </ng-template>
    </zel-consumi-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsumiEnergiaComponent extends ConsumiView<ConsumoFatturatoEE> {
  readonly utility = 'ee';
  protected readonly Chart = ChartConfigurationConsumiFatturatiEE;
}
