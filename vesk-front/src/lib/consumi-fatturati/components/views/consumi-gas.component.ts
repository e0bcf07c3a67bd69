import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PART_OF_PAGE } from '@vesk-common/loading/offline-page';
import { ConsumoFatturatoGas } from '../../models/consumi';
import { TableConsumiGasComponent } from '../tables/table-consumi-gas.component';
import { ChartConfigurationConsumiFatturatiGas } from './billed-chart';
import { ConsumiFrameComponent } from './consumi-frame.component';
import { ConsumiView } from './consumi-view';

/** The billed consumption of gas. */
@Component({
  selector: 'zel-consumi-gas, [zel-consumi-gas]',
  imports: [ConsumiFrameComponent, TableConsumiGasComponent],
  providers: [PART_OF_PAGE],
  template: `
    <zel-consumi-frame [view]="this">
      <ng-template>
        <zel-table-consumi-gas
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
export class ConsumiGasComponent extends ConsumiView<ConsumoFatturatoGas> {
  readonly utility = 'gas';
  protected readonly Chart = ChartConfigurationConsumiFatturatiGas;
}
