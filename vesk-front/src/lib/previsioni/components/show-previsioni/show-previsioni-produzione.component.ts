/*
 * Sets the shared viewer up for production: it turns on `isProduzione` and hands over the matching
 * service, while the table settings and the Excel setting pass through unchanged.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { ShowPrevisioniComponent } from './show-previsioni.component';

/** The hourly forecasts of production. */
@Component({
  selector: 'zel-show-previsioni-produzione, [zel-show-previsioni-produzione]',
  imports: [ShowPrevisioniComponent],
  template: `
    <zel-show-previsioni
      isProduzione
      [previsioniService]="previsioniService"
      [tableConfig]="tableConfig()"
      [excelExportAction]="excelExportAction()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowPrevisioniProduzioneComponent {
  readonly tableConfig = input<TableConfig>();
  readonly excelExportAction = input<unknown>();

  /**
   * Protected and not private, because the template reads it to fill the input of the viewer.
   */
  protected readonly previsioniService = inject(PrevisioniProduzioneService);
}
