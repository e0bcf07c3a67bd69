export { markAllAsDirtyAndTouched } from '@vesk-common/forms/mark-all-as-dirty-and-touched';
export { QorChart } from '../../charts/chart.component';
