import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';

registerLocaleData(italian);
