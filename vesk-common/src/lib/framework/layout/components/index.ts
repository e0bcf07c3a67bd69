import { QorChart } from './chart/chart.component';

export const QOR_COMPONENTS_DECLARATIONS = [QorChart];
