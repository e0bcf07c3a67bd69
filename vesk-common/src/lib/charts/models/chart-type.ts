export enum ChartType {
  BasicBar = 0,
  StackedBar = 1,
  BasicColumn = 2,
  StackedColumn = 3,
}
