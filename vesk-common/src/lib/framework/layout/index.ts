export { checkAllAsDirtyAndTouched as markAllAsDirtyAndTouched } from '../../for-other-programs/mark-all-as-dirty-and-touched';
export { QorChart } from '../../charts/chart.component';
