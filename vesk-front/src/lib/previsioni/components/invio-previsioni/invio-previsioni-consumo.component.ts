import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { PrevisioniService } from '../../services/previsioni.service';
import { InvioPrevisioni } from './invio-previsioni';
import { InvioPrevisioniFrameComponent } from './invio-previsioni-frame.component';

/** Sends forecasts of consumption. */
@Component({
  selector: 'zel-invio-previsioni-consumo, [zel-invio-previsioni-consumo]',
  imports: [InvioPrevisioniFrameComponent],
  template: '<zel-invio-previsioni-frame [show]="this" />',
  providers: [{ provide: PrevisioniService, useExisting: PrevisioniConsumoService }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvioPrevisioniConsumoComponent extends InvioPrevisioni {}
