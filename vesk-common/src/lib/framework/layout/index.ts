export { markAllAsDirtyAndTouched } from '@vesk-common-root/extensions/operators/mark-all-as-dirty-and-touched';
export { QorChart } from './components/chart/chart.component';
