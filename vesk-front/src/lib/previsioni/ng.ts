import { InvioPrevisioniConsumoComponent } from './components/invio-previsioni/invio-previsioni-consumo.component';
import { InvioPrevisioniProduzioneComponent } from './components/invio-previsioni/invio-previsioni-produzione.component';
import { StoricoPrevisioniConsumoComponent } from './components/storico-previsioni/storico-previsioni-consumo.component';
import { StoricoPrevisioniProduzioneComponent } from './components/storico-previsioni/storico-previsioni-produzione.component';

/** What pages that embed widgets get from here. */
export const widgets = [
  InvioPrevisioniConsumoComponent,
  InvioPrevisioniProduzioneComponent,
  StoricoPrevisioniConsumoComponent,
  StoricoPrevisioniProduzioneComponent,
];
