import { ConsumoCaricaComponent } from './components/consumo-carica/consumo-carica.component';
import { MultipleMonthsChartComponent } from './components/multiple-months-chart/multiple-months-chart.component';
import { SingleMonthChartComponent } from './components/single-month-chart/single-month-chart.component';

/** The widgets that web pages can embed. */
export const widgets = [SingleMonthChartComponent, MultipleMonthsChartComponent, ConsumoCaricaComponent];
