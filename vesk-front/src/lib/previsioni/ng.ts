import { PrevisioniCurveFiltersComponent } from './components/curve-filters/previsioni-curve-filters.component';
import { PrevisioniCurveTableComponent } from './components/curve-table/previsioni-curve-table.component';
import { ShowPrevisioniConsumoComponent } from './components/show-previsioni/show-previsioni-consumo.component';
import { ShowPrevisioniProduzioneComponent } from './components/show-previsioni/show-previsioni-produzione.component';
import { ShowPrevisioniComponent } from './components/show-previsioni/show-previsioni.component';

/** What pages that embed widgets get from here. */
export const widgets = [
  PrevisioniCurveFiltersComponent,
  PrevisioniCurveTableComponent,
  ShowPrevisioniComponent,
  ShowPrevisioniConsumoComponent,
  ShowPrevisioniProduzioneComponent,
];
