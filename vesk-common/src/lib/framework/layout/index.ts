export { QorChart } from './components/chart/chart.component';
