/*
 * Shows the sent production forecasts with the same table, which takes its service and its type of
 * forecast from here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { PrevisioniService } from '../../services/previsioni.service';
import { StoricoPrevisioniComponent } from './storico-previsioni.component';

/**
 * The provider sits on this component, so the table inside it resolves PrevisioniService to the
 * production service without knowing of it.
 */
@Component({
  selector: 'zel-storico-previsioni-produzione, [zel-storico-previsioni-produzione]',
  imports: [StoricoPrevisioniComponent],
  template: '<zel-storico-previsioni configKey="idTipoPrevisioneProduzione" [tableConfig]="tableConfig()" />',
  providers: [{ provide: PrevisioniService, useExisting: PrevisioniProduzioneService }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoricoPrevisioniProduzioneComponent {
  readonly tableConfig = input<TableConfig>();
}
