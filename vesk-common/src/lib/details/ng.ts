import { VeskDetailComponent } from './components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from './directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from './directives/vesk-detail-group-title.directive';

export const exportable = [VeskDetailFieldDirective, VeskDetailGroupTitleDirective, VeskDetailComponent];
