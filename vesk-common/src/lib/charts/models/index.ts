export { ChartType } from './chart-type';
export { HighchartOptions } from './highchart-options';
export type { ColumnLabel, HcSerie } from './highchart-options';
