import { NgModule } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatCardModule } from '@angular/material/card';
import { MatCheckboxModule } from '@angular/material/checkbox';
import { MatChipsModule } from '@angular/material/chips';
import { MatOptionModule } from '@angular/material/core';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatDialogModule } from '@angular/material/dialog';
import { MatDividerModule } from '@angular/material/divider';
import { MatExpansionModule } from '@angular/material/expansion';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatGridListModule } from '@angular/material/grid-list';
import { MatIconModule } from '@angular/material/icon';
import { MatInputModule } from '@angular/material/input';
import { MatListModule } from '@angular/material/list';
import { MatMenuModule } from '@angular/material/menu';
import { MatPaginatorModule } from '@angular/material/paginator';
import { MatProgressBarModule } from '@angular/material/progress-bar';
import { MatProgressSpinnerModule } from '@angular/material/progress-spinner';
import { MatRadioModule } from '@angular/material/radio';
import { MatSelectModule } from '@angular/material/select';
import { MatSliderModule } from '@angular/material/slider';
import { MatSnackBarModule } from '@angular/material/snack-bar';
import { MatTableModule } from '@angular/material/table';
import { MatToolbarModule } from '@angular/material/toolbar';
import { MatTooltipModule } from '@angular/material/tooltip';
import { exportable as confirm } from './confirm/ng';
import { exportable as details } from './details/ng';
import { exportable as feedback } from './feedback/ng';
import { exportable as fileDownloadFailed } from './file-download-failed/ng';
import { DynamicFormFieldComponent } from './for-other-programs/dynamic-form-field.component';
import { QorDisabledControlDirective, QorFormsSupport } from './for-other-programs/forms';
import { QOR_FORMS_RENDERERS } from './for-other-programs/renderers';
import { VeskDaloRowDetailDirective } from './for-other-programs/row-detail.directive';
import { QOR_COMPONENTS_DECLARATIONS } from './framework/layout/components';
import { QOR_DIRECTIVES_DECLARATIONS } from './framework/layout/directives';
import { QOR_FORMS_DECLARATIONS } from './framework/layout/forms';
import { exportable as linkedItems } from './linked-items/ng';
import { exportable as loading } from './loading/ng';
import { exportable as pipes } from './pipes/ng';
import { exportable as search } from './search/ng';
import { exportable as stickers } from './stickers/ng';
import { VeskDaloTableAction } from './table/components/vesk-dalo-table/vesk-dalo-table.component';
import { exportable as table } from './table/ng';
import { exportable as ticketing } from './ticketing/ng';
import { exportable as vyxGrid } from './vyx-grid/ng';

export { VeskCommonModuleRoot } from './vesk-common-root.module';

const MaterialModules = [
  MatButtonModule,
  MatCardModule,
  MatExpansionModule,
  MatFormFieldModule,
  MatIconModule,
  MatInputModule,
  MatSnackBarModule,
  MatDatepickerModule,
  MatCheckboxModule,
  MatPaginatorModule,
  MatTableModule,
  MatChipsModule,
  MatDialogModule,
  MatDividerModule,
  MatGridListModule,
  MatListModule,
  MatMenuModule,
  MatOptionModule,
  MatProgressBarModule,
  MatRadioModule,
  MatSelectModule,
  MatSliderModule,
  MatProgressSpinnerModule,
  MatToolbarModule,
  MatTooltipModule,
];

const Widgets = [
  DynamicFormFieldComponent,
  QorDisabledControlDirective,
  QorFormsSupport,
  VeskDaloRowDetailDirective,
  VeskDaloTableAction,
  QOR_FORMS_DECLARATIONS,
  QOR_FORMS_RENDERERS,
  QOR_COMPONENTS_DECLARATIONS,
  QOR_DIRECTIVES_DECLARATIONS,
  confirm,
  details,
  feedback,
  fileDownloadFailed,
  linkedItems,
  loading,
  pipes,
  search,
  stickers,
  table,
  ticketing,
  vyxGrid,
];

/**
 * The library's widgets, directives and pipes in one import, for pages that embed them. A folder adds
 * itself with the list `exportable` of its `ng.ts`. The app never imports this module: its screens import
 * what they draw, and its start stays small.
 */
@NgModule({
  imports: [Widgets],
  exports: [MaterialModules, Widgets],
})
export class VeskCommonModule {}
