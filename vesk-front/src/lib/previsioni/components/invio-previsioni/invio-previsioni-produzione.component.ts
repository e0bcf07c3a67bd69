import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { PrevisioniService } from '../../services/previsioni.service';
import { InvioPrevisioni } from './invio-previsioni';
import { InvioPrevisioniFrameComponent } from './invio-previsioni-frame.component';

/** Sends forecasts of production. */
@Component({
  selector: 'zel-invio-previsioni-produzione, [zel-invio-previsioni-produzione]',
  imports: [InvioPrevisioniFrameComponent],
  template: '<zel-invio-previsioni-frame isProduzione [show]="this" />',
  providers: [{ provide: PrevisioniService, useExisting: PrevisioniProduzioneService }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvioPrevisioniProduzioneComponent extends InvioPrevisioni {}
