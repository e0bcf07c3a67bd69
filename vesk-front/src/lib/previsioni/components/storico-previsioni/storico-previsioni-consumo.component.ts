/*
 * Shows the sent consumption forecasts by giving the shared table the consumption service and the
 * name of the matching setting.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { PrevisioniService } from '../../services/previsioni.service';
import { StoricoPrevisioniComponent } from './storico-previsioni.component';

/**
 * With useExisting the table gets the same instance that other code injects as
 * PrevisioniConsumoService; useClass would create a second one.
 */
@Component({
  selector: 'zel-storico-previsioni-consumo, [zel-storico-previsioni-consumo]',
  imports: [StoricoPrevisioniComponent],
  template: '<zel-storico-previsioni configKey="idTipoPrevisioneConsumo" [tableConfig]="tableConfig()" />',
  providers: [{ provide: PrevisioniService, useExisting: PrevisioniConsumoService }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoricoPrevisioniConsumoComponent {
  readonly tableConfig = input<TableConfig>();
}
