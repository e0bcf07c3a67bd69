import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { ShowPrevisioniComponent } from './show-previsioni.component';

/** What the customer's sites are expected to draw. */
@Component({
  selector: 'zel-show-previsioni-consumo, [zel-show-previsioni-consumo]',
  imports: [ShowPrevisioniComponent],
  template: `
    <zel-show-previsioni
      [previsioniService]="previsioniService"
      [tableConfig]="tableConfig()"
      [excelExportAction]="excelExportAction()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowPrevisioniConsumoComponent {
  readonly tableConfig = input<TableConfig>();
  readonly excelExportAction = input<unknown>();

  protected readonly previsioniService = inject(PrevisioniConsumoService);
}
