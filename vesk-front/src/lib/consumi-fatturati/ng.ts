import { ConsumiFatturatiContainerComponent } from './components/container/consumi-fatturati-container.component';
import { ConsumiFiltersComponent } from './components/filters/consumi-filters.component';
import { MonthYearhPickerComponent } from '../common/components/month-year-picker/month-year-picker.component';
import { SediPickerComponent } from '../common/components/sedi-picker/sedi-picker.component';
import { TableConsumiEnergiaComponent } from './components/tables/table-consumi-energia.component';
import { TableConsumiGasComponent } from './components/tables/table-consumi-gas.component';
import { ConsumiEnergiaComponent } from './components/views/consumi-energia.component';
import { ConsumiGasComponent } from './components/views/consumi-gas.component';

/** The widgets that web pages can embed. */
export const widgets = [
  ConsumiFatturatiContainerComponent,
  ConsumiFiltersComponent,
  ConsumiGasComponent,
  ConsumiEnergiaComponent,
  TableConsumiEnergiaComponent,
  TableConsumiGasComponent,
  MonthYearhPickerComponent,
  SediPickerComponent,
];
