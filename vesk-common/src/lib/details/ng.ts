/*
 * Gathers the detail component, its editable items and the related directives in one array, so
 * that a consumer can take them together. The component finds custom templates through the
 * directive classes, so a screen that writes such templates needs those directives in scope too.
 */
import { VeskDetailBoolEditableItemComponent } from './components/vesk-detail/vesk-detail-bool-editable-item.component';
import { VeskDetailEditableItemComponent } from './components/vesk-detail/vesk-detail-editable-item.component';
import { VeskDetailComponent } from './components/vesk-detail/vesk-detail.component';
import { AppendFormControlsDirective } from './directives/append-form-controls.directive';
import { VeskDetailFieldDirective } from './directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from './directives/vesk-detail-group-title.directive';

export const exportable = [
  VeskDetailFieldDirective,
  VeskDetailGroupTitleDirective,
  VeskDetailComponent,
  VeskDetailEditableItemComponent,
  VeskDetailBoolEditableItemComponent,
  AppendFormControlsDirective,
];
