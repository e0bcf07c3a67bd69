export { ChartBuilder } from './chart-builder';
export * from './models';
