import { PrevisioniCurveFiltersComponent } from './components/curve-filters/previsioni-curve-filters.component';
import { PrevisioniCurveTableComponent } from './components/curve-table/previsioni-curve-table.component';
import { InvioPrevisioniConsumoComponent } from './components/invio-previsioni/invio-previsioni-consumo.component';
import { InvioPrevisioniProduzioneComponent } from './components/invio-previsioni/invio-previsioni-produzione.component';
import { ShowPrevisioniConsumoComponent } from './components/show-previsioni/show-previsioni-consumo.component';
import { ShowPrevisioniProduzioneComponent } from './components/show-previsioni/show-previsioni-produzione.component';
import { ShowPrevisioniComponent } from './components/show-previsioni/show-previsioni.component';
import { StoricoPrevisioniConsumoComponent } from './components/storico-previsioni/storico-previsioni-consumo.component';
import { StoricoPrevisioniProduzioneComponent } from './components/storico-previsioni/storico-previsioni-produzione.component';

/** The widgets that web pages can embed. */
export const widgets = [
  InvioPrevisioniConsumoComponent,
  InvioPrevisioniProduzioneComponent,
  PrevisioniCurveFiltersComponent,
  PrevisioniCurveTableComponent,
  ShowPrevisioniComponent,
  ShowPrevisioniConsumoComponent,
  ShowPrevisioniProduzioneComponent,
  StoricoPrevisioniConsumoComponent,
  StoricoPrevisioniProduzioneComponent,
];
