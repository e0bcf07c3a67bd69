import { MisureElettricheContainerComponent } from './components/container/misure-elettriche-container.component';
import { DatiCosPhiChartComponent } from './components/cosphi/dati-cosphi-chart.component';
import { DatiCosPhiTableComponent } from './components/cosphi/dati-cosphi-table.component';
import { DatiCosPhiComponent } from './components/cosphi/dati-cosphi.component';
import { DatiCurveChartComponent } from './components/curve/dati-curve-chart.component';
import { DatiCurveTableComponent } from './components/curve/dati-curve-table.component';
import { DatiCurveComponent } from './components/curve/dati-curve.component';
import { DatiFasceChartComponent } from './components/fasce/dati-fasce-chart.component';
import { DatiFasceTableComponent } from './components/fasce/dati-fasce-table.component';
import { DatiFasceComponent } from './components/fasce/dati-fasce.component';
import { MisureElettricheFiltersComponent } from './components/filters/misure-elettriche-filters.component';
import { DatiSbilancioChartComponent } from './components/sbilancio/dati-sbilancio-chart.component';
import { DatiSbilancioTableComponent } from './components/sbilancio/dati-sbilancio-table.component';
import { DatiSbilancioComponent } from './components/sbilancio/dati-sbilancio.component';

/** The widgets that web pages can embed. */
export const widgets = [
  DatiCosPhiChartComponent,
  DatiCosPhiComponent,
  DatiCosPhiTableComponent,
  DatiCurveChartComponent,
  DatiCurveComponent,
  DatiCurveTableComponent,
  DatiFasceChartComponent,
  DatiFasceComponent,
  DatiFasceTableComponent,
  DatiSbilancioChartComponent,
  DatiSbilancioComponent,
  DatiSbilancioTableComponent,
  MisureElettricheContainerComponent,
  MisureElettricheFiltersComponent,
];
