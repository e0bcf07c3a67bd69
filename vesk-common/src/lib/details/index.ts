export { AppendFormControls } from '../for-other-programs/append-form-controls.directive';
export { VeskDetailBoolEditableItemComponent } from './components/vesk-detail/vesk-detail-bool-editable-item.component';
export { VeskDetailEditableItemComponent } from './components/vesk-detail/vesk-detail-editable-item.component';
export { VeskDetailComponent } from './components/vesk-detail/vesk-detail.component';
export { VeskDetailFieldDirective } from './directives/vesk-detail-field.directive';
export { VeskDetailGroupTitleDirective } from './directives/vesk-detail-group-title.directive';
export * from './models/detail-config';
export { DETAIL_CONFIGURATIONS } from './providers/detail-configurations';
export { DetailSourceConfigService } from './providers/detail-source-config.service';
