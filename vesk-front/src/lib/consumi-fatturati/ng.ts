import { MonthYearhPickerComponent } from './components/month-year-picker/month-year-picker.component';
import { SediPickerComponent } from './components/sedi-picker/sedi-picker.component';

/** What pages that embed widgets get from here. */
export const widgets = [MonthYearhPickerComponent, SediPickerComponent];
